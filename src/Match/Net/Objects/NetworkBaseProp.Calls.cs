/*
 * Carries out what the host's object tells its likeness to do. Receive looks up the call's number
 * in a static table and runs the action found there on this component's Owner, with the reader
 * that still holds the arguments. Each action reads its own arguments, so the order of its reads
 * must match what the sender wrote.
 */
using Knockabout.Engine.Multiplayer;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;
using Knockabout.Match.Props;
using Knockabout.Match.Puppet;

namespace Knockabout.Match.Net;

/// <summary>What a thing lets its likenesses do, each under a fixed number: one more is a row here, and its event in MatchServer.Told.</summary>
public sealed partial class NetworkBaseProp
{
    /// <summary>
    /// These numbers travel in the message, so a changed value must change at both ends.
    /// </summary>
    internal const uint RpcClientOperatingHoldingPropList = 0x76B4CD26, RpcClientStartCountDownImpl = 0x1BB02F32,
        RpcClientDrawLine = 0x68DDA306, RpcClientClone = 0xE15B9501, RpcClientCreateMinePropMeshController = 0xF9357DD1,
        RpcClientCreateMagnetEffect = 0xB517ED1A, FixedToBody = 1;

    static readonly Dictionary<uint, Action<SceneObject, NetworkReader>> calls = new()
    {
        [RpcClientOperatingHoldingPropList] = (prop, with) => prop.Get<NetworkBaseProp>()?.SetHolder(HumanData.GetHumanController_client(with.ReadString())),
        [RpcClientDrawLine] = (balloon, with) =>
        {
            // The name is read first, then the limb's number. With no such human or limb, no
            // string is tied.
            if (HumanData.GetHumanController_client(with.ReadString())?.GetMusleByDetailGroup((DetailGroup)with.ReadPacked()) is { } limb)
                balloon.GetInChildren<BalloonProp>(includeInactive: true)?.TieTo(limb);
        },
        [RpcClientClone] = (doll, with) =>
        {
            // Arguments are evaluated from left to right, so the packed number is read before the
            // text.
            if (HumanData.GetHumanController(with.ReadPacked(), with.ReadString()) is { } original) doll.Get<CloneSkill>()?.Clone(original);
        },
        [RpcClientCreateMinePropMeshController] = (mine, with) => mine.GetOrAdd<MinePropMeshController>().Init(with.ReadPacked()),
        [RpcClientCreateMagnetEffect] = (prop, with) =>
            EffectEvents.onCreateMagnetParticle?.Invoke(with.ReadPacked(), with.ReadString() is { Length: > 0 } child ? prop.FindDeep(child) ?? prop : prop),
        [FixedToBody] = (thing, with) => thing.Get<NetworkBaseProp>()?.isFixedToBody = with.ReadBool(),
        [RpcClientStartCountDownImpl] = (bomb, with) => GameEvents.onBombTicks?.Invoke(bomb, with.ReadSingle()),
    };

    internal void Receive(RemoteCall call)
    {
        // A number without a row is passed over silently, and its arguments stay unread.
        if (calls.TryGetValue(call.call, out var act)) act(Owner, call.arguments);
    }
}
