using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;

namespace Knockabout.Client.Screens;

/// <summary>Leads a new player through the lobby, one thing at a time.</summary>
public sealed partial class NewbieGuideManager : ComponentSingleton<NewbieGuideManager>
{
    /// <summary>What the main screen can begin with. The first that is due comes.</summary>
    static readonly NewbieGuideStep[] onMain =
    [
        NewbieGuideStep.RenameNickname, NewbieGuideStep.FirstBattle, NewbieGuideStep.SecondBattle, NewbieGuideStep.ToActivityScene,
        NewbieGuideStep.ToRoleSkinScene, NewbieGuideStep.EquipPropInRoleScene, NewbieGuideStep.QuickBattle,
    ];

    /// <summary>What the finger has pointed at, and after how many matches.</summary>
    readonly HashSet<(Step.Hint Hint, int Matches)> pointedAt = [];

    NewbieGuideStep? running;
    Routine? lesson;

    static UIViewManager Views => UIViewManager.Instance;

    public bool CheckAndStartOnUIMain() => onMain.Any(CheckAndStart);

    /// <summary>False for what isn't due, runs already or can't be shown now.</summary>
    public bool CheckAndStart(NewbieGuideStep guideStep)
    {
        if (guideStep == NewbieGuideStep.RenameNickname) return AskForName();
        if (running == guideStep || !CheckIfCanStartNewbieGuide(guideStep) || Step.GetStep(guideStep) is not { IsPossible: true } step) return false;
        if (step.IsKnown)
        {
            SendNewbieGuideProcessToServer(guideStep);
            return false;
        }
        Stop();
        running = guideStep;
        lesson = StartRoutine(step.Run(() => Finish(step), Stop));
        return true;
    }

    /// <summary>What the record holds is never taught again, whatever else its condition asks.</summary>
    public static bool CheckIfCanStartNewbieGuide(NewbieGuideStep guideStep) => !UINewbieGuideData.FinishedNewbieGuideList.Contains((int)guideStep)
        && NewbieGuideStaticData.GetNewbieGuideByID((int)guideStep) is { } row && ConditionStruct.Check(row.conditionStr);

    /// <summary>Once there is a name, the main screen goes on with what comes next.</summary>
    bool AskForName()
    {
        if (!CheckIfCanStartNewbieGuide(NewbieGuideStep.RenameNickname)) return false;
        return Views.IsViewOpen(UINames.UIMessageBoxRename)
            || UIMessageBoxRename.Show(UIPlayerData.BaseData.UserName, mLastRenameTime: 0, mRenameCallback: _ => CheckAndStartOnUIMain(), isDemanded: true) is not null;
    }

    /// <summary>Once between two matches: whoever looks through the lobby's screens comes back to where they were, and not to the finger each time.</summary>
    internal bool IsNews(Step.Hint hint) => pointedAt.Add((hint, UIPlayerData.BaseData.GetAllBattleTimes()));

    protected override void OnCreate() => Owner.KeepAcrossScenes();

    void Finish(Step step)
    {
        if (step.IsRecorded) SendNewbieGuideProcessToServer(step.Name);
        Stop();
        if (Views.IsViewOpen(UINames.UIMain)) CheckAndStartOnUIMain();
    }

    void Stop()
    {
        running = null;
        lesson?.Stop();
        Views.DestroyUI(UINames.UINewbieGuide);
    }
}
