using Knockabout.Match.Actor;

namespace Knockabout.Match.Net;

/// <summary>A player's line on the score board. Names, sides and places aren't in it.</summary>
public sealed class S2CPlayerScoreChange : CustomMessageBase
{
    public HumanActor.MatchScore matchScore = new("");

    public override short msgType => MessageType.S2CPlayerScoreChange;

    protected override void Fields(MessageFields fields) => fields
        .Int(ref matchScore.killScore).Int(ref matchScore.coopKillScore).Int(ref matchScore.deathScore).Int(ref matchScore.score)
        .Short(ref matchScore.bountyValue).Short(ref matchScore.bountyEarned).Short(ref matchScore.bountyLost).Float(ref matchScore.latestKillScoreTime);
}
