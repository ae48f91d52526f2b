using System.Numerics;
using Knockabout.Data.Tables;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;

namespace Knockabout.Match.Actor;

public sealed partial class HumanController
{
    const float PulledIn = 1.5f;

    /// <summary>Who pulls, and what sticks in the character until it is there.</summary>
    SceneObject? plugCaster;
    IPlug? plug;

    /// <summary>What sticks in a character that is being pulled in.</summary>
    public interface IPlug
    {
        Body? Body { get; }

        /// <summary>Comes off, and the pull is over.</summary>
        void DestroyMe();
    }

    public void SetPluged(SceneObject inputCaster, IPlug inputPlug) => (plugCaster, plug) = (inputCaster, inputPlug);

    /// <summary>Dragged over the ground towards the caster, the faster the farther away.</summary>
    void UpdatePluged()
    {
        if (!ContainStatus(BaseStatus.ssPluged)) return;
        SetIsOffBalance(0.1f);
        if (!plugCaster.Exists()) return;

        var way = plugCaster.Position - _puppet.muscles[0].Position;
        var flat = new Vector3(way.X, 0, way.Z);
        var pull = flat == default ? default : Vector3.Normalize(flat) * 2 * way.Length();
        ClearVelocityOfAllRigidbody();
        AddForceOnAllRigidbody(pull, ForceMode.VelocityChange, onlyOnce: true);
        if (plug?.Body is { } body) body.Velocity = pull;
        if (way.Length() < PulledIn) plug?.DestroyMe();
    }
}
