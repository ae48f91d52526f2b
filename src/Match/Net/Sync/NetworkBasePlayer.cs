using System.Numerics;
using Knockabout.Engine.Multiplayer;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;

namespace Knockabout.Match.Net;

/// <summary>
/// The line between a puppet and its likenesses. The host tells how it stands and what it does; a client turns its parts
/// as it hears and puts them together from the hips outward.
/// </summary>
public sealed class NetworkBasePlayer : Component
{
    const float Pos_offset = 0.005f;

    /// <summary>
    /// Degrees that nobody sees. What the trunk turns, everything on it goes along. A limb that was told of a moment ago is on
    /// its way still, and may wait for the next news unless it swings fast.
    /// </summary>
    const float TrunkOffset = 0.5f, LimbOffset = 2, SwingingOffset = 6;

    /// <summary>From one whole pose to the next.</summary>
    const int PosesToWhole = 5;

    static readonly Dictionary<uint, Action<HumanController, NetworkReader>> calls = new()
    {
        [kRpcRpcClientCharacterEnlarge] = (human, with) => human.EnlargePlayer(with.ReadSingle(), with.ReadSingle(), HumanController.ForGood), // the host tells, too, when it is over
        [kRpcRpcClientCharacterEnergyChanged] = (human, with) => human.ShowEnergy(with.ReadSingle()),
        [GrabbedRival] = (_, _) => FightEvents.OnGrabbedPlayer?.Invoke(),
        [HurtRival] = (_, _) => FightEvents.OnCauseDamage?.Invoke(),
        [HitBy] = (human, with) => human._humanActor.SetHitter(ClientGameSessionModel.ClientGetUIDFromMapping((byte)with.ReadSingle()), "", 0, ""),
        [HpLeft] = (human, with) => human.ShowHp(with.ReadSingle()),
        [kRpcRpcClientCharacterStaminaChanged] = (human, with) => human.UpdateStaminaValueToUI(with.ReadSingle()),
    };

    internal const uint kRpcRpcClientCharacterEnlarge = 0x3291c92a, kRpcRpcClientCharacterEnergyChanged = 0x7a0f5e04,
        kRpcRpcClientCharacterStaminaChanged = 0xcdce3d4d, GrabbedRival = 1, HurtRival = 2, HpLeft = 3, HitBy = 4;

    readonly NetworkPlayerSnapShot[] mSyncMuscleTrans = [.. Enumerable.Range(0, S2C_PosMsg.Parts).Select(_ => new NetworkPlayerSnapShot())];
    readonly S2C_PosMsg told = new();
    ushort news, owed;
    int untilWhole;
    readonly Repetition repetition = new();
    HumanController humanController = null!;
    readonly ReconciliationEngine reconciliation = new();
    Vector3 lead;
    uint statuses;
    byte[] skillStatuses = [];
    bool isShown;

    /// <summary>The player's short number in messages.</summary>
    public byte CID { get; internal set; }

    internal HumanController Human => humanController;

    /// <summary>Metres by which the player's own puppet was shown elsewhere than it went; see <see cref="ReconciliationEngine"/>.</summary>
    public float LeadError => reconciliation.Error;

    /// <summary>Those parts of the last pose that are told to whoever is far off.</summary>
    internal ushort NewsFromAfar { get; private set; }

    /// <summary>None for a thing that is no puppet.</summary>
    internal static NetworkBasePlayer? Of(NetworkIdentity thing) => thing.Owner.GetInChildren<NetworkBasePlayer>();

    internal static NetworkBasePlayer Bind(HumanController human, bool isShown)
    {
        var player = human.Owner.Add<NetworkBasePlayer>();
        (player.humanController, player.isShown) = (human, isShown);
        if (isShown) human._puppet.BecomeShown();
        return player;
    }

