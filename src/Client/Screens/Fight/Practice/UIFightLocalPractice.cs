/*
 * Runs the bar of a local practice, where the player swaps puppet or prop, has either fighter
 * killed, toggles the dummy's AI or leaves. The choices live in UISinglePlayerData, so OnEnable
 * can draw the bar from them. The puppet and prop buttons open a picker whose callback stores the
 * choice and raises a game event. UIFocus.IsLent says whether the keys steer the bar; taking a
 * choice, a reset or the AI button sets it to false.
 */
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Input;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;
using Knockabout.Match.Rules;

namespace Knockabout.Client.Screens;

/// <summary>
/// The bar over a practice: another puppet, any prop, and a dummy that can be woken. Keys and gamepad belong to the puppet;
/// Escape or Start lends them to the bar until something is chosen.
/// </summary>
public sealed class UIFightLocalPractice : UIView, ICancel
{
    public UIImage playerIcon = null!;
    public UIImage propIcon = null!;
    public UIImage NPCIcon = null!;
    public SceneObject puseNPCAIMark = null!;
    public SceneObject runNPCAIMark = null!;

    bool hadDialog;

    static UIViewManager Views => UIViewManager.Instance;

    /// <summary>The keys that open the bar close it as well.</summary>
    public bool OnCancel() => true;

    protected override void OnEnable()
    {
        hadDialog = false;
        // Replays the stored choices with callEvent false: icons are drawn and the same values
        // stored again, but no listener hears of a change that didn't happen.
        OnChangePlayerResult(UISinglePlayerData.localPracticePlayerCharacterID, callEvent: false);
        OnChangePropResult(UISinglePlayerData.localPracticePropID, callEvent: false);
        OnChangeNPCResult(UISinglePlayerData.localPracticeNPCCharacterID, callEvent: false);
        ShowDummysBrain();
    }

    protected override void OnDisable() => UIFocus.IsLent = false;

    protected override void OnUpdate()
    {
        // East counts only while the bar has the keys, since && binds before ||; otherwise it does
        // nothing here.
        bool isAsked = Devices.WasPressed(Key.Escape) || Devices.WasPressed(PadButton.Start) || UIFocus.IsLent && Devices.WasPressed(PadButton.East);
        // hadDialog is the state at the end of the last frame: a press that has just closed a
        // dialog still finds it true and so doesn't switch the focus as well.
        if (isAsked && !hadDialog) UIFocus.IsLent = !UIFocus.IsLent;
        hadDialog = Views.HasDialog;
    }

    void OnResetPlayerBtnClicked() => Reset(HumanData.currentPlayerUID);

    void OnResetNPCBtnClicked() => Reset(UISinglePlayerData.LOCAL_PRACTICE_NPC_UID);

    void OnChangeNPCBtnClicked()
    {
        // Flipped first, so that the listeners and the two marks get the new state: from true, the
        // event passes false.
        UISinglePlayerData.localPracticeRunAI = !UISinglePlayerData.localPracticeRunAI;
        GameEvents.OnLocalPracticeChangeNPCAIState?.Invoke(UISinglePlayerData.localPracticeRunAI);
        ShowDummysBrain();
        UIFocus.IsLent = false;
    }

    void OnChangePlayerBtnClicked() => UIMessageBoxLocalPractice.ShowChangePlayer(UISinglePlayerData.localPracticePlayerCharacterID, OnChangePlayerResult);

    void OnPropBtnClicked() => UIMessageBoxLocalPractice.ShowChangeProp(UISinglePlayerData.localPracticePropID, OnChangePropResult);

    void OnPauseBtnClicked() => UIMessageBox.Show("LocalPractice_ConfirmExit", null, null, result =>
    {
        if (result == DialogResult.Confirm) ExitToUIMain();
    }, MessageBoxButtons.ConfirmCancel);

    void OnChangePlayerResult(int result, bool callEvent)
    {
        // An ID without a role leaves the icon empty instead of failing.
        playerIcon.Sprite = RoleStaticData.GetRoleByID(result)?.roleIcon ?? "";
        UISinglePlayerData.localPracticePlayerCharacterID = result;
        // Runs after the ID is stored, and from OnEnable too, because callEvent guards just the
        // event.
        FlowFight.DressForPractice();
        if (callEvent) Take(GameEvents.OnLocalPracticePlayerCharacterIDChanged, result);
    }

    void OnChangePropResult(int result, bool callEvent)
    {
        propIcon.Sprite = FightIcons.OfProp(result);
        UISinglePlayerData.localPracticePropID = result;
        if (callEvent) Take(GameEvents.OnLocalPracticePropIDChanged, result);
    }

    void OnChangeNPCResult(int result, bool callEvent)
    {
        NPCIcon.Sprite = RoleStaticData.GetRoleByID(result)?.roleIcon ?? "";
        UISinglePlayerData.localPracticeNPCCharacterID = result;
        if (callEvent) Take(GameEvents.OnLocalPracticeNPCCharacterIDChanged, result);
    }

    void Take(Action<int>? listeners, int choice)
    {
        // The keys go back before the listeners run, so whatever they do starts with the focus
        // already returned.
        UIFocus.IsLent = false;
        listeners?.Invoke(choice);
    }

    void Reset(string who)
    {
        UIFocus.IsLent = false;
        GameEvents.onLocalPracticeKillTargetPlayer?.Invoke(who);
    }

    /// <summary>The button offers what the dummy doesn't do yet.</summary>
    void ShowDummysBrain() =>
        (puseNPCAIMark.Active, runNPCAIMark.Active) = (UISinglePlayerData.localPracticeRunAI, !UISinglePlayerData.localPracticeRunAI);

    /// <summary>Whoever came without a lobby begins anew.</summary>
    static void ExitToUIMain()
    {
        if (UICommonData.IsNormal) FlowScreens.GoTo(FlowPhase.Lobby);
        else SceneTree.Load(SceneTree.ActiveScene);
    }
}
