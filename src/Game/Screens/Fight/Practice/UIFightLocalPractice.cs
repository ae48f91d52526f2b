/*
 * Lets the player change the practice puppet, the prop and the dummy's behaviour. Each choice
 * lives in UISinglePlayerData, from which BeforeOpen draws the icons and marks, so an opened view
 * shows the last choice. A change is stored first and announced through GameEvents afterwards, so
 * a listener that reads the store finds the new value.
 */
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Game.Actor;
using Knockabout.Game.App;
using Knockabout.Game.Core;
using Knockabout.Game.Match;

namespace Knockabout.Game.Screens;

/// <summary>The practice ground's own buttons: another puppet, any prop, a dummy that stands still or fights back, and the way home.</summary>
public sealed class UIFightLocalPractice : UIView
{
    public UIImage playerIcon = null!;
    public UIImage propIcon = null!;
    public UIImage NPCIcon = null!;
    public SceneObject puseNPCAIMark = null!;
    public SceneObject runNPCAIMark = null!;

    public override void BeforeOpen()
    {
        ShowPlayer();
        ShowProp();
        NPCIcon.Sprite = IconOf(UISinglePlayerData.localPracticeNPCCharacterID);
        ShowBrain();
    }

    /// <summary>
    /// Reset works by the kill event; the UID it carries tells the player from the dummy.
    /// </summary>
    void OnResetPlayerBtnClicked() => GameEvents.onLocalPracticeKillTargetPlayer?.Invoke(HumanData.currentPlayerUID);

    void OnResetNPCBtnClicked() => GameEvents.onLocalPracticeKillTargetPlayer?.Invoke(UISinglePlayerData.LOCAL_PRACTICE_NPC_UID);

    void OnChangeNPCBtnClicked()
    {
        UISinglePlayerData.localPracticeRunAI = !UISinglePlayerData.localPracticeRunAI;
        GameEvents.OnLocalPracticeChangeNPCAIState?.Invoke(UISinglePlayerData.localPracticeRunAI);
        ShowBrain();
    }

    /// <summary>
    /// The callback runs on the box's confirm only, so a choice that is merely clicked changes
    /// nothing. Confirming the same puppet raises the event again.
    /// </summary>
    void OnChangePlayerBtnClicked() => UIMessageBoxLocalPractice.ShowChangePlayer(UISinglePlayerData.localPracticePlayerCharacterID, puppet =>
    {
        UISinglePlayerData.localPracticePlayerCharacterID = puppet;
        ShowPlayer();
        GameEvents.OnLocalPracticePlayerCharacterIDChanged?.Invoke(puppet);
    });

    void OnPropBtnClicked() => UIMessageBoxLocalPractice.ShowChangeProp(UISinglePlayerData.localPracticePropID, prop =>
    {
        UISinglePlayerData.localPracticePropID = prop;
        ShowProp();
        GameEvents.OnLocalPracticePropIDChanged?.Invoke(prop);
    });

    void OnPauseBtnClicked() => UIMessageBox.Show("LocalPractice_ConfirmExit", null, null, answer =>
    {
        // Any other answer leaves the practice running.
        if (answer == DialogResult.Confirm) FlowScreens.GoTo(FlowPhase.Lobby);
    }, MessageBoxButtons.ConfirmCancel);

    void ShowPlayer() => playerIcon.Sprite = IconOf(UISinglePlayerData.localPracticePlayerCharacterID);

    void ShowProp() => propIcon.Sprite = UISpecialIcon.PropIcon(PropStaticData.GetProp(UISinglePlayerData.localPracticePropID)?.propIcon ?? "");

    /// <summary>
    /// The marks show what a press will do, not what is going on: while the AI runs, the pause mark
    /// is visible.
    /// </summary>
    void ShowBrain() => (puseNPCAIMark.Active, runNPCAIMark.Active) = (UISinglePlayerData.localPracticeRunAI, !UISinglePlayerData.localPracticeRunAI);

    /// <summary>
    /// An ID without a row gives an empty icon name instead of an exception.
    /// </summary>
    static string IconOf(int puppet) => RoleStaticData.GetRoleByID(puppet)?.roleIcon ?? "";
}