    /// <summary>
    /// What has moved or turned since it was told; now and then the whole pose, since what gets lost isn't sent again. None
    /// while there is nothing to tell.
    /// </summary>
    /// <param name="isShort">Those far off hear of the trunk only, and of the limbs the next time.</param>
    /// <param name="isAsked">Somebody has just come and sees it for the first time.</param>
    internal S2C_PosMsg? PoseToTell(bool isShort = false, bool isAsked = false)
    {
        var muscles = humanController._puppet.muscles;
        bool hasMoved = Vector3.DistanceSquared(told.father_Pos, muscles[0].Position) > Pos_offset;
        bool isWhole = isAsked || !isShort && untilWhole <= 0;
        ushort before = news;
        news = S2C_PosMsg.HasPlace;
        for (int i = 0; i < S2C_PosMsg.Parts; i++)
        {
            var angles = Turns.ToAngles(muscles[i].Rotation);
            bool hasTurned = Differs(angles, told.ALl_Rot[i], OffsetOf(i, before));
            hasMoved |= hasTurned;
            if (!hasTurned && !isWhole) continue;
            told.ALl_Rot[i] = angles;
            news |= (ushort)(1 << i);
        }
        if (!repetition.IsDue(hasMoved) && !isAsked) return null;
        untilWhole = isWhole ? PosesToWhole : untilWhole - 1;
        NewsFromAfar = isShort ? (ushort)(news & S2C_PosMsg.Trunk) : (ushort)(news | owed);
        owed = isShort ? news : (ushort)0;
        (told.sysc_Bits_bool, told.father_Pos, told.playerSessionID) = (news, muscles[0].Position, CID);
        return told;
    }

    static float OffsetOf(int part, ushort toldBefore) =>
        (S2C_PosMsg.Trunk >> part & 1) != 0 ? TrunkOffset : (toldBefore >> part & 1) != 0 ? SwingingOffset : LimbOffset;

    internal bool HasNewStatuses(out uint now)
    {
        now = StatusMirror.Of(humanController);
        bool isNew = now != statuses;
        statuses = now;
        return isNew;
    }

    internal bool HasNewSkillStatuses(out byte[] now)
    {
        now = StatusMirror.OthersOf(humanController);
        bool isNew = !now.AsSpan().SequenceEqual(skillStatuses);
        skillStatuses = now;
        return isNew;
    }

    /// <param name="time">When it stood so, by the clock of this device.</param>
    internal void Show(S2C_PosMsg pose, double time)
    {
        if (pose.HasPosition) mSyncMuscleTrans[0].PushSnapShot_pos(pose.father_Pos, time);
        for (int i = 0; i < S2C_PosMsg.Parts; i++)
            if (pose.bit_test(i)) mSyncMuscleTrans[i].PushSnapShot(pose.TurnOf(i));
    }

    /// <summary>Limbs go on towards where they were told to go.</summary>
    internal void Show(S2C_PosMsg_toOther trunk, double time)
    {
        mSyncMuscleTrans[0].PushSnapShot_pos(trunk.muscle0_pos, time);
        mSyncMuscleTrans[0].PushSnapShot(Turns.FromAngles(trunk.muscle0_rot));
        mSyncMuscleTrans[S2C_PosMsg.Chest].PushSnapShot(Turns.FromAngles(trunk.spine_rot));
    }

    internal void Receive(RemoteCall call)
    {
        if (calls.TryGetValue(call.call, out var act)) act(humanController, call.arguments);
    }

    protected override void OnUpdate()
    {
        if (!isShown || !mSyncMuscleTrans[0].HasPosition) return;
        var muscles = humanController._puppet.muscles;
        for (int i = 0; i < S2C_PosMsg.Parts; i++) muscles[i].Rotation = mSyncMuscleTrans[i].Update_Snap_Rot(muscles[i].Rotation);
        TurnTheRest();
        var hips = mSyncMuscleTrans[0].Update_snap_pos();
        var match = GameNetworkManager.Current;
        lead = humanController.IsLocalPlayer ? reconciliation.Tick(humanController, hips, match?.GetRTT() ?? 0, match?.Client?.OtherStatuses ?? []) : default;
        humanController._puppet.JoinAt(hips + lead);
    }

    /// <summary>The belly turns half-way between hips and chest, feet with their shins.</summary>
    void TurnTheRest()
    {
        var body = humanController._interactionSystem;
        body.spine1.Rotation = Quaternion.Slerp(body.hips.Rotation, body.spine.Rotation, 0.5f);
        body.leftFoot.Rotation = body.leftLeg.Rotation;
        body.rightFoot.Rotation = body.rightLeg.Rotation;
    }

    static bool Differs(Vector3 a, Vector3 b, float least) => Angle(a.X, b.X) > least || Angle(a.Y, b.Y) > least || Angle(a.Z, b.Z) > least;

    static float Angle(float a, float b) => MathF.Min(MathF.Abs(a - b), MathF.Abs(MathF.Abs(a - b) - 360));
}
