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

    const int Remembered = 64;

    /// <summary>Metres that the hips have moved each tick after the stick was pushed, as measured.</summary>
    static readonly float[] answer = [0, 0.008f, 0.016f, 0.028f, 0.044f, 0.06f, 0.062f, 0.064f, 0.066f, 0.068f, 0.07f, 0.076f, 0.082f, 0.088f, 0.094f, 0.1f];

    /// <summary>Each of them forbids the lead: whoever is held goes where others go.</summary>
    static readonly BaseStatus[] ownedByHost =
        [BaseStatus.bsUnconcious, BaseStatus.bsOffBalance, BaseStatus.bsDead, BaseStatus.ssFrozen, BaseStatus.bsClimbing, BaseStatus.nsGettingUp, BaseStatus.ssBubble];

    readonly Vector3[] sticks = new Vector3[Remembered];
    int tick;
    Vector3 lead;

    public ImpossibleReason impossibleReasons { get; private set; }

    public bool predictionPossible => impossibleReasons == ImpossibleReason.None;

    /// <summary>Metres ahead of the news; call it once a tick.</summary>
    public Vector3 Tick(HumanController own, int roundTrip)
    {
        sticks[tick++ % Remembered] = own.AllowInput ? DirectionHelper.GetGroundDirection(own.Inputindex) : default;
        bool isOwned = Array.Exists(ownedByHost, own.ContainStatus) || !Setup.UIFightData.IsButtonActive;
        impossibleReasons = isOwned ? ImpossibleReason.StatusManageByServer : ImpossibleReason.None;
        int delay = Math.Min((int)((roundTrip / 1000f + Blend) / Clock.Step), Remembered - answer.Length);
        var wanted = predictionPossible ? Way(0) - Way(delay) : default;
        if (wanted.Length() > Farthest) wanted *= Farthest / wanted.Length();
        return lead = Vector3.Lerp(lead, wanted, 0.6f);
    }

    /// <summary>How far the stick had brought the puppet so many ticks ago.</summary>
    Vector3 Way(int ticksAgo)
    {
        var way = Vector3.Zero;
        for (int i = 1; i < answer.Length; i++) way += sticks[(tick - 1 - ticksAgo - i + 1 + 2 * Remembered) % Remembered] * (answer[i] - answer[i - 1]);
        return way;
    }
}
