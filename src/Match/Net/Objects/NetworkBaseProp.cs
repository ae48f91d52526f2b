using System.Numerics;
using Knockabout.Engine.Drawing;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Presentation;
using Knockabout.Match.Props;
using Knockabout.Match.Puppet;
using Knockabout.Match.Setup;

namespace Knockabout.Match.Net;

/// <summary>
/// A box, prop or shot of a match. At the host it notices when it has moved or changed its look, at a client it goes where
/// the host has it. What somebody holds goes with the hands that are seen, or the two would tremble apart.
/// </summary>
public sealed partial class NetworkBaseProp : Component
{
    const float k_LocalMovementThreshold = 0.05f, k_LocalRotationThreshold = 0.2f, ShownLate = 0.1f;

    readonly NetworkPropSnapShot news = new(ShownLate);
    readonly Repetition repetition = new();
    Vector3 previousPosition = new(float.NaN), previousRotation;

    /// <summary>As it was told last. The first is always told: chance may have chosen it when the thing was made.</summary>
    ObjectLook.Look look;
    HumanController? holder;

    /// <summary>As a bike to its rider, or a hat to a head. It is seen no later than they are, or it would trail behind whoever runs.</summary>
    bool isFixedToBody;
    SceneObject[] parts = [];

    /// <summary>What is seen of it; the string or shadow beside it looks the same always.</summary>
    ToyView? View => field ??= Owner.GetInChildren<ToyView>(includeInactive: true);

    PropControllerBaseNew? Prop => field ??= Owner.GetInChildren<PropControllerBaseNew>(includeInactive: true);

    /// <summary>Takes out of a fresh likeness all that would let it act by itself. Parts that only sway or swell go on: the host tells where the whole is.</summary>
    public static void Tame(SceneObject likeness)
    {
        foreach (var component in likeness.GetAllInChildren<Component>(includeInactive: true))
            component.Enabled &= component is Visual or SoundEventObject or AudioParameterControlManager or Speedometer or RollingWheels or FadesBeforePeople or GrowingBubble or CloneSkill;
        likeness.Smooth = true;
    }

    /// <summary>A part of the arena, which both sides have by themselves, under the same number.</summary>
    public static void Share(SceneObject part, uint number)
    {
        NetworkIdentity.Give(part, "", netID: number);
        part.Add<NetworkBaseProp>();
        if (UIFightData.Role != MatchRole.Client) return;
        if (part.Get<Body>() is { } body) body.Kinematic = true;
        part.Get<Joint>()?.Enabled = false;
    }

    protected override void OnCreate() => parts = [.. Owner.Descendants()];

    internal ObjectLook.Look Look => look;
    internal HumanController? Holder => holder;

    /// <summary>None while there is nothing to tell.</summary>
    internal ObjectState? StateToTell()
    {
        if (Carrier is not null) return null;
        var (position, rotation) = (Position, Turns.ToAngles(Rotation));
        bool hasMoved = !(Vector3.Distance(position, previousPosition) <= k_LocalMovementThreshold) || HasTurned(rotation);
        if (!repetition.IsDue(hasMoved)) return null;
        (previousPosition, previousRotation) = (position, rotation);
        return new() { netID = Get<NetworkIdentity>()!.NetID, position = position, rotation = rotation };
    }

    internal bool HasNewLook(out ObjectLook.Look now)
    {
        now = LookNow();
        bool isNew = now != look;
        look = now;
        return isNew;
    }

    /// <summary>The one in whose hands it is has changed.</summary>
    internal bool HasNewHolder(out HumanController? now)
    {
        now = Carrier;
        bool isNew = now != holder;
        holder = now;
        return isNew;
    }

    internal bool HasNewPlaceOnBody(out bool now)
    {
        now = Carrier is null && (Get<ConfigurableJoint>()?.connectedBody?.Owner ?? Owner.Parent) is { } place
            && (place.GetInParents<PuppetRig>() is not null || place.GetInParents<HumanController>() is not null);
        bool isNew = now != isFixedToBody;
        isFixedToBody = now;
        return isNew;
    }

    /// <param name="time">When it was there, by the clock of this device.</param>
    internal void Show(ObjectState state, double time) => news.PushSnapShot(Known(state.position, Position), Turns.FromAngles(Known(state.rotation, Turns.ToAngles(Rotation))), time);

    /// <summary>What wasn't told is as it was.</summary>
    static Vector3 Known(Vector3 told, Vector3 now) =>
        new(float.IsNaN(told.X) ? now.X : told.X, float.IsNaN(told.Y) ? now.Y : told.Y, float.IsNaN(told.Z) ? now.Z : told.Z);

    internal void Show(ObjectLook.Look now)
    {
        if (View is { } view)
        {
            if (now.Toy != view.toy) view.Become(now.Toy);
            (view.Enabled, view.burning, view.loaded) = (now.IsSeen, now.IsBurning, now.IsLoaded);
        }
        Owner.LocalScale = new Vector3(now.Scale);
        for (int i = 0; i < parts.Length && i < 32; i++) parts[i].Active = (now.Parts >> i & 1) != 0;
    }

    internal void SetHolder(HumanController? now)
    {
        if (Prop is { } prop) HumanController.PassOn(prop, holder, now);
        holder = now;
        news.Clear();
    }

    protected override void OnLateUpdate()
    {
        if (UIFightData.Role != MatchRole.Client) return;
        if (holder.Exists()) Prop?.GoWith(holder);
        else if (news.IsFilled)
        {
            var (position, rotation) = news.Show(Clock.RealTime + (isFixedToBody ? ShownLate - NetworkPlayerSnapShot.ShownLate : 0));
            Owner.SetPlace(position, rotation);
        }
    }

    HumanController? Carrier => Prop is { } prop && prop.Exists() && prop.Carrier is { } human && human.Exists() ? human : null;

    bool HasTurned(Vector3 now) => Differs(now.X, previousRotation.X) || Differs(now.Y, previousRotation.Y) || Differs(now.Z, previousRotation.Z);

    static bool Differs(float a, float b) => MathF.Min(MathF.Abs(a - b), MathF.Abs(MathF.Abs(a - b) - 360)) > k_LocalRotationThreshold;

    ObjectLook.Look LookNow()
    {
        var view = View;
        uint on = 0;
        for (int i = 0; i < parts.Length && i < 32; i++)
            if (parts[i].Exists() && parts[i].Active) on |= 1u << i;
        return new(view?.toy ?? "", view?.Enabled ?? true, view?.burning ?? false, view?.loaded ?? false, Owner.LocalScale.X, on);
    }
}
