using Knockabout.Client.Link;
using Knockabout.Client.Stores;
using Knockabout.Data.Helpers;

namespace Knockabout.Client.Screens;

/// <summary>Remembers what has been learnt, and tells the lobby.</summary>
public sealed partial class NewbieGuideManager
{
    /// <summary>Learnt while the line to the lobby was down, and by whom.</summary>
    static readonly List<(string Account, int Step)> unreported = [];

    /// <summary>Once and for all.</summary>
    public static void SendNewbieGuideProcessToServer(NewbieGuideStep guideStep)
    {
        int step = (int)guideStep;
        var finished = UINewbieGuideData.FinishedNewbieGuideList;
        if (finished.Contains(step)) return;
        UINewbieGuideData.TutorialStep = Util.ToJson((List<int>)[.. finished, step]);
        if (!Report(step)) unreported.Add((UIPlayerData.BaseData.UID, step));
    }

    /// <summary>The lobby is back, perhaps with an older record.</summary>
    public static void SendUnreported()
    {
        foreach (var (account, step) in unreported.ToArray())
        {
            if (account != UIPlayerData.BaseData.UID) continue;
            unreported.Remove((account, step));
            UINewbieGuideData.TutorialStep = Util.ToJson(UINewbieGuideData.FinishedNewbieGuideList.Append(step).Distinct().ToList());
            if (!Report(step)) unreported.Add((account, step));
        }
    }

    static bool Report(int step) => Lobby.Send(new SetGuideStepRequest { Step = UINewbieGuideData.TutorialStep, UnitId = step });
}
