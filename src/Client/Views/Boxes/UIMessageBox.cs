using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Match.Presentation;

namespace Knockabout.Client.Views;

/// <summary>Asks something and hands back the answer; the base of every dialog. Whatever its template lacks is passed over.</summary>
public class UIMessageBox : UIView
{
    public UIText? title;
    public UIText? message;
    public UIButton? leftButton;
    public UIText? leftButtonText;
    public UIButton? rightButton;
    public UIText? rightButtonText;
    public UIButton? closeButton;

    /// <summary>The area around the dialog, which closes it like its cross.</summary>
    public UIButton? bigCloseButton;

    protected DialogResult result;

    Action<DialogResult>? callBack;
    string openName = "";
    string? ownTitle, ownMessage;
    int timesShown;

    public override string UIName => GetType().Name;

    /// <summary>Opens the dialog of that class. One that is open already is used again, and its caller hears nothing more.</summary>
    public static T? Show<T>(string? mMessage, string? mTitle, object? mData, Action<DialogResult>? mCallBack, MessageBoxButtons buttons) where T : UIMessageBox =>
        Show<T>(mMessage, mTitle, mData, mCallBack, box => box.SetUpButtons(buttons));

    /// <summary>With words of its own on the buttons; one without words is hidden.</summary>
    public static T? Show<T>(string? mMessage, string? okName, string? cancelName, string? mTitle, object? mData, Action<DialogResult>? mCallBack) where T : UIMessageBox =>
        Show<T>(mMessage, mTitle, mData, mCallBack, box => box.SetUpButtons(okName, cancelName));

    public static UIMessageBox? Show(string? mMessage, string? mTitle, object? mData, Action<DialogResult>? mCallBack, MessageBoxButtons buttons) =>
        Show<UIMessageBox>(mMessage, mTitle, mData, mCallBack, buttons);

    public static UIMessageBox? Show(string? mMessage, string? okName, string? cancelName, string? mTitle, object? mData, Action<DialogResult>? mCallBack) =>
        Show<UIMessageBox>(mMessage, okName, cancelName, mTitle, mData, mCallBack);

    /// <summary>For a yes that can't be taken back: keys and gamepads begin at the no.</summary>
    public static UIMessageBox? Warn(string mMessage, string? mTitle, Action confirm)
    {
        var box = Show(mMessage, mTitle, null, answer =>
        {
            if (answer == DialogResult.Confirm) confirm();
        }, MessageBoxButtons.ConfirmCancel);
        UIFocus.BeginAt(box?.leftButton);
        return box;
    }

    /// <summary>Takes what the caller of Show had to say beside the texts.</summary>
    public virtual void SetData(object? data) { }

    /// <summary>Delivers the result and goes, unless the answer has opened the same kind of dialog again.</summary>
    public virtual void CloseSelf()
    {
        int shown = timesShown;
        Loop.Guard(() => callBack?.Invoke(result)); // or it would stay for good
        if (shown == timesShown) UIViewManager.Instance.DestroyUI(openName);
    }

    /// <summary>Ends what is asked now, when it is called: for a question for which it is too late. There is no answer then, and another one that has taken its place stays.</summary>
    public Action Withdrawal
    {
        get
        {
            var isAsked = StillAsked;
            return () =>
            {
                if (isAsked()) CloseSelf();
            };
        }
    }

    /// <summary>The same where the player may just be answering: a press on its way was for the question, and not for what lies below.</summary>
    public Action SuddenWithdrawal
    {
        get
        {
            var (isAsked, withdraw) = (StillAsked, Withdrawal);
            return () =>
            {
                if (isAsked()) UIGuard.ExpectSurprise();
                withdraw();
            };
        }
    }

    /// <summary>Says in other words what is asked now, as long as it is asked.</summary>
    public Action<string> Rewording
    {
        get
        {
            var isAsked = StillAsked;
            return words =>
            {
                if (isAsked()) Write(message, words, ref ownMessage);
            };
        }
    }

