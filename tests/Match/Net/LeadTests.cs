using System.Numerics;
using Knockabout.Data.Tables;
using Knockabout.Match.Net;
using Knockabout.Match.Setup;
using Knockabout.Match.Tests.Actor;
using static Knockabout.Data.Tables.BaseStatus;

namespace Knockabout.Match.Tests.Net;

public sealed class LeadTests : ActorTest
{
    /// <summary>The own statue shook at each push of the stick, and whoever had to dance slid to and fro; on the others' screens they didn't.</summary>
    [Theory]
    [InlineData(bsNone, bsNone, true)]
    [InlineData(ssSlowAction, bsNone, false)]
    [InlineData(bsNone, ssSkillDance, false)]
    [InlineData(bsNone, ssCastSkill1, false)]
    [InlineData(bsNone, ssBlind, true)]
    public void The_own_puppet_answers_the_stick_at_once_if_its_legs_obey(BaseStatus seen, BaseStatus told, bool answers)
    {
        var own = Enter("me", default, 0);
        own.AllowInput = UIFightData.IsButtonActive = true;
        own.Mirror([seen], false, false, isGrounded: true);
        var engine = new ReconciliationEngine();
        float farthest = 0;
        for (int tick = 0; tick < 20; tick++)
        {
            if (tick == 5) own.Inputindex = 9;
            farthest = MathF.Max(farthest, engine.Tick(own, Vector3.Zero, roundTrip: 100, [told]).Length());
        }
        Assert.Equal(answers, farthest > 0.02f);
    }
}
