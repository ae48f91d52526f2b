/*
 * Turns developer orders and practice changes, raised as game events, into lines of the recording,
 * and such lines back into the same events. While recording, each hooked handler writes its act
 * with the numbers needed to repeat it. In a replay Obey raises the event again. Begin hooks the
 * handlers only when it has opened a writer, so a replayed order isn't written a second time.
 */
using Knockabout.Data.Tables;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;
using Knockabout.Match.Rules;
using Knockabout.Match.Setup;
using static Knockabout.Match.Events.HubExtensions;

namespace Knockabout.Match.Tools;

/// <summary>What a developer orders by the console, and what the bar over a practice changes.</summary>
public sealed partial class FightTape
{
    const int Dummy = 1;

    /// <summary>
    /// Begin reaches this with false, by way of Stop, before it hooks anew: otherwise a match begun
    /// twice would write each order twice.
    /// </summary>
    void Listen(bool isOn)
    {
        Hook(ref GameEvents.onRequestServerGenerateProp, NoteProp, isOn);
        Hook(ref GameEvents.onRequestServerCastSkill, NoteSkill, isOn);
        Hook(ref FightEvents.OnRequestToFall, NoteFall, isOn);
        Hook(ref FightEvents.OnRequestToRespawn, NoteRespawn, isOn);
        Hook(ref GameEvents.OnLocalPracticePlayerCharacterIDChanged, NotePuppet, isOn);
        Hook(ref GameEvents.OnLocalPracticePropIDChanged, NoteSupply, isOn);
        Hook(ref GameEvents.OnLocalPracticeChangeNPCAIState, NoteWake, isOn);
        Hook(ref GameEvents.onLocalPracticeKillTargetPlayer, NoteAgain, isOn);
    }

    void NoteProp(int propID) => Write(TapeAct.Prop, propID);

    void NoteSkill(int skillID) => Write(TapeAct.Skill, skillID);

    void NoteFall() => Write(TapeAct.Fall);

    void NoteRespawn() => Write(TapeAct.Respawn);

    /// <summary>Each has a dance of its own, which the replay can't look up in anybody's wardrobe.</summary>
    void NotePuppet(int role) => Write(TapeAct.Puppet, role, UIFightData.GetBattleInitView(HumanData.currentPlayerUID)?.ActionId ?? 0);

    void NoteSupply(int propID) => Write(TapeAct.Supply, propID);

    void NoteWake(bool isAwake) => Write(TapeAct.Wake, isAwake ? 1 : 0);

    /// <summary>
    /// Writes 1 for the dummy and 0 for anybody else, which Obey turns back into the current
    /// player's account.
    /// </summary>
    void NoteAgain(string who) => Write(TapeAct.Again, who == UISinglePlayerData.LOCAL_PRACTICE_NPC_UID ? Dummy : 0);

    static void Obey(TapeAct order, int number, int dance)
    {
        switch (order)
        {
            case TapeAct.Prop: GameEvents.onRequestServerGenerateProp?.Invoke(number); break;
            case TapeAct.Skill: GameEvents.onRequestServerCastSkill?.Invoke(number); break;
            case TapeAct.Fall: FightEvents.OnRequestToFall?.Invoke(); break;
            case TapeAct.Respawn: FightEvents.OnRequestToRespawn?.Invoke(); break;
            // A number that the table doesn't know fails the guard, matches no other case and
            // changes nothing.
            case TapeAct.Puppet when RoleStaticData.GetRoleByID(number) is not null:
                UIFightData.Players = [new() { Account = HumanData.currentPlayerUID, PuppetId = number, ActionId = dance }];
                // The assignment is evaluated as the argument, so the static field already holds
                // the number when the first handler runs.
                GameEvents.OnLocalPracticePlayerCharacterIDChanged?.Invoke(UISinglePlayerData.localPracticePlayerCharacterID = number);
                break;
            case TapeAct.Supply when PropStaticData.GetProp(number) is not null:
                GameEvents.OnLocalPracticePropIDChanged?.Invoke(UISinglePlayerData.localPracticePropID = number);
                break;
            case TapeAct.Wake: GameEvents.OnLocalPracticeChangeNPCAIState?.Invoke(UISinglePlayerData.localPracticeRunAI = number > 0); break;
            case TapeAct.Again: GameEvents.onLocalPracticeKillTargetPlayer?.Invoke(number == Dummy ? UISinglePlayerData.LOCAL_PRACTICE_NPC_UID : HumanData.currentPlayerUID); break;
        }
    }
}
