using Knockabout.Engine.Scenes;

namespace Knockabout.Engine.Ui;

/// <summary>A button that stays on; in its group only one is on at a time. Tabs are such buttons, and the rows of a list to choose from.</summary>
public class ButtonToggle : UIButton
{
    static readonly Dictionary<string, List<ButtonToggle>> groups = [];

    /// <summary>Empty for all that stand in the same bar or list, or else bear the same name.</summary>
    public string groupKey = "";

    public SceneObject? lightObj;
    public SceneObject? borderObj;

    /// <summary>The page that goes with it: what carries this name on the same screen is shown while it is on.</summary>
    [Cloned] string page = "";

    internal SceneObject? Page => page == "" ? null : UIPage.Find(Owner, page);

    /// <summary>Its light has a name of its own, and the program switches it.</summary>
    [Cloned] bool isLitByCode;

    /// <summary>Tabs of which the program lights one answer a question, and lead to no page.</summary>
    internal bool IsAnswer => isLitByCode;

    [Cloned] UICall? changeCall;
    [Cloned] bool value;

    string? key;

    /// <summary>Raised with the new value, and only when it is new.</summary>
    public event Action<bool>? onValueChanged;

    internal override IEnumerable<UICall?> Calls => [.. base.Calls, changeCall];

    internal override void Read(UINode node)
    {
        base.Read(node);
        changeCall = node.Call("change");
        page = node["page"] ?? "";
        isLitByCode = node["onName"] is not null;
        SetSilently(node["on"] == "true");
    }

    /// <summary>Before a button goes on, the others of its group go off.</summary>
    public bool isOn
    {
        get => value;
        set
        {
            if (this.value == value) return;
            if (value) SwitchOthersOff();
            this.value = value;
            Show();
            changeCall?.Run(Owner, onValueChanged, value);
            onValueChanged?.Invoke(value);
        }
    }

    public void SetThisGroupAllOff()
    {
        foreach (var member in Group().ToArray()) member.isOn = false;
    }

    public override void Click()
    {
        if (!CanBeUsed) return;
        isOn = true;
        base.Click();
    }

    protected override void OnCreate()
    {
        Group().Add(this);
        Show();
    }

    protected override void OnDestroy()
    {
        Group().Remove(this);
        if (Group().Count == 0) groups.Remove(key!);
    }

    internal void SetSilently(bool isOn) => value = isOn;

    void SwitchOthersOff()
    {
        foreach (var member in Group().ToArray())
            if (member != this && !member.IsDestroyed) member.isOn = false;
    }

    List<ButtonToggle> Group()
    {
        key ??= groupKey != "" ? groupKey : Choices() is { } bar ? $"{bar.Id}" : Owner.Name;
        if (!groups.TryGetValue(key, out var group)) groups[key] = group = [];
        return group;
    }

    void Show()
    {
        if (!isLitByCode && Get<UIGraphic>() is { } graphic) graphic.On = value;
        if (lightObj.Exists()) lightObj.Active = value;
        if (borderObj.Exists()) borderObj.Active = !value;
        if (Page is { } shown) shown.Active = value;
    }
}
