using System.Collections;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Setup;
using static Knockabout.Data.Tables.BaseStatus;

namespace Knockabout.Match.Actor;

/// <summary>What a character makes of the match's end.</summary>
public sealed partial class HumanController
{
    /// <summary>Empties the hands. Winners cheer and dance from now on, the others hang their heads; no two in step.</summary>
    public void TakeResult(bool hasWon)
    {
        PutBombAway();
        LetGoOfEverything();
        SetReaching(false, false);
        _interactionSystem.TakeResult(hasWon);
        _humanBlendshapeController?.StartExpression(hasWon ? "won" : "lost");
        StartRoutine(DanceOn(hasWon));
    }

    IEnumerator DanceOn(bool hasWon)
    {
        yield return Wait.Seconds(Chance.Between(0.05f, 0.3f));
        RemoveStatus(bsDancing); // with which they teased somebody, turned to them
        while (true)
        {
            yield return Wait.Seconds(Chance.Between(0.05f, 0.3f));
            if (IsGrounded() && ConditionStateCheck(bsDancing)) yield return Dance(_humanAnimation.DoFinale(hasWon));
        }
    }
}
