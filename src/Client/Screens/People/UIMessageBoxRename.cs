using Knockabout.Client.Link;
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Helpers;
using Knockabout.Data.Tables;
using Knockabout.Data.Texts;
using Knockabout.Engine;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>A name sticker. The first one is free, and nobody goes without; each later one costs a name tag and three days.</summary>
public sealed class UIMessageBoxRename : UIMessageBox
{
    /// <summary>Seconds between two names.</summary>
    public const int Pause = 3 * 24 * 3600;

    public UIInput nicknameText = null!;
    public UIText buttonNameText = null!;
    public UIButton confirmBtn = null!;
    public UIButton randomNameBtn = null!;
    public UIText tipText = null!;

    string oldName = "", wanted = "";
    Action<string>? renameCallback;
    int lastRenameTime, freeAt;

    bool IsFirst => lastRenameTime == 0;

    /// <summary>For a player who would like another name. Without a name tag there is none.</summary>
    public static void ShowOwn(Action<string>? mRenameCallback = null)
    {
        int last = Expiry.Parse(UIPlayerData.BaseData.LastChangeNameTime) is { } time ? Util.ToUnixSeconds(time) : 0;
        int seconds = last + Pause - Util.ToUnixSeconds(UICommonData.GetCurrentDateTime);
        if (last != 0 && UIPlayerData.BagData.GetItemCount(ItemStaticData.RenameCardID) < 1) UIMessageBoxToast.Show(seconds > 0 ? UIUtilities.Say("Code_ChangeNameLater", Left(seconds)) : "Code_ChangeNameTip");
        else Show(UIPlayerData.BaseData.UserName, last, mRenameCallback: mRenameCallback);
    }

    /// <param name="mLastRenameTime">In Unix seconds; 0 for somebody who never chose a name.</param>
    /// <param name="isDemanded">There is no way out without a name.</param>
    public static UIMessageBoxRename? Show(string mOldName, int mLastRenameTime, int cooldownTime = Pause, Action<string>? mRenameCallback = null, bool isDemanded = false)
    {
        var box = Show<UIMessageBoxRename>(null, "UI_ChangeName", new[] { mLastRenameTime, cooldownTime }, null, MessageBoxButtons.None);
        if (box is null) return null;
        (box.oldName, box.renameCallback) = (mOldName, mRenameCallback);
        if (mLastRenameTime != 0) box.nicknameText.SetSilently(mOldName);
        box.closeButton!.Owner.Active = box.bigCloseButton!.Enabled = !isDemanded;
        box.nicknameText.ActivateForKeys();
        return box;
    }

    public override void SetData(object? data)
    {
        if (data is not int[] times) return;
        (lastRenameTime, freeAt) = (times[0], times[0] + times[1]);
        randomNameBtn.Owner.Active = IsFirst;
        tipText.Text = UITexts.Say(IsFirst ? $"UI_ChangeNameLimit2|{NameRules.Shortest}|{NameRules.Longest}" : "UI_ChangeNameLimit3");
        if (IsFirst) OnClickRandomName();
        OnUpdate();
    }

    protected override void OnCreate() => nicknameText.Entered += () =>
    {
        if (confirmBtn.Interactable) OnClickConfirm();
    };

    protected override void OnEnable() => Lobby.Listen<ReconnectResponse>(OnReconnected);

    protected override void OnDisable() => Lobby.Ignore<ReconnectResponse>(OnReconnected);

    /// <summary>The button tells how long it will take.</summary>
    protected override void OnUpdate()
    {
        int now = Util.ToUnixSeconds(UICommonData.GetCurrentDateTime);
        int seconds = IsFirst || now < lastRenameTime ? 0 : freeAt - now; // a name of tomorrow was chosen by a wrong clock
        confirmBtn.Interactable = seconds < 1;
        buttonNameText.Text = seconds < 1 ? UITexts.Say("Btn_Confirm") : UIUtilities.Say("Code_Remaining", Left(seconds));
    }

    static object[] Left(int seconds) => seconds switch
    {
        >= 3600 => [seconds / 3600, UITexts.Say("UI_Hour").TrimEnd()],
        >= 60 => [seconds / 60, UITexts.Say("UI_Minute").TrimEnd()],
        _ => [seconds, UITexts.Say("UI_Seconds")],
    };

    /// <summary>The first letter takes the place of the name, and Enter takes the new one.</summary>
    void OnClickRandomName()
    {
        nicknameText.SetSilently(NameRandomizer.GetRandomName(UICommonData.Language));
        nicknameText.ActivateForKeys();
    }

    void OnClickConfirm()
    {
        var name = nicknameText.Text;
        if (Mistake(name) is { } mistake)
        {
            UIMessageBoxToast.Show(mistake);
            nicknameText.MendForKeys();
        }
        else if (name == oldName || !IsFirst && UIPlayerData.BagData.GetItemCount(ItemStaticData.RenameCardID) < 1) Log.Info($"{name} is no new name, or there is no name tag for it");
        else
        {
            wanted = name;
            Lobby.Ask<ChangeNicknameResponse>(this, new ChangeNicknameRequest { Nickname = name }, _ => Finish(name), learnRefusal: _ => nicknameText.MendForKeys());
        }
    }

    /// <summary>The lobby may have agreed just before the line broke. It takes no second name for days, and newcomers can't leave without one.</summary>
    void OnReconnected(ReconnectResponse answer)
    {
        if (wanted != "" && wanted == UIPlayerData.BaseData.UserName) Finish(wanted);
    }

    void Finish(string name)
    {
        UIMessageBoxToast.Show("Code_ChangeNameSuccess");
        Loop.Guard(() => renameCallback?.Invoke(name)); // or the next press would spend one more name tag
        CloseSelf();
    }

    static string? Mistake(string name) =>
        Util.GetByteLength(name) < NameRules.Shortest ? $"UI_ChangeNameLimit4|{NameRules.Shortest}"
        : Util.GetByteLength(name) > NameRules.Longest ? $"Code_LengthTip|{NameRules.Longest}"
        : !NameRules.isLegalNumber(name) ? "UI_ChangeNameLimit5"
        : SensitiveWordsStaticData.CheckSensitiveWords(name) ? "Code_ContainSensitiveWords"
        : null;
}
