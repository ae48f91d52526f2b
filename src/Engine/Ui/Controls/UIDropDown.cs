/*
 * Keeps the options and the number of the chosen one, and writes its words on the box. A click or
 * submit opens a UIChoices list or closes the open one; a picked row comes back through Choose
 * into Value. Setting Value to another number tells the template's method and the listeners, while
 * SetSilently and new Options tell nobody.
 */
using Knockabout.Engine.Scenes;

namespace Knockabout.Engine.Ui;

/// <summary>One of several choices, which hang below while it is open.</summary>
public sealed class UIDropDown : UIControl, IPointerClick, ISubmit
{
    [Cloned] UICall? changeCall;

    [Cloned] List<string> options = [];
    [Cloned] int chosen;

    UIChoices? open;
    Action<int>? changed;

    public event Action<int> Changed { add => changed += value; remove => changed -= value; }

    public IReadOnlyList<string> Options
    {
        get => options;
        set
        {
            // Copied, then the number is fitted to the new count: number 4 of five options becomes
            // 1 when two remain.
            options = [.. value];
            SetSilently(chosen);
        }
    }

    /// <summary>The number of the choice.</summary>
    public int Value
    {
        get => chosen;
        set
        {
            if (chosen == value) return;
            SetSilently(value);
            changeCall?.Run(Owner, changed, chosen);
            changed?.Invoke(chosen);
        }
    }

    internal override IEnumerable<UICall?> Calls => [changeCall];

    internal override void Read(UINode node)
    {
        base.Read(node);
        changeCall = node.Call("change");
    }

    public bool IsOpen => open.Exists();

    public void SetSilently(int value)
    {
        // Without options the inner Max keeps the upper bound at 0, as Clamp throws when it is -1.
        chosen = Math.Clamp(value, 0, Math.Max(0, options.Count - 1));
        if (options.Count > 0) Get<UIGraphic>()!.Words = options[chosen];
    }

    public void OnPointerClick(PointerData pointer) => OnSubmit();

    public void OnSubmit()
    {
        if (!CanBeUsed || options.Count == 0) return;
        if (IsOpen) open!.Close();
        else open = UIChoices.Show(this);
        Refresh();
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        open?.Close();
    }

    internal void Choose(int value)
    {
        Value = value;
        // The row that was picked goes with the list, so the focus comes back here before that.
        UIFocus.Select(this);
    }
}
