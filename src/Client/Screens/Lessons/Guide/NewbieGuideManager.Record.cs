using Knockabout.Client.Link;
using Knockabout.Client.Stores;
using Knockabout.Data.Helpers;

namespace Knockabout.Client.Screens;

/// <summary>Remembers what has been learnt, and tells the lobby.</summary>
public sealed partial class NewbieGuideManager
{
    /// <summary>Since the game began, and by whom.</summary>
    readonly HashSet<(string Account, int Step)> learnt = [];

    /// <summary>Once and for all.</summary>
    public static void SendNewbieGuideProcessToServer(NewbieGuideStep guideStep)
    {
        Instance.learnt.Add((UIPlayerData.BaseData.UID, (int)guideStep));
        Report((int)guideStep);
    }

    /// <summary>The lobby is back, perhaps with an older record: what is said into a dead line gets lost.</summary>
    public static void SendUnreported()
    {
        foreach (var (account, step) in Instance.learnt)
            if (account == UIPlayerData.BaseData.UID) Report(step);
    }

    static void Report(int step)
    {
        var finished = UINewbieGuideData.FinishedNewbieGuideList;
        if (finished.Contains(step)) return;
        UINewbieGuideData.TutorialStep = Util.ToJson((List<int>)[.. finished, step]);
        Lobby.Send(new SetGuideStepRequest { Step = UINewbieGuideData.TutorialStep, UnitId = step });
    }
}