    Func<bool> StillAsked
    {
        get
        {
            int shown = timesShown;
            return () => this.Exists() && shown == timesShown;
        }
    }

    /// <param name="why">What players read then whose answer would come too late.</param>
    public void LapseAfter(float seconds, string why = "")
    {
        var (isAsked, withdraw) = (StillAsked, SuddenWithdrawal);
        CallAfter(seconds, () =>
        {
            if (!isAsked()) return;
            withdraw();
            if (why != "") UIMessageBoxToast.Show(why);
        });
    }

    /// <summary>Keys or plain texts; nothing leaves the template's own words.</summary>
    public void SetText(string? mMessage, string? mTitle)
    {
        Write(title, mTitle, ref ownTitle);
        Write(message, mMessage, ref ownMessage);
        if (title is not null) title.Owner.Active = title.Text != "";
    }

    public void SetUpButtons(MessageBoxButtons buttons)
    {
        SetButtonState(leftButton, leftButtonText, DialogResult.Cancel, buttons, "Btn_Cancel");
        SetButtonState(rightButton, rightButtonText, DialogResult.Confirm, buttons, "Btn_Confirm");
        SetButtonState(closeButton, null, DialogResult.Close, buttons, "");
        LeadOut(byCancel: true, byConfirm: buttons == MessageBoxButtons.Confirm);
    }

    public void SetUpButtons(string? okName, string? cancelName)
    {
        SetButtonState(leftButton, leftButtonText, DialogResult.Cancel, Unless(cancelName), cancelName);
        SetButtonState(rightButton, rightButtonText, DialogResult.Confirm, Unless(okName), okName);
        SetButtonState(closeButton, null, DialogResult.Close, MessageBoxButtons.ConfirmCancel, "");
        LeadOut(byCancel: false, byConfirm: string.IsNullOrEmpty(cancelName));
    }

    static T? Show<T>(string? message, string? title, object? data, Action<DialogResult>? callBack, Action<T> setUpButtons) where T : UIMessageBox
    {
        var name = UINames.Of(typeof(T));
        if (UIViewManager.Instance.OpenUI(name) is not T box) return null;
        box.timesShown++;
        (box.callBack, box.openName, box.result) = (callBack, name, DialogResult.None);
        setUpButtons(box);
        box.SetText(message, title);
        Loop.Guard(() => box.SetData(data)); // what it can't show stays empty, and its buttons answer
        return box;
    }

    /// <summary>What Escape answers where there is no cross. Of two buttons with words of their own, neither is harmless.</summary>
    void LeadOut(bool byCancel, bool byConfirm)
    {
        if (leftButton is not null) leftButton.IsWayOut = byCancel;
        if (rightButton is not null) rightButton.IsWayOut = byConfirm;
    }

    static void Write(UIText? place, string? words, ref string? own)
    {
        if (place is null) return;
        own ??= place.Text;
        place.Text = string.IsNullOrEmpty(words) ? own : UITexts.Say(words);
    }

    static MessageBoxButtons Unless(string? label) => string.IsNullOrEmpty(label) ? MessageBoxButtons.None : MessageBoxButtons.ConfirmCancel;

    void SetButtonState(UIButton? button, UIText? label, DialogResult answer, MessageBoxButtons buttons, string? words)
    {
        if (button is null) return;
        bool isShown = ((int)buttons & 1 << (int)answer) != 0;
        button.Owner.Active = isShown;
        button.RemoveAllListeners();
        if (isShown)
        {
            if (label is not null) label.Text = UITexts.Say(words!);
            button.Clicked += () => Answer(answer);
        }
        if (bigCloseButton is not null) bigCloseButton.Enabled = isShown;
    }

    void Answer(DialogResult answer)
    {
        UISounds.Play(answer switch
        {
            DialogResult.Confirm => SoundEvents.UISoundType.Play_UI_Click_OK,
            DialogResult.Cancel => SoundEvents.UISoundType.Play_UI_Click_Cancel,
            _ => SoundEvents.UISoundType.Play_UI_Click_Close,
        });
        result = answer;
        CloseSelf();
    }
}
