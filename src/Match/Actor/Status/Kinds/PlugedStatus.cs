/*
 * Drags Human towards plugCaster by setting the speed of the whole body anew in each Pass. Begin
 * takes the friction away so that the ground doesn't hold it back, and End gives it back and
 * destroys a plug that is still there.
 */
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;

namespace Knockabout.Match.Actor;

/// <summary>Dragged over the ground towards the caster, the faster the farther away.</summary>
sealed class PlugedStatus : HeldStatus
{
    const float PulledIn = 1.5f;
    const string Magnet = "FxPrefab/Fx_State_Magnet", Place = "HumanController";

    public override void Begin()
    {
        Human.StartChangeFriction(0);
        Human.OnSkillFxAdded(Magnet, Place, AddStatusObject.NoLimit);
    }

    public override void End()
    {
        Human.CancelChangeFriction();
        Human.OnSkillFxRemoved(Magnet, Place);
        Human.plug?.DestroyMe();
    }

    public override void Pass(float seconds)
    {
        Human.SetIsOffBalance(0.1f);
        // Without a caster the character stays off balance but isn't pulled.
        if (!Human.plugCaster.Exists()) return;

        var way = Human.plugCaster.Position - Human._puppet.muscles[0].Position;
        // Height adds to the speed but not to the direction: 3 across and 4 up make a length of 5,
        // so 10 along the ground.
        var pull = way.Flat.Unit * 2 * way.Length();
        // VelocityChange adds to what is there, so without this the pull would pile up from one
        // Pass to the next.
        Human.ClearVelocityOfAllRigidbody();
        Human.AddForceOnAllRigidbody(pull, ForceMode.VelocityChange, onlyOnce: true);
        if (Human.plug?.Body is { } body) body.Velocity = pull;
        if (way.Length() < PulledIn) Human.plug?.DestroyMe();
    }
}
