using Knockabout.Engine.Drawing;
using Knockabout.Engine.Scenes;

namespace Knockabout.Match.Actor;

/// <summary>Plays one expression at a time on a puppet's face, in the lobby and in a match.</summary>
public sealed class ExpressionDriver : Component
{
    static readonly Mood[] moods = Enum.GetValues<Mood>();

    readonly float[] weights = new float[moods.Length];
    Expression? playing;
    WrapMode mode;
    float time, fadeTime;

    /// <summary>The strongest one, which is what the face shows.</summary>
    public Mood Mood { get; private set; }

    /// <summary>An expression that there isn't leaves the face as it is.</summary>
    public void PlayExpression(string expressionName, WrapMode expressionMode, float expressionFadeTime)
    {
        if (Expression.Find(expressionName) is not { } found) return;
        (playing, mode, fadeTime, time) = (found, expressionMode, expressionFadeTime, -expressionFadeTime);
    }

    protected override void OnUpdate()
    {
        if (playing is null) return;
        if (time < 0) FadeIn(playing);
        else Show(playing);
        time += Clock.FrameTime;
    }

    void FadeIn(Expression next)
    {
        float share = Math.Clamp(1 + time / fadeTime, 0, 1);
        foreach (var mood in moods) weights[(int)mood] += (next.Strength(mood, 0) - weights[(int)mood]) * share;
        ChooseMood();
    }

    void Show(Expression now)
    {
        bool isOver = time > now.length;
        if (isOver && mode == WrapMode.Loop && now.length > 0) time = 0;
        float part = now.length > 0 ? Math.Min(time / now.length, 1) : 0;
        foreach (var mood in moods) weights[(int)mood] = now.Strength(mood, part);
        if (isOver && mode == WrapMode.Once && now.length > 0) Array.Clear(weights);
        if (isOver && mode != WrapMode.Loop) playing = null;
        ChooseMood();
    }

    void ChooseMood()
    {
        Mood = Mood.Normal;
        foreach (var mood in moods)
            if (weights[(int)mood] > Math.Max(weights[(int)Mood], 0.5f)) Mood = mood;
    }
}
