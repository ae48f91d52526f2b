using System.Collections;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Setup;
using static Knockabout.Data.Tables.BaseStatus;

namespace Knockabout.Match.Actor;

/// <summary>What a character makes of the match's end.</summary>
public sealed partial class HumanController
{
    /// <summary>Points a second: whoever sleeps is up again before the curtain falls, though nobody can press a button any more.</summary>
    const float WakesToTheResult = 100;

    /// <summary>With one of these nobody could cheer, or be seen to. The mad would run on for ever, and a skill under way sweep the winners off the stage.</summary>
    static readonly BaseStatus[] partySpoilers =
        [bsPrepareThrowProp, ssFrozen, ssSlowAction, ssBubble, ssInvisible, ssCrazy, ssConfuse, ssCastSkill1, ssCastSkill2, ssCastSkill3];

    /// <summary>Empties the hands. Winners cheer and dance from now on, the others hang their heads; no two in step.</summary>
    public void TakeResult(bool hasWon)
    {
        ForgetButtons(); // whoever goes on holding one dances all the same
        PutBombAway();
        LetGoOfEverything();
        EndCasts(); // bees would go on stinging those who cheer
        SetReaching(false, false);
        foreach (var status in partySpoilers) RemoveStatus(status);
        SetKnockOutRecoverRate(WakesToTheResult);
        _interactionSystem.TakeResult(hasWon);
        StartRoutine(DanceOn(hasWon));
    }

    /// <summary>It comes first in the winners' picture. Those that puppets bring along don't all cheer: Bramble naps.</summary>
    bool HasChosenDance => _humanActor._actionID != RoleStaticData.GetRoleByID(GetCharacterID())?.animNameInLobby;

    IEnumerator DanceOn(bool hasWon)
    {
        yield return null; // who danced at the last bell is still counted
        RemoveStatus(bsDancing); // that dance faces whoever was teased
        yield return Wait.Seconds(0.05f); // devices have heard of a new body by then
        _humanBlendshapeController?.StartExpression(hasWon ? "won" : "lost");
        for (bool isOwn = hasWon && HasChosenDance; ;)
        {
            yield return Wait.Seconds(Chance.Between(0.05f, 0.3f));
            if (!IsGrounded() || !ConditionStateCheck(bsDancing)) continue;
            yield return Dance(isOwn ? _humanAnimation.DoDance(_humanActor._actionID) : _humanAnimation.DoFinale(hasWon));
            isOwn = false;
        }
    }
}
