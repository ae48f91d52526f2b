using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>Picks a puppet or a prop to practise with.</summary>
public sealed class UIMessageBoxLocalPractice : UIMessageBox
{
    /// <summary>The puppet's buttons come up before the practice stands still, or they would be stuck when it goes on.</summary>
    const double SecondsToLetGo = 0.1;

    /// <summary>The puppets, then the kinds of prop by their number.</summary>
    public ButtonToggle[] leftToggles = null!;
    public SceneObject changePlayerRoot = null!;
    public SceneObject changePlayerTitle = null!;
    public UIMessageBoxLocalPracticeItem originalItemInChangePlayer = null!;
    public SceneObject changePropRoot = null!;
    public SceneObject changePropTitle = null!;
    public UIMessageBoxLocalPracticeItem originalItem = null!;

    /// <summary>A picture alone doesn't tell what a thing does.</summary>
    public UIText chosenText = null!;
    public UIButton takeButton = null!;

    UIRows<UIMessageBoxLocalPracticeItem>? puppets, props;
    Action<int, bool>? onChangeConfirm;
    int picked, selectValue;
    IDisposable? hold;

    public static void ShowChangePlayer(int current, Action<int, bool> onConfirm) => Open(current, onConfirm)?.ShowPuppets();

    /// <summary>Opens on the kind that the present prop is of.</summary>
    public static void ShowChangeProp(int current, Action<int, bool> onConfirm)
    {
        if (Open(current, onConfirm) is not { } box) return;
        box.ShowPage(isForProps: true);
        int kind = PropStaticData.GetProp(current)?.UIPropType ?? 1;
        box.leftToggles[kind].isOn = true;
        box.ShowProps(kind);
    }

    /// <summary>A dummy that fights back would throw readers off the stage.</summary>
    protected override void OnEnable()
    {
        double opened = Clock.RealTime;
        hold = Loop.HoldWhile(() => Clock.RealTime > opened + SecondsToLetGo);
    }

    protected override void OnDisable() => hold?.Dispose();

    /// <summary>Called by its tab. Nobody takes what they don't see: where the prop that they picked isn't, the first one is chosen.</summary>
    void ShowProps(int kind)
    {
        var page = PropStaticData.Instance.Data.Where(prop => prop.AvailableInGame && prop.UIPropType == kind).Select(prop => prop.ID).ToList();
        Choose(page.Contains(picked) ? picked : page[0]);
        Fill(props ??= new(originalItem), [.. page.Select(id => (id, FightIcons.OfProp(id)))]);
        if (UIFocus.Current?.Owner.IsBelow(changePropRoot) == true) UIFocus.Select(props.Shown.First(row => row.Value == selectValue).iconBtn.Get<UIButton>());
    }

    void ShowPuppets()
    {
        ShowPage(isForProps: false);
        Fill(puppets ??= new(originalItemInChangePlayer), [.. RoleStaticData.RoleList.Select(r => (r.ID, r.roleIcon))]);
    }

    void OnClickConfirm()
    {
        onChangeConfirm?.Invoke(selectValue, true);
        CloseSelf();
    }

    void Choose(int value)
    {
        selectValue = value;
        // The tick is the one in the grid, where the focus may be on another one.
        chosenText.Text = PropStaticData.GetProp(value) is { } prop ? $"<icon=Check> {Explain(prop.propName, prop.propDescription)}"
            : RoleStaticData.GetRoleByID(value) is { } puppet ? $"<icon=Check> {Explain(puppet.roleName, puppet.roleTitle)}\n{ExplainSkill(puppet.skillID)}\n{ExplainSkill(puppet.smallSkillID)}" : "";
    }

    static string ExplainSkill(int id) => SkillStaticData.S_GetSkillData(id) is { } skill ? Explain(skill.SkillName, skill.skillText) : "";

    /// <summary>"Boo!" needs no colon.</summary>
    static string Explain(string name, string text)
    {
        var (title, words) = (UITexts.Say(name), UITexts.Say(text));
        var marked = $"<color=grape>{title}</color>";
        return title is [.., '!' or '?' or '！' or '？'] ? UITexts.Join(marked, words) : $"{marked}{UITexts.Say("UI_Colon")}{words}";
    }

    static UIMessageBoxLocalPractice? Open(int current, Action<int, bool> onConfirm)
    {
        if (Show<UIMessageBoxLocalPractice>(null, null, null, null, MessageBoxButtons.None) is not { } box) return null;
        (box.onChangeConfirm, box.picked) = (onConfirm, current);
        box.Choose(current);
        return box;
    }

    void ShowPage(bool isForProps)
    {
        (changePropRoot.Active, changePropTitle.Active) = (isForProps, isForProps);
        (changePlayerRoot.Active, changePlayerTitle.Active) = (!isForProps, !isForProps);
        for (int i = 0; i < leftToggles.Length; i++) leftToggles[i].Owner.Active = i > 0 == isForProps;
        leftToggles[0].isOn = !isForProps;
    }

    void Fill(UIRows<UIMessageBoxLocalPracticeItem> rows, IReadOnlyList<(int Value, string Icon)> choices)
    {
        rows.Fill(choices, (row, choice) => row.Show(choice.Value, choice.Icon, PropStaticData.GetProp(choice.Value)?.quality ?? 0, choice.Value == selectValue, value =>
        {
            if (value == selectValue && UIFocus.Current?.Owner.IsBelow(row.Owner) == true) UIFocus.Select(takeButton); // who presses the ticked one has read what it does
            Choose(picked = value);
            foreach (var other in rows.Shown) other.IsSelected = other.Value == value;
        }));
    }
}
