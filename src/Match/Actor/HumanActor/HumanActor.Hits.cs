using Knockabout.Match.Setup;

namespace Knockabout.Match.Actor;

public sealed partial class HumanActor
{
    const float SmallestThatCounts = 10, MostByHead = 120, MostByHand = 60;

    /// <summary>How much a blow by another character dazes this one.</summary>
    /// <param name="impact">How fast the two parts met, in metres a second.</param>
    public float OnCharacterHit(HumanPart selfPart, HumanPart enemyPart, float impact, HumanActor hitter, bool isUnconcious)
    {
        float force = Math.Min(5, impact * 0.04f) * 0.75f * _humanData[(int)enemyPart].mass * _humanData[(int)selfPart].hitMulti;
        force *= Handicap(hitter) * (hitter._roleBodyID == 2 ? 0.8f : 1);
        if (force <= SmallestThatCounts) return 0;
        if (isUnconcious) return SmallestThatCounts;
        return Math.Min(force, enemyPart is HumanPart.HeadBack or HumanPart.HeadFront ? MostByHead : MostByHand);
    }

    /// <summary>People have it a little easier against robots, the more so against bad ones.</summary>
    float Handicap(HumanActor hitter)
    {
        bool isRobot = _aiStage != 0, byRobot = hitter._aiStage != 0;
        if (!UIFightData.IsLocalGameOrTutorial)
            return !byRobot && _aiStage == 100 ? 1.2f : !isRobot && hitter._aiStage == 100 ? hitter.AIDamageRatio : 1;
        if (IsTeammateOf(hitter)) return 1;
        if (!isRobot) return hitter.AIDamageRatio;
        if (byRobot) return IsOnPlayersSide ? 0.8f : 1;
        return _aiStage switch { <= 5 => 1.7f - _aiStage / 10f, < 100 => 1.2f, _ => 1 };
    }
}
