using Knockabout.Engine.Scenes;
using Knockabout.Match.Setup;

namespace Knockabout.Match.Tools;

/// <summary>Makes steps of the game, all of the same length, from ticks and pictures of any.</summary>
public abstract class LockStepFrame : Component
{
    const float Shortest = 0.001f;

    float AccumilatedTime, LateUpdateAccumilatedTime, fixedUpdateAccumilatedTime;

    protected virtual void GameUpdate() { }

    protected virtual void LateGameUpdate() { }

    protected virtual void FixedGameUpdate() { }

    protected override void OnUpdate() => Step(ref AccumilatedTime, Clock.FrameTime, GameUpdate);

    protected override void OnLateUpdate() => Step(ref LateUpdateAccumilatedTime, Clock.FrameTime, LateGameUpdate);

    protected override void OnPhysicsStep() => Step(ref fixedUpdateAccumilatedTime, Clock.Step, FixedGameUpdate);

    static void Step(ref float time, float passed, Action step)
    {
        float length = MathF.Max(GameSettings.FRAME_LENGTH, Shortest); // a developer's file may say 0, and that would never end
        for (time += passed; time > length; time -= length) step();
    }
}
