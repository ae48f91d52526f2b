using Knockabout.Client.Link;
using Knockabout.Client.Stores;
using Knockabout.Client.Tests.DevLobby;
using Knockabout.Data.Helpers;
using Knockabout.Engine.Scenes;
using Knockabout.Protocol;

namespace Knockabout.Client.Tests.Screens;

public sealed class BoardTests : FlowGame
{
    /// <summary>Whoever plays on a Sunday night used to see the old week until the next start.</summary>
    [Fact]
    public void Tasks_of_a_week_begin_anew_while_somebody_is_there()
    {
        const int Share = 2000401, BeforeMidnight = 30;
        string Progress() => UIPlayerData.ActivitiesData.GetUIPlayerActivityByID(Share)!.progress;
        Clock.Skip((Util.Monday(Clock.Now).AddDays(7) - Clock.Now).TotalSeconds - BeforeMidnight);
        Loop.Run(BeforeMidnight / 2); // the line was lost meanwhile
        Lobby.Send(new SendChatMsgRequest { MsgContent = $$"""{"content":"{{Me}}"}""" });
        Lobby.Send(new GetActivityProgressRequest());
        Play.Until(() => Progress() == "1", 5, "the shared code");
        Play.Until(() => Progress() == "0", BeforeMidnight, "the new week");
    }
}
