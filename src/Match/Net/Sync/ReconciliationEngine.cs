using System.Numerics;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;

namespace Knockabout.Match.Net;

/// <summary>
/// Lets the player's own puppet answer the stick at once: it is shown a few centimetres ahead of what the host has told,
/// as far as it will have moved there by the time that the news is here.
/// </summary>
public sealed class ReconciliationEngine
{
    [Flags]
    public enum ImpossibleReason
    {
        None = 0,
        SelfDisabled = 1,
        NoPlayerInput = 2,
        StatusManageByServer = 4,
    }

    /// <summary>Metres; farther ahead it would be seen to fall back.</summary>
    const float Farthest = 0.06f;

    /// <summary>Seconds between the host's news and the moment when the puppet stands so.</summary>
    const float Blend = 0.055f;

    const int Remembered = 256;

    /// <summary>Metres that the hips have moved each tick after the stick was pushed, as measured.</summary>
    static readonly float[] answer = [0, 0.008f, 0.016f, 0.028f, 0.044f, 0.06f, 0.062f, 0.064f, 0.066f, 0.068f, 0.07f, 0.076f, 0.082f, 0.088f, 0.094f, 0.1f];

    /// <summary>Each of them forbids the lead: whoever is held goes where others go, statues and casters stay, and the mad go elsewhere than the stick points.</summary>
    static readonly BaseStatus[] ownedByHost =
    [
        BaseStatus.bsUnconcious, BaseStatus.bsOffBalance, BaseStatus.bsDead, BaseStatus.ssFrozen, BaseStatus.ssSlowAction, BaseStatus.bsClimbing, BaseStatus.nsGettingUp,
        BaseStatus.ssBubble, BaseStatus.ssCastSkill1, BaseStatus.ssCastSkill3, BaseStatus.ssSkillDance, BaseStatus.ssCrazy, BaseStatus.ssConfuse,
    ];

    /// <summary>Where the stick pointed in a tick, and where the hips were shown.</summary>
    record struct Frame(Vector3 Stick, Vector3 Shown);

    readonly Frame[] frames = new Frame[Remembered];

    /// <summary>The next to be written; after the last comes the first.</summary>
    byte frameID;
    Vector3 lead;

    public ImpossibleReason impossibleReasons { get; private set; }

    public bool predictionPossible => impossibleReasons == ImpossibleReason.None;

    /// <summary>Metres between where the hips were shown and where they turned out to be, now that the news of that moment are here.</summary>
    public float Error { get; private set; }

    /// <summary>Metres ahead of the news; call it once a tick.</summary>
    /// <param name="hips">Where the news have them.</param>
    /// <param name="others">What skills have done to the puppet and its likeness doesn't know.</param>
    public Vector3 Tick(HumanController own, Vector3 hips, int roundTrip, IEnumerable<BaseStatus> others)
    {
        frames[frameID].Stick = own.AllowInput ? DirectionHelper.GetGroundDirection(own.Inputindex) : default;
        bool isOwned = Array.Exists(ownedByHost, own.ContainStatus) || others.Any(ownedByHost.Contains) || !Setup.UIFightData.IsButtonActive;
        impossibleReasons = isOwned ? ImpossibleReason.StatusManageByServer : ImpossibleReason.None;
        int delay = Math.Min((int)((roundTrip / 1000f + Blend) / Clock.Step), Remembered - answer.Length);
        Error = Vector3.Distance(Past(delay).Shown, hips);
        var wanted = predictionPossible ? Way(0) - Way(delay) : default;
        if (wanted.Length() > Farthest) wanted *= Farthest / wanted.Length();
        lead = Vector3.Lerp(lead, wanted, 0.6f);
        frames[frameID++].Shown = hips + lead;
        return lead;
    }

    Frame Past(int ticksAgo) => frames[(byte)(frameID - ticksAgo)];

    /// <summary>How far the stick had brought the puppet so many ticks ago.</summary>
    Vector3 Way(int ticksAgo)
    {
        var way = Vector3.Zero;
        for (int i = 1; i < answer.Length; i++) way += Past(ticksAgo + i - 1).Stick * (answer[i] - answer[i - 1]);
        return way;
    }
}
