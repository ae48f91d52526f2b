/*
 * Checks which Mood a puppet's ExpressionDriver settles on after statuses, blows, punches and
 * falls, and which stickers get through. The constructor joins and enters one puppet per test; a
 * test then changes it, lets the loop run and reads the mood. Times add up within a test, since
 * MoodAfter moves the same game on at every call.
 */
using Knockabout.Data.Tables;
using Knockabout.Engine.Drawing;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;
using static Knockabout.Data.Tables.BaseStatus;

namespace Knockabout.Match.Tests.Actor;

public sealed class FaceTests : ActorTest
{
    readonly HumanController puppet;

    public FaceTests() => puppet = Enter(Join("puppet"));

    [Fact]
    public void The_face_shows_the_worst_that_happens_and_then_calms_down()
    {
        puppet.AddStatus(bsNormal);
        puppet.AddStatus(ssFire);
        Assert.Equal(Mood.Scared, MoodAfter(0.2));
        puppet.AddStatus(bsUnconcious);
        Assert.Equal(Mood.Unconscious, MoodAfter(0.2));
        // Neither the fire nor the unconsciousness is taken off by name, so this call alone has to
        // clear the way to a normal face.
        puppet.AddStatus_only(bsNormal);
        Assert.Equal(Mood.Normal, MoodAfter(0.5));
    }

    [Fact]
    public void Stickers_come_one_after_the_other()
    {
        List<int> seen = [];
        Action<uint, string, int> see = (_, player, sticker) => seen.Add(player == "puppet" ? sticker : -1);
        EffectEvents.onPlayEmoticonExpression += see;
        // Of three calls in a row just the second comes through: 99 raises no event, and 10002
        // comes too soon after 10001. Five seconds later 10003 is let in.
        foreach (int sticker in (int[])[99, 10001, 10002]) puppet.ShowSticker(sticker);
        Loop.Run(5);
        puppet.ShowSticker(10003);
        EffectEvents.onPlayEmoticonExpression -= see;
        Assert.Equal([10001, 10003], seen);
    }

    [Fact]
    public void A_blow_hurts_for_a_moment()
    {
        puppet.AddStatus(bsNormal);
        GameEvents.onPlayerGetThump!(1, "somebody else");
        Assert.Equal(Mood.Normal, MoodAfter(0.1));
        GameEvents.onPlayerGetThump!(1, "puppet");
        Assert.Equal(Mood.Hit, MoodAfter(0.1));
        Assert.Equal(Mood.Normal, MoodAfter(2));
    }

    [Fact]
    public void Whoever_is_struck_and_whoever_strikes_show_it()
    {
        puppet.AddStatus(bsNormal);
        puppet._humanActor.IncreaseKnockOutValue(12, false, "", false, false, 0, "HIT", popUpDamage: false);
        Assert.Equal(Mood.Hit, MoodAfter(0.1));
        Loop.Run(2);
        puppet.StartRoutine(puppet.DoPunching());
        Assert.Equal(Mood.Angry, MoodAfter(0.2));
        Assert.Equal(Mood.Normal, MoodAfter(2));
    }

    [Fact]
    public void A_leap_is_fun_until_it_turns_out_to_be_a_fall()
    {
        // Both checks belong to one fall: after 0.8 s the face still laughs, after 1.6 s it is
        // scared.
        puppet._puppet.Stand(new(0, 30, 0), 0);
        Assert.Equal(Mood.Laughing, MoodAfter(0.8));
        Assert.Equal(Mood.Scared, MoodAfter(0.8));
    }

    /// <summary>A name that nobody finds would leave a puppet with the last face it made.</summary>
    [Fact]
    public void Every_status_has_its_face()
    {
        var faces = TestRoleStatusData.Instance;
        // Statuses without a row are passed over, but a row whose expression can't be found fails
        // the test; the lobby names below must each have a row.
        foreach (var status in Enum.GetNames<BaseStatus>())
            if (faces.GetGameRoleStatus(status) is { } row)
                Assert.NotNull(Expression.Find(faces.GetGameExpressionStatus(row.expressionID)!.expression));
        foreach (var status in new[] { "idle", "born", "mvp", "lost", "hooray", "snooze" })
            Assert.NotNull(Expression.Find(faces.GetLobbyExpressionStatus(faces.GetLobbyRoleStatus(status)!.expressionID)!.expression));
    }

    Mood MoodAfter(double seconds)
    {
        Loop.Run(seconds);
        return puppet.Owner.Get<ExpressionDriver>()!.Mood;
    }
}
