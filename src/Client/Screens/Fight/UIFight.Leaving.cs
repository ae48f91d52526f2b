using Knockabout.Client.Link;
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Input;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Match.Actor;
using Knockabout.Match.Presentation;
using Knockabout.Match.Rules;
using Knockabout.Match.Setup;

namespace Knockabout.Client.Screens;

/// <summary>Opens the settings during a fight, and asks before somebody leaves who still matters.</summary>
partial class UIFight
{
    /// <summary>The puppet's buttons come up before it is held, or they would be stuck when it goes on.</summary>
    const double SecondsToLetGo = 0.1;

    public UIButton settingsButton = null!;

    UIMessageBoxSetting? settings;
    UIMessageBox? question;
    IDisposable? hold;
    double settingsSince;
    bool hadDialog, hasLeft;

    /// <summary>Practice and lessons have a question of their own, and after the end there is nothing to leave.</summary>
    bool MayOpenSettings => !UIViewManager.Instance.HasDialog && !hadDialog && UIFightData.Kind != MatchKind.Practice && UICommonData.IsInGame;

    /// <summary>The player's puppet, unless it has fallen. A moment later it is gone from the stage, and no longer called dead.</summary>
    static HumanController? Standing => LocalPlayer.Character is { Owner.IsActive: true } me && !me.ContainStatus(BaseStatus.bsDead) ? me : null;

    /// <summary>Only in a match of the player's own, where nobody else has to wait.</summary>
    void HoldMatchWhileAsking() => hold = Loop.HoldWhile(() =>
        (settings.Exists() || question.Exists()) && Clock.RealTime > settingsSince + SecondsToLetGo && NetworkManager.IsInOwnMatch);

    /// <summary>The same keys close them.</summary>
    void OpenSettingsWhenAsked()
    {
        bool isStart = Devices.WasPressed(PadButton.Start), isAsked = isStart || Devices.WasPressed(Key.Escape);
        if (isStart && settings.Exists()) settings.CloseSelf();
        else if (isAsked) OpenSettings();
        hadDialog = UIViewManager.Instance.HasDialog;
    }

    /// <summary>Also by a button, for whoever has nothing but a mouse or a finger.</summary>
    void OpenSettings()
    {
        if (MayOpenSettings) (settings, settingsSince) = (UIMessageBoxSetting.ShowInFight(Leave), Clock.RealTime);
    }

    /// <summary>There is nothing to leave any more.</summary>
    void StopAsking()
    {
        if (settings.Exists()) settings.CloseSelf();
        if (question.Exists()) question.CloseSelf();
    }

    void OnReturnButtonClicked()
    {
        UISounds.Play(SoundEvents.UISoundType.Play_UI_Click_Button);
        UIFocus.GoOnFrom(leaveButton); // who stays after all isn't asked again by the next press
        Leave();
    }

    /// <summary>Party mode begins anew; a match that the lobby ordered is given up.</summary>
    void Leave()
    {
        bool isCounted = UIFightPrepareData.FightType is WarType.Rank or WarType.RankNoviciate;
        bool isRunning = SceneTree.FindAny<GameManagerDemo>() is { IsOver: false };
        if (IsFromLobby) question = UIMessageBox.Warn(isCounted ? "Message_LeaveRankText" : "Message_LeaveText", "Message_Leave", FlowFight.GiveUp);
        else if (isRunning && Standing is not null) question = UIMessageBox.Warn("Message_LeavePartyText", "Message_Leave", LeaveParty);
        else LeaveParty();
    }

    /// <summary>Whoever goes before the end falls first, or they would earn the winner's points.</summary>
    void LeaveParty()
    {
        hasLeft = true;
        Standing?.OnCharacterDead();
        SceneTree.FindAny<FightController>()?.Leave();
    }
}
