using System.Numerics;
using Knockabout.Engine.Drawing;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;

namespace Knockabout.Match.Props;

/// <summary>Becomes clear while it hides somebody. Works on likenesses, too.</summary>
public sealed class FadesBeforePeople : Component
{
    /// <summary>Metres to its sides and behind it where it hides whoever is there, how clear it becomes then, and in how many seconds.</summary>
    const float Beside = 0.8f, Behind = 1.8f, Clearest = 0.6f, TimeToClear = 0.3f;

    /// <summary>What is seen of it.</summary>
    public ToyView look = null!;

    float clearness;

    protected override void OnUpdate()
    {
        bool isHiding = false;
        foreach (var actor in HumanData.GetPlayers(HumanData.currentPlayerGroupID))
            isHiding |= !actor._isDead && actor.mHumanController is { } puppet && puppet.Exists() && Hides(puppet.Position - Position);
        clearness = Math.Clamp(clearness + (isHiding ? 1 : -1) * Clock.FrameTime / TimeToClear, 0, Clearest);
        look.Tint = new Tint(default, 0, Clearness: clearness);
    }

    static bool Hides(Vector3 way) => MathF.Abs(way.X) < Beside && way.Z is > 0 and < Behind;
}
