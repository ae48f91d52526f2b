using System.Numerics;
using Knockabout.Data.Tables;
using Knockabout.Engine.Input;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Views;

/// <summary>A thing to press; held down, it tells what it is, and then the release is no click. Where a click does nothing else, it tells, too.</summary>
[ComesWith("item")]
public sealed class ButtonToolTip : UIButton, ICancel, IDeselected
{
    /// <summary>How long the tip stays after a click. For keys it stays until they go on: B would else leave the page for who wants it gone just then.</summary>
    internal const float GlanceSeconds = 4, LongGlance = 60;

    /// <summary>Who presses longer has read the tip meanwhile.</summary>
    internal const float LongestClick = 0.5f;

    public float _delayTime = 0.1f;

    int quality;
    string icon = "", tipName = "", tipType = "", ownCount = "", description = "", getWay = "";
    bool isPiece, isHeld, isByKey, wasTold;
    double pressedAt = double.MinValue;
    Vector2 place;

    /// <summary>It has something to tell.</summary>
    public bool HasTip => tipName != "";

    bool WasHeld => Clock.RealTime - pressedAt > _delayTime;

    /// <summary>Name, description and ways to get it are keys.</summary>
    public ButtonToolTip Init(int quality, string icon, bool isPiece, string tipName, string tipType, string ownCount, string description, string getWay)
    {
        (this.quality, this.icon, this.isPiece, this.ownCount) = (quality, icon, isPiece, ownCount);
        (this.tipName, this.description, this.getWay) = (Say(tipName), Say(description), Say(getWay));
        this.tipType = Say(Kinds.GetUILocalizeType(tipType));
        return this;
    }

    /// <param name="giftType">One of <see cref="GiftTypes"/>, in any case.</param>
    internal ButtonToolTip Init(Gift gift, string giftType) =>
        Init(gift.Quality, gift.Icon, gift.IsPiece, gift.Name, giftType, gift.Owned, gift.Description, gift.GetWay);

    public override void OnPointerDown(PointerData pointer)
    {
        base.OnPointerDown(pointer);
        wasTold = UIMessageTip.IsAbout(this); // the second press ends it
        (isHeld, isByKey, pressedAt, place) = (true, pointer.IsKey, Clock.RealTime, (pointer.IsKey ? BesideIt() : pointer.Position) / Devices.ScreenSize);
    }

    /// <summary>No finger covers the thing, so the tip needn't either.</summary>
    Vector2 BesideIt()
    {
        var corners = Get<RectTransform>()!.WorldCorners();
        var (low, high) = (UIScreen.ToPixels(corners[0]), UIScreen.ToPixels(corners[2]));
        return new((low.X + high.X) / 2, (low.Y + high.Y) / 2 > Devices.ScreenSize.Y / 2 ? low.Y : high.Y);
    }

    public override void OnPointerUp(PointerData pointer)
    {
        base.OnPointerUp(pointer);
        LetGo();
    }

    public override void OnPointerClick(PointerData pointer) => OnSubmit();

    public override void OnSubmit()
    {
        if (!HasTip || !WasHeld) base.OnSubmit();
        if (HasTip && !IsHeard && !wasTold && Clock.RealTime - pressedAt < LongestClick) TellBriefly();
    }

    /// <summary>It would lie over what comes next.</summary>
    public void OnDeselected()
    {
        if ((UIFocus.Current is not null || isByKey) && UIMessageTip.IsOn) UIMessageTip.Close();
    }

    /// <summary>The way back ends the tip before it leaves the page.</summary>
    public bool OnCancel()
    {
        if (!UIMessageTip.IsOn) return false;
        UIMessageTip.Close();
        return true;
    }

    public void TellBriefly() => Tell().GoAfter(isByKey ? LongGlance : GlanceSeconds, this);

    protected override void OnUpdate()
    {
        if (isHeld && WasHeld && HasTip && !UIMessageTip.IsHeldOpen) Tell();
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        LetGo();
    }

    UIMessageTip Tell() => UIMessageTip.Show(place, quality, icon, isPiece, tipName, tipType, ownCount, description, getWay);

    void LetGo()
    {
        if (isHeld && UIMessageTip.IsOn) UIMessageTip.Close();
        isHeld = false;
    }

    static string Say(string key) => key == "" ? "" : UITexts.Say(key);
}
