/*
 * Ends a step once something has been done often or long enough, or once the player has waited and
 * tapped. CreateCounter and TimeDeed hook handlers to game events: those of a counter take one off
 * restCounterTimes, those of a timed deed only set isDoingIt, and OnUpdate runs down the seconds
 * through CountDeed. Success is merely noted by EventSuccess, and OnLateUpdate enters the next
 * step. Hooks and the tap area are undone through leftovers, which EndStep runs before the next
 * step begins.
 */
using System.Collections;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Events;
using static Knockabout.Match.Events.HubExtensions;

namespace Knockabout.Match.Lessons;

/// <summary>Goals that are reached by doing something often or long enough, or by waiting.</summary>
public sealed partial class TutorialManager
{
    /// <summary>By then a head butt has hit or not.</summary>
    const float SecondsToHit = 0.8f;

    /// <summary>
    /// The rest runs below zero if events still come after the goal is met. Success lies only at
    /// exactly 0, so a count has to start at 1 or more.
    /// </summary>
    int counterTimes, restCounterTimes;
    float secondsOfDeedLeft;
    bool isDoingIt, isForLegs;
    bool accumulatedTimeFinished;

    /// <summary>The player has tapped the screen of a step that waits for it.</summary>
    public void OnFullScreenClickAreaClicked()
    {
        if (!accumulatedTimeFinished) return;
        // Cleared at once, so that one wait gives one success however often the screen is tapped.
        accumulatedTimeFinished = false;
        TutorialEvents.OnShowFullScreenClickArea?.Invoke(false);
        EventSuccess();
    }

    void CreateCounter(string what, int times)
    {
        counterTimes = restCounterTimes = times;
        if (what == "PickUpProp") stepWithBox = Step;
        // A bomb isn't counted: ThrowsAtNpc succeeds at the first throw that is aimed at Pete,
        // whatever the number of times says.
        if (what == "CastBomb") CheckThrowAim();
        else
        {
            Count(what, true);
            leftovers += () => Count(what, false);
        }
    }

    /// <summary>
    /// Hooking and unhooking share this switch, so that what a step adds is also what it takes
    /// away. A word without a case hooks nothing.
    /// </summary>
    void Count(string what, bool isOn)
    {
        switch (what)
        {
            case "Jump": Hook(ref GameEvents.onPlayerJumpUp, CountPlayer, isOn); break;
            case "PunchHit": Hook(ref GameEvents.onPlayerPunchHit, CountPlayer, isOn); break;
            case "HeadbuttHit":
                Hook(ref GameEvents.onPlayerHeadbuttHit, CountPlayer, isOn);
                Hook(ref GameEvents.onPlayerHeadbutt, LookForHit, isOn);
                Hook(ref GameEvents.onPlayerDuck, LookForTap, isOn);
                break;
            case "GrabHit": Hook(ref GameEvents.onPlayerGrabHit, CountPlayer, isOn); break;
            case "GrabHitEnvironment": Hook(ref GameEvents.onPlayerGrabHitEnvironment, CountPlayer, isOn); break;
            case "Lift": Hook(ref GameEvents.onPlayerLift, CountPlayer, isOn); break;
            case "PickUpProp": Hook(ref GameEvents.onPlayerPickUpProp, CountPlayer, isOn); break;
            case "EnergyFull": Hook(ref GameEvents.onPlayerEnergyFull, CountPlayer, isOn); break;
            case "CastSkill": Hook(ref GameEvents.onPlayerCastSkill, CountPlayer, isOn); break;
            case "CastSmallSkill": Hook(ref GameEvents.onPlayerCastSmallSkill, CountPlayer, isOn); break;
            case "ReleaseHammer": Hook(ref GameEvents.onPlayerReleaseHammer, CountPlayer, isOn); break;
            case "UseItem": Hook(ref GameEvents.onPlayerUseProp, CountUse, isOn); break;
            case "SpinHammer": Hook(ref GameEvents.onPlayerSpinHammer, CountDeed, isOn); break;
            case "Throw": Hook(ref GameEvents.onPlayerThrow, CountDeed, isOn); break;
            case "Dead": Hook(ref GameEvents.onPlayerDead, CountNpc, isOn); break;
            case "Unconsiouce": Hook(ref GameEvents.onPlayerKnockedUnconscious, CountNpc, isOn); break;
            case "BreakPowerBox": Hook(ref GameEvents.onPowerBoxBroken, CountBox, isOn); break;
        }
    }

