/*
 * Draws one role in the list from the player's puppet, if there is one, and from the way the role
 * can be had. Open sets everything once, while OnUpdate keeps the time left on a loan current. The
 * list polls IsOver to learn that a loan has ended and then opens its cells again. A click passes
 * the role to the callback.
 */
using Knockabout.Client.Stores;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>A puppet in the list: at home, on loan, or how far its patches have come.</summary>
public sealed class UIRoleListItem : Component
{
    public UIImage myToggle = null!;
    public UIGraphic roleBG = null!;
    public UIImage roleIcon = null!;
    public SceneObject lockGo = null!;
    public SceneObject freeToUseGo = null!;
    public UISlider processSlider = null!;
    public UIText processText = null!;
    public UIText roleName = null!;
    public UIText roleTitle = null!;
    public SceneObject redNode = null!;

    Role? role;
    /// <summary>
    /// Set only if the puppet was a usable loan when the cell was opened. IsOver is therefore false
    /// for owned puppets and for loans that had ended before.
    /// </summary>
    UIPlayerPuppet? visitor;
    Action<Role>? onChosen;

    public bool IsChosen => myToggle.Enabled;

    /// <summary>The puppet that this cell shows as on loan has gone.</summary>
    public bool IsOver => visitor is { CanUse: false };

    public void Open(Role role, bool isChosen, Action<Role> onChosen)
    {
        (this.role, this.onChosen) = (role, onChosen);
        var puppet = UIPlayerData.GetUIPlayerPuppetByRoleID(role.ID);
        bool isHere = puppet is { CanUse: true };
        var way = HowToGet.Of(role);
        myToggle.Enabled = isChosen;
        roleBG["tone"] = UITemplates.Last(role.roleBackground);
        roleIcon.Sprite = role.roleBodyIcon;
        (roleName.Text, roleTitle.Text) = (UITexts.Say(role.roleName), UITexts.Say(role.roleTitle));
        visitor = isHere && puppet!.IsFreeCardPuppet ? puppet : null;
        (lockGo.Active, freeToUseGo.Active) = (!isHere, visitor is not null);
        ShowTimeLeft();
        // Patches count as long as the puppet isn't there for good: either there is none, or it is
        // a loan by card.
        bool isSewn = way.Pieces is not null && puppet is null or { IsFreeCardPuppet: true };
        processSlider.Owner.Active = isSewn && !isHere; // in its place stands that it is on loan
        if (way.Pieces is { } pieces)
        {
            int held = UIPlayerData.BagData.GetItemCount(pieces.ItemID);
            processText.Text = $"{held}/{pieces.Count}";
            // 5 of 20 fills a quarter, and 25 of 20 stops at full while the text still says 25/20.
            processSlider.SetSilently(Math.Min(1, (float)held / Math.Max(1, pieces.Count)));
        }
        // A loan that could be sewn for good is marked as well, though its patch bar is hidden.
        redNode.Active = UIPlayerData.PuppetData.CheckIsNewPuppet(role.ID) || isSewn && way.CanSew
            || UIPlayerData.RoleSkinData.GetNewSkinByMatchRole(role) > 0 || UIPlayerData.RoleSkinData.GetCanCombineSkinByMatchRole(role) > 0;
    }

    protected override void OnUpdate() => ShowTimeLeft();

    /// <summary>
    /// Whole days are rounded: 2 days and 23 hours are about 2.96 and show as 3, 1 day and 10 hours
    /// as 1. Less than a day stays exact.
    /// </summary>
    void ShowTimeLeft()
    {
        if (Expiry.Parse(visitor?.expiryDate ?? "") is { } end) freeToUseGo.Get<UIGraphic>()!.Words = BattlePassManager.GetLeftTime(InDays(end - UICommonData.GetCurrentDateTime));
    }

    /// <summary>A loan of three days isn't down to two at once.</summary>
    static TimeSpan InDays(TimeSpan left) => left.Days > 0 ? TimeSpan.FromDays(Math.Round(left.TotalDays)) : left;

    void OnClickThis()
    {
        if (role is not null) onChosen?.Invoke(role);
    }
}
