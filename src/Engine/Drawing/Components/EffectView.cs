using System.Numerics;
using Knockabout.Engine.Scenes;
using AssetFiles = Knockabout.Engine.Assets.Assets;

namespace Knockabout.Engine.Drawing;

/// <summary>Particles at an object's place. One that doesn't loop takes its object along when it is over.</summary>
public sealed class EffectView : Visual
{
    /// <summary>Its name in the toy box, such as PunchHard.</summary>
    public string effect = "";

    /// <summary>Stands upright, however its carrier is turned, and so many metres above or below it.</summary>
    public bool upright;
    public float rise;

    /// <summary>Stays when it is over, to be switched on again.</summary>
    public bool keep;

    /// <summary>Seconds after which it plays again; for looking at it.</summary>
    public float every;

    Effect? found;
    double start;
    Vector3 placeBefore, velocity;

    /// <summary>Goes on until somebody ends it.</summary>
    public bool Loops => found is { Loops: true };

    /// <summary>Gives all its particles one colour.</summary>
    public void Paint(Vector4 colour)
    {
        uint tone = (uint)(colour.X * 255) << 16 | (uint)(colour.Y * 255) << 8 | (uint)(colour.Z * 255);
        if (found is not null) found = new Effect([.. found.Emitters.Select(e => e with { Colours = [tone] })]) { Loops = found.Loops };
    }

    /// <summary>Shows it as it would look if it had begun so many seconds ago.</summary>
    public void Simulate(float seconds)
    {
        start -= seconds;
        if (found is { Loops: false } over && Clock.Time - start > over.Length) End();
    }

    /// <summary>What has only just begun still plays once.</summary>
    public void Finish()
    {
        every = 0;
        if (found is not { Loops: true }) return;
        if (Clock.Time - start < found.Length) found = found with { Loops = false };
        else Owner.Destroy();
    }

    protected override void OnCreate() => found = AssetFiles.Load<Effect>("Effects/" + effect);

    protected override void OnEnable()
    {
        base.OnEnable();
        start = Clock.Time;
        placeBefore = Position;
    }

    /// <summary>Trails and running dust lie along the carrier's speed.</summary>
    protected override void OnUpdate()
    {
        velocity = (Position - placeBefore) / Clock.Step;
        placeBefore = Position;
        if (found is { Loops: false } over && Clock.Time - start > MathF.Max(over.Length, every)) End();
    }

    protected internal override void AddTo(DrawList list, float blend)
    {
        if (found is null) return;
        float time = (float)(Clock.Time - start) + (blend - 1) * Clock.FrameTime;
        list.Add(found, PlaceAt(blend), MathF.Max(time, 0), Owner.Id % 97, velocity);
    }

    Matrix4x4 PlaceAt(float blend)
    {
        var place = Owner.DrawnMatrix(blend);
        float size = Owner.Scale.Y;
        return upright ? Matrix4x4.CreateScale(size) * Matrix4x4.CreateTranslation(place.Translation + Vector3.UnitY * rise * size) : place;
    }

    void End()
    {
        if (every > 0) start = Clock.Time;
        else if (keep) Owner.Active = false;
        else Owner.Destroy();
    }
}
