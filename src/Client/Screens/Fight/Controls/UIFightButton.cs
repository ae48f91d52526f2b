/*
 * Three flags say why a move can't be pressed: its last look forbids it, it cools down, or it is
 * out of use. CanClick joins them, and most changes of Interactable go through it. A cool-down is
 * a tween on the face's fill that ends in StopCoolDown, which clears its flag and works out
 * Interactable again. Pictures go through Show, which falls back on the one found at creation.
 */
using Knockabout.Engine;
using Knockabout.Engine.Ui;
using Knockabout.Match.Actor;

namespace Knockabout.Client.Screens;

/// <summary>One of the puppet's moves. Statuses of the puppet change what it does, and whether it can.</summary>
public class UIFightButton : HoldButton
{
    string usualIcon = "", shownIcon = "";
    bool canClick = true, isCoolingDown, isDisabled;
    Tween? coolDown;

    /// <summary>By the last thing that the puppet said of it; while it cools down or is out of use it can't anyway.</summary>
    public bool CanClick
    {
        get => canClick && !isCoolingDown && !isDisabled;
        set
        {
            canClick = value;
            Interactable = CanClick;
        }
    }

    UIGraphic Face => Get<UIGraphic>()!;

    public void ActiveActions(bool flag) => Interactable = flag;

    /// <summary>
    /// isDisabled outlasts this, since only the states Normal and Enable clear it. canClick is set
    /// by its field, as StopCoolDown works out Interactable afterwards.
    /// </summary>
    public void ResetButton()
    {
        Show("");
        Face.On = false;
        canClick = true;
        StopCoolDown();
    }

    /// <summary>"BUTTON,ICON,SKILL,COUNTER,CLICKABLE,IN USE"; an empty one gives the usual look back.</summary>
    public void ChangeButtonImage(string changeBtnString)
    {
        if (changeBtnString is "")
        {
            ResetButton();
            return;
        }
        var parts = changeBtnString.Split(',');
        if (parts.Length < 2)
        {
            Log.ErrorOnce($"{changeBtnString} is no look of a button");
            return;
        }
        Face.On = parts.Length > 5 && parts[5] == "1";
        // Fewer than five parts mean clickable; a fifth of "-1" keeps the last answer, "1" allows,
        // anything else forbids. So "x,Zhuaqu,0,0,-1,1" turns the face on and shows Grab, but
        // leaves canClick alone.
        if (parts.Length < 5) CanClick = true;
        else if (parts[4] != "-1") CanClick = parts[4] == "1";
        Show(parts[1]);
    }

    public void ChangeButtonState(ButtonState state, float duration)
    {
        switch (state)
        {
            case ButtonState.Normal:
                isDisabled = false;
                StopCoolDown();
                Show("");
                Face.On = false;
                Interactable = true;
                break;
            case ButtonState.Enable:
                isDisabled = false;
                Interactable = CanClick;
                break;
            case ButtonState.Disable:
                isDisabled = true;
                Interactable = false;
                break;
            case ButtonState.Using or ButtonState.Unusing:
                Face.On = state == ButtonState.Using;
                break;
            case ButtonState.Masking:
                CoolDown(duration);
                // CoolDown only runs the fill; this flag is what keeps CanClick false until
                // StopCoolDown. HeadButtCD does without it.
                isCoolingDown = true;
                Interactable = false;
                break;
            case ButtonState.HeadButtCD:
                CoolDown(duration);
                break;
        }
    }

    protected override void OnCreate()
    {
        // Must be read before the first Show, or a changed look would pass for the usual one.
        usualIcon = Face.Picture;
        Face.Value = 1;
    }

    protected override void OnDestroy() => coolDown?.Kill();

    /// <summary>The button fills up again, and is ready when it is full.</summary>
    void CoolDown(float seconds)
    {
        coolDown?.Kill();
        Face.Value = 0;
        coolDown = Face.FillTo(1, seconds).Then(StopCoolDown);
    }

    void StopCoolDown()
    {
        coolDown?.Kill();
        coolDown = null;
        isCoolingDown = false;
        Face.Value = 1;
        Interactable = CanClick;
    }

    void Show(string icon)
    {
        if (icon == shownIcon) return;
        shownIcon = icon;
        Face.Picture = icon is "" ? usualIcon : FightIcons.Of(icon);
    }
}
