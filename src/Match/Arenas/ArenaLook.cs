using System.Numerics;
using Knockabout.Engine.Drawing;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using AssetFiles = Knockabout.Engine.Assets.Assets;

namespace Knockabout.Match.Arenas;

/// <summary>
/// Shows an arena: its pieces, its light, its steam and the rings that warn of dangers. In a match the moving parts are
/// those of the match; alone, as behind a screen, it plays its timetable itself.
/// </summary>
public sealed class ArenaLook : Visual
{
    /// <summary>Such as Sky for content/Arenas/Sky.xml.</summary>
    public string arena = "";

    /// <summary>Seconds into its timetable.</summary>
    public float time;

    readonly record struct Show(Effect Effect, Matrix4x4 Place, Mover? Mover, Timing When);

    /// <summary>How far what hides somebody fades, and how much of it in a tick.</summary>
    const float Clearest = 0.85f, FadesBy = 0.05f;

    Arena? plan;
    float[] clearness = [];
    Show[]? shows;
    SceneObject[] parts = [];
    Func<float>? matchTime;

    /// <summary>Lets a match move it.</summary>
    /// <param name="movingParts">The objects of the movers, in the plan's order.</param>
    public void Follow(Arena plan, IEnumerable<SceneObject> movingParts, Func<float> matchTime)
    {
        this.matchTime = matchTime;
        SetUp(plan, [.. movingParts]);
    }

    protected override void OnStart()
    {
        if (plan is not null) return;
        var own = new Arena(arena);
        SetUp(own, [.. own.Movers.Select(mover => Owner.AddChild(mover.Name))]);
        MoveParts();
    }

    protected override void OnUpdate()
    {
        if (matchTime is not null)
        {
            FadeBeforeSomebody();
            return;
        }
        time += Clock.FrameTime;
        MoveParts();
    }

    protected override void AddTo(DrawList list, float blend)
    {
        if (plan is null) return;
        float now = matchTime?.Invoke() ?? time;
        foreach (var (effect, place, mover, when) in shows ??= FindShows(plan))
            if (when.Works(now)) list.Add(effect, mover is null ? place : place * parts[plan.Movers.IndexOf(mover)].DrawnMatrix(blend), now, place.M41);
    }

    void FadeBeforeSomebody()
    {
        for (int i = 0; i < parts.Length; i++)
        {
            var mover = plan!.Movers[i];
            if (mover.Hides is var hides && hides == default) continue;
            float from = parts[i].Position.X + hides.X, to = parts[i].Position.X + hides.Y;
            bool isHiding = false;
            foreach (var actor in HumanData.GetPlayers(HumanData.currentPlayerGroupID))
                isHiding |= !actor._isDead && actor.mHumanController is { } puppet && puppet.Exists() && puppet.Position.X > from && puppet.Position.X < to;
            clearness[i] = Math.Clamp(clearness[i] + (isHiding ? FadesBy : -FadesBy), 0, Clearest);
            Get<ArenaView>()!.Fade(i, clearness[i]);
        }
    }

    static Show[] FindShows(Arena plan)
    {
        var warnings = plan.Warnings.Select(w => new Ambience("Warning", Matrix4x4.CreateScale(w.Width / 2) * Matrix4x4.CreateTranslation(w.At), null, w.When));
        return
        [
            .. from ambience in plan.Ambiences.Concat(warnings)
               let effect = AssetFiles.Load<Effect>("Effects/" + ambience.Effect)
               where effect is not null
               select new Show(effect, ambience.Place, ambience.Mover, ambience.When)
        ];
    }

    void SetUp(Arena plan, SceneObject[] parts)
    {
        (this.plan, this.parts, shows, clearness) = (plan, parts, null, new float[parts.Length]);
        foreach (var part in parts) part.Smooth = true;
        Owner.GetOrAdd<ArenaView>().Show(plan.Pieces, [.. plan.Movers.Zip(parts)], plan.Light.ShadowArea);
        Owner.Add<Daylight>(daylight => daylight.Light = plan.Light);
    }

    void MoveParts()
    {
        for (int i = 0; i < parts.Length; i++)
        {
            Matrix4x4.Decompose(plan!.Movers[i].At(time), out var scale, out var turn, out var place);
            (parts[i].LocalPosition, parts[i].LocalRotation, parts[i].LocalScale) = (place, turn, scale);
        }
    }
}