    void CountPlayer(uint groupID, string playerUID)
    {
        if (playerUID == PLAYER_UID) CountOnce();
    }

    /// <summary>Whoever butts past Pete doesn't see why nothing happens.</summary>
    void LookForHit(uint groupID, string playerUID)
    {
        // The step belongs to the comparison, as a new one may start with the same count. With 2
        // left at the butt, a hit within 0.8 seconds leaves 1, and no advice is given.
        var before = (Step, restCounterTimes);
        if (playerUID == PLAYER_UID) CallAfter(SecondsToHit, () =>
        {
            if ((Step, restCounterTimes) == before) Advise("Tutorial_TurnToHim");
        });
    }

    /// <summary>Whoever holds the button ducks, which looks like a head butt that hits nothing.</summary>
    void LookForTap(uint groupID, string playerUID, bool begins)
    {
        if (playerUID == PLAYER_UID && !begins && Player is { canHeadButt: true }) Advise("Tutorial_TapHead");
    }

    void CountUse(uint groupID, string playerUID, int propID) => CountPlayer(groupID, playerUID);

    /// <summary>
    /// The flag is not looked at: a report with true and one with false each count.
    /// </summary>
    void CountDeed(uint groupID, string playerUID, bool begins) => CountPlayer(groupID, playerUID);

    void CountNpc(uint groupID, string playerUID)
    {
        if (playerUID == NPCUID) CountOnce();
    }

    void CountBox(uint groupID) => CountOnce();

    /// <summary>
    /// With 3 to do, the first call leaves 2 and shows 1/3 behind the step's text; the third leaves
    /// 0 and succeeds. A further one in the same tick goes to -1 and does nothing.
    /// </summary>
    void CountOnce()
    {
        if (--restCounterTimes == 0) Succeed();
        else if (restCounterTimes > 0 && operatingTutorial is { } step) TutorialEvents.OnSetTextInfo?.Invoke($"{TextOf(step)} {counterTimes - restCounterTimes}/{counterTimes}");
    }

    /// <summary>Time counts only while it is being done, and none of it is lost.</summary>
    void TimeDeed(string deed, float seconds)
    {
        (secondsOfDeedLeft, isDoingIt, isForLegs) = (seconds, false, deed == "Run");
        HookDeed(deed, true);
        leftovers += () => HookDeed(deed, false);
    }

    void HookDeed(string deed, bool isOn)
    {
        switch (deed)
        {
            case "Run": Hook(ref GameEvents.onPlayerBoosting, NoteDeed, isOn); break;
            case "Duck": Hook(ref GameEvents.onPlayerDuck, NoteDeed, isOn); break;
            case "HandStand": Hook(ref GameEvents.onPlayerHandStand, NoteDeed, isOn); break;
        }
        // OnUpdate calls CountDeed in later steps too. A deed broken off with seconds left would
        // otherwise run on there and end the wrong step.
        if (!isOn) isDoingIt = false;
    }

    void NoteDeed(uint groupID, string playerUID, bool begins)
    {
        if (playerUID == PLAYER_UID) isDoingIt = begins;
    }

    void CountDeed()
    {
        // After success the seconds are at or below zero, which keeps the following frames from
        // succeeding again.
        if (!isDoingIt || secondsOfDeedLeft <= 0) return;
        if (isForLegs && Player is { Inputindex: 0 }) return; // holds the button, and goes nowhere
        secondsOfDeedLeft -= Clock.FrameTime;
        if (secondsOfDeedLeft <= 0) Succeed();
    }

    /// <summary>The area lies over everything, so it is there only where a tap is what the step waits for.</summary>
    IEnumerator WaitForTap(int seconds)
    {
        accumulatedTimeFinished = false;
        TutorialEvents.OnShowFullScreenClickArea?.Invoke(true);
        // Noted before the wait, because EndStep stops the routine, and what stands after the
        // yield might then not run.
        leftovers += () =>
        {
            TutorialEvents.OnShowFullScreenClickArea?.Invoke(false);
            TutorialEvents.OnShowClickToContinue?.Invoke(false);
        };
        yield return Wait.Seconds(seconds);
        accumulatedTimeFinished = true;
        TutorialEvents.OnShowClickToContinue?.Invoke(true);
    }
}
