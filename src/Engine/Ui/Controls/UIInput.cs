using System.Collections;
using Knockabout.Engine.Input;
using Knockabout.Engine.Scenes;

namespace Knockabout.Engine.Ui;

/// <summary>A field to write in, of one line or several.</summary>
public sealed partial class UIInput : UIControl, IDrag, IDragBegin, ISubmit, ICancel, IDeselected, IWhileSelected
{
    [Cloned] UICall? changeCall, endCall;

    /// <summary>0 for any length.</summary>
    public int characterLimit;

    public bool isMultiline;

    /// <summary>One line of the player's own that goes on below where it is too long: the enter key still sends it off.</summary>
    [Cloned] bool isWrapped;

    bool HasLines => isMultiline || isWrapped;

    /// <summary>Only these characters are taken; empty for all.</summary>
    public string allowed = "";

    Action<string>? changed, ended;
    Action? entered;
    string textAtStart = "";
    bool isEditing, isDraft, isRefused;

    /// <summary>Raised with every change that the player makes, or that code makes through <see cref="Text"/>.</summary>
    public event Action<string> Changed { add => changed += value; remove => changed -= value; }

    /// <summary>Raised when the player has finished: by the enter key, or by going elsewhere.</summary>
    public event Action<string> Ended { add => ended += value; remove => ended -= value; }

    /// <summary>Raised by the enter key alone, after <see cref="Ended"/>.</summary>
    public event Action Entered { add => entered += value; remove => entered -= value; }

    public string Text
    {
        get => Get<UIGraphic>()!.Words;
        set
        {
            if (Text == value) return;
            SetSilently(value);
            changeCall?.Run(Owner, changed, value);
            changed?.Invoke(value);
        }
    }

    /// <summary>True from the first click or key until the player goes elsewhere.</summary>
    public bool IsEditing => isEditing;

    internal override IEnumerable<UICall?> Calls => [changeCall, endCall];

    internal override void Read(UINode node)
    {
        base.Read(node);
        (changeCall, endCall) = (node.Call("change"), node.Call("end"));
        (isMultiline, isWrapped) = (node["lines"] == "many", node["lines"] == "wrapped");
    }

    public void SetSilently(string value)
    {
        Get<UIGraphic>()!.Words = value;
        (caret, mark) = (Math.Min(caret, value.Length), Math.Min(mark, value.Length));
        Refresh();
    }

    /// <summary>Lets the player write here at once.</summary>
    public void Activate()
    {
        UIFocus.Select(this);
        Begin();
    }

    /// <summary>The same, except for a gamepad, which has no letters: there it waits for somebody who takes up the keyboard.</summary>
    public void ActivateForKeys() => ActivateForKeys(isOwnLine: false);

    /// <summary>Behind what stands there already: until it is sent off, that is the player's own line, and nothing replaces it unasked.</summary>
    public void GoOnForKeys()
    {
        ActivateForKeys(isOwnLine: true);
        mark = caret = Text.Length;
        Refresh();
    }

    /// <summary>
    /// For a line that somebody has refused: mostly a letter is wrong, and the rest should stay. What covered the screen meanwhile
    /// goes with the next tick; a question that has come up keeps the keys.
    /// </summary>
    public void MendForKeys()
    {
        if (this.Exists()) StartRoutine(Mend());

        IEnumerator Mend()
        {
            yield return null;
            if (!UIFocus.CanReach(this)) yield break;
            GoOnForKeys();
            if (!isEditing) (isRefused, isTouched) = (true, false); // however it was sent, a gamepad has nothing left to send
        }
    }

    /// <summary>Once there are letters, a gamepad's press sends them off, and emojis, which need no keyboard, with the first. Only such presses come here while somebody writes.</summary>
    public void OnSubmit()
    {
        if (!CanBeUsed) return;
        bool isOwnLine = isEditing || isDraft && Text != "" && Devices.InUse == DeviceKind.Pad;
        if (isOwnLine && isTouched && !isMultiline)
        {
            Begin();
            Finish();
            return;
        }
        bool isAnew = isRefused && !isEditing;
        Begin();
        if (isAnew) MarkAll(); // who takes up a keyboard for it writes the whole anew
        NoteUse();
    }

    /// <summary>A gamepad's way out of the writing; keys are taken before. Out of an empty field it leads on at once: nobody would see that anything has happened.</summary>
    public bool OnCancel()
    {
        if (!isEditing) return false;
        bool hadWords = Text != "" || textAtStart != "";
        if (isDraft) End(); // the player's own line stays until it is sent off
        else Cancel();
        return hadWords;
    }

    public void OnDeselected() => End();

    public void WhileSelected()
    {
        if (isEditing && Clock.Frame % BlinkTicks == 0) Refresh();
    }

    /// <summary>What was typed; false leaves it to the rest of the screen. A letter begins anew after Escape; the space bar is a press like any other.</summary>
    internal bool Take(InputEvent next)
    {
        if (IsBegunBy(next) && CanBeUsed) Begin();
        if (!isEditing) return false;
        switch (next)
        {
            case TextEvent typed: Insert(typed.Text); return true;
            case KeyEvent { IsDown: true } key: return Press(key.Key);
            case KeyRepeat repeat: return Press(repeat.Key);
            default: return false;
        }
    }

    /// <summary>The player's own line also begins with taking a letter back.</summary>
    internal bool IsBegunBy(InputEvent next) => next switch
    {
        TextEvent typed => !string.IsNullOrWhiteSpace(typed.Text),
        KeyEvent { IsDown: true, Key: Key.V } => IsWithControl(Key.V),
        KeyEvent { IsDown: true, Key: Key.Backspace } => isDraft,
        _ => false,
    };

    void ActivateForKeys(bool isOwnLine)
    {
        (isDraft, isRefused) = (isOwnLine, false);
        if (Devices.InUse != DeviceKind.Pad) Activate();
        else UIFocus.AwaitLetters(this);
    }

    void Begin()
    {
        if (isEditing) return;
        (isEditing, isTouched) = (true, isDraft && Text != "");
        textAtStart = Text;
        (mark, caret) = (isTouched ? Text.Length : 0, Text.Length);
        Refresh();
    }

    void End()
    {
        if (!isEditing) return;
        isEditing = false;
        mark = caret;
        Refresh();
        endCall?.Run(Owner, ended, Text);
        ended?.Invoke(Text);
    }
}
