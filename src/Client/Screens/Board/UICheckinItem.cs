/*
 * Shows one day of a check-in series with its gift, tooltip and amount, marked by the status that
 * the calendar worked out.
 */
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>A day of the calendar.</summary>
public sealed class UICheckinItem : Component
{
    /// <summary>
    /// Received lights the dark overlay object and Unlock the light one; Lock shows neither.
    /// </summary>
    public enum CheckinStatus { Received, Unlock, Lock }

    public UIText title = null!;
    public ButtonToolTip toolTip = null!;
    public UISpecialIcon iconImage = null!;
    public UIText numText = null!;
    public SceneObject darkGo = null!;
    public SceneObject lightGo = null!;

    public void Open(Checkin data, CheckinStatus status)
    {
        var gift = Gift.Of(data.giftType, data.giftID);
        title.Text = UIUtilities.Say("UI_Days", data.days);
        iconImage.SetIcon(gift.Quality, gift.Icon, gift.IsPiece);
        toolTip.Init(gift, data.giftType);
        // Gifts that aren't counted show no number; a counted gift of 3 reads ×3.
        numText.Text = gift.IsCounted ? $"×{data.giftNum}" : "";
        (darkGo.Active, lightGo.Active) = (status == CheckinStatus.Received, status == CheckinStatus.Unlock);
    }
}
