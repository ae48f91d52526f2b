/*
 * Each handler opens a dialog, and what the player picks there ends in a write to the shown card
 * and a redraw of that one line. Sign, sex, face and place go through Lobby.Ask, and the card
 * changes only in the answer callback. Sex and face also write to UIPlayerData.BaseData through
 * the learn callback, so the store and the card hold the same value.
 */
using Knockabout.Client.Link;
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Helpers;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>What players change about themselves. The lobby decides; until then the profile shows what was.</summary>
partial class UIPlayerMain
{
    /// <summary>Nobody moves house after this day of a month.</summary>
    const int LastMovingDay = 7;

    public UIButton headIconBtn = null!;
    public SceneObject changeNameBtnGo = null!;
    public UIButton setSignBtn = null!;
    public UIButton setSexBtn = null!;
    public UIButton setLocationBtn = null!;
    public SceneObject signLine = null!;
    public SceneObject sexLine = null!;
    public SceneObject locationLine = null!;

    void ShowPencils()
    {
        headIconBtn.Owner.Active = changeNameBtnGo.Active = signLine.Active = sexLine.Active = locationLine.Active = IsOwn;
        setSignBtn.Enabled = setSexBtn.Enabled = setLocationBtn.Enabled = IsOwn;
    }

    void OnClickChangeNicknameBtn()
    {
        if (cachedSocialUserInfo is not { } card) return;
        // No request is sent from here: the callback copies the new name to the card and takes the
        // time of the change from the store.
        UIMessageBoxRename.ShowOwn(name =>
        {
            (card.Name, card.LastChangeNameTime) = (name, UIPlayerData.BaseData.LastChangeNameTime);
            ShowName();
        });
    }

    void OnClickSignBtn()
    {
        if (cachedSocialUserInfo is not { } card) return;
        UIMessageBoxChangeSign? box = null;
        // The variable is declared before the call because the callback names the box that Show is
        // still about to return.
        box = UIMessageBoxChangeSign.Show(card.Signature, sign => Lobby.Ask<ChangeSignatureResponse>(this, new ChangeSignatureRequest { Signature = sign }, _ =>
        {
            card.Signature = sign;
            ShowSign();
            Close(box);
        }));
    }

    void OnClickChangeSexButton()
    {
        if (!IsOwn || cachedSocialUserInfo is not { } card) return;
        UIMessageBoxChangeSex.Show((int)card.Sex, sex => Lobby.Ask<ChangeSexResponse>(this, new ChangeSexRequest { Sex = sex }, _ =>
        {
            card.Sex = (Sex)sex;
            ShowSex();
            UIMessageBoxToast.Show("Code_ChangeSuccess", 2);
        }, learn: _ => UIPlayerData.BaseData.Sex = (Sex)sex));
    }

    /// <summary>
    /// The dialog needs no card, so the answer redraws the icon even while none is loaded and
    /// updates the card only if there is one.
    /// </summary>
    void OnClickHeadIconBtn() => UIMessageBoxChangeHeadIcon.Show((face, frame) =>
        Lobby.Ask<ChangeHeadIconResponse>(this, new ChangeHeadIconRequest { HeadImage = face, HeadBorder = frame }, _ =>
        {
            if (cachedSocialUserInfo is { } card) (card.HeadImage, card.HeadBorder) = (face, frame);
            headIcon.SetHeadIcon(face, frame);
            UIMessageBoxToast.Show("Code_ChangeSuccess", 2);
        }, learn: _ => (UIPlayerData.BaseData.UserIcon, UIPlayerData.BaseData.UserFrame) = (face, frame)));

    void OnClickLocationBtn() => UIMessageBoxLocation.Show(cachedSocialUserInfo!, place => ChangePlace(cachedSocialUserInfo!, place));

    /// <summary>An empty place hides it.</summary>
    void ChangePlace(SocialUserInfo card, string place)
    {
        // Hiding the place, or showing again the one already on the card, is no move and skips the
        // monthly rule.
        if (place != "" && place != card.Location && ReasonToStay() is { } reason) UIMessageBoxToast.Show(reason);
        else Lobby.Ask<ChangeLocationResponse>(this, new ChangeLocationRequest { Location = place }, _ =>
        {
            card.IsShowLocation = place != "";
            // Hiding keeps the old place on the card, so choosing it again later still compares as
            // equal.
            if (place != "") card.Location = place;
            ShowPlace();
            UIViewManager.Instance.DestroyUI(UINames.UIMessageBoxLocation);
        });
    }

    /// <summary>The first place can be chosen at once, and a new one once a month, in its first week.</summary>
    static string? ReasonToStay()
    {
        // With a last move on 3 May, 5 May gives the second tip, 8 June the first, and 7 June
        // gives null, which allows it. Without a readable time of a move, null comes back on
        // whatever day.
        var now = UICommonData.GetCurrentDateTime;
        if (Expiry.Parse(UIPlayerData.BaseData.UpdateLocationTime) is not { } moved) return null;
        if (now.Day > LastMovingDay) return "Code_LocationTip1";
        return Util.IsSameMonth(moved, now) ? "Code_LocationTIp2" : null;
    }

    static void Close(UIMessageBox? box)
    {
        if (box.Exists()) box.CloseSelf();
    }
}
