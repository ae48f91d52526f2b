using System.Numerics;
using Knockabout.Engine;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Views;

/// <summary>A browser of all screens: filled with samples, in both languages and three shapes of window. Its second page opens dialogs for real.</summary>
public sealed partial class DialogScene : Component
{
    /// <summary>What <see cref="UIScreen.Size"/> is in windows of 16:9, 4:3 and 21:9.</summary>
    static readonly Vector2[] shapes = [new(1920, 1080), new(1920, 1440), new(2520, 1080)];

    /// <summary>They belong to the toolkit, not to the game.</summary>
    static readonly string[] hidden = ["Choices"];

    static string lastChosen = "";

    public RectTransform frame = null!;
    public RectTransform preview = null!;
    public DynamicScrollView names = null!;
    public UIDropDown shapeBox = null!;
    public UIDropDown languageBox = null!;
    public RectTransform tipButton = null!;

    readonly List<string> all = [.. UITemplates.Names.Except(hidden).Order(StringComparer.Ordinal)];

    SceneObject? shown;

    public List<string> Names { get; private set; } = [];

    public string Chosen { get; private set; } = "";

    public void Choose(string name)
    {
        Chosen = lastChosen = name;
        shown?.Destroy();
        UITemplates.ShowsSamples = true;
        shown = UITemplates.Create(name, preview.Owner);
        UITemplates.ShowsSamples = false;
        foreach (var list in preview.Owner.GetAllInChildren<DynamicScrollView>(includeInactive: true)) list.Enabled = false; // it would lay its own rows over the samples
        Log.Info($"Shows {name}");
    }

    protected override void OnCreate()
    {
        Names = all;
        names.totalItemCount = Names.Count;
        shapeBox.Options = [UITexts.Say("Dialogs_Usual"), UITexts.Say("Dialogs_Narrow"), UITexts.Say("Dialogs_Wide")];
        languageBox.Options = ["English", "简体中文"];
        languageBox.SetSilently(UITexts.IsChinese ? 1 : 0);
        OnShape(0);
        if (lastChosen != "") Choose(lastChosen);
    }

    void OnSearch(string part)
    {
        Names = all.FindAll(name => name.Contains(part, StringComparison.OrdinalIgnoreCase));
        names.totalItemCount = Names.Count;
        names.Refresh();
    }

    /// <summary>The preview has the size of such a window and is drawn smaller.</summary>
    void OnShape(int choice)
    {
        preview.Size = shapes[choice];
        float scale = Math.Min(frame.Size.X / preview.Size.X, frame.Size.Y / preview.Size.Y);
        preview.Owner.LocalScale = new(scale, scale, 1);
    }

    void OnLanguage(int choice)
    {
        UITexts.IsChinese = choice == 1;
        SceneTree.Load(SceneTree.ActiveScene);
    }
}
