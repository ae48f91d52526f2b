using System.Numerics;
using Knockabout.Client.Screens;
using Knockabout.Client.Views;
using Knockabout.Data.Helpers;
using Knockabout.Data.Tables;
using Knockabout.Data.Texts;
using Knockabout.Engine.Input;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Tests.Views;

public sealed class OverlapTests : ScreenTest
{
    /// <summary>The program spreads its prizes over a bar.</summary>
    const string PlacedLater = "UIEntertainment";

    /// <summary>Pixels by which the areas of two texts may overlap, as letters don't fill theirs.</summary>
    const float Aside = 4, Above = 8;

    /// <summary>One more column, or a longer word, ends on what stood beside it.</summary>
    [Theory]
    [InlineData(SystemLanguage.English)]
    [InlineData(SystemLanguage.ChineseSimplified)]
    [InlineData(SystemLanguage.English, 1024, 768)]
    [InlineData(SystemLanguage.English, 900, 1000)]
    [InlineData(SystemLanguage.English, 2560, 1080)]
    public void No_words_lie_over_others(SystemLanguage language, int width = 1920, int height = 1080)
    {
        Devices.ScreenSize = new(width, height);
        PlayerPrefsManager.SettingLanguage = (int)language;
        UIViewManager.ReadLanguage();
        UITemplates.ShowsSamples = true;
        var faults = new List<string>();
        foreach (var name in UITemplates.Names.Where(name => name != PlacedLater).Order())
        {
            var screen = UITemplates.Create(name)!;
            if (screen.Get<UIView>() is not null)
            {
                UILayout.Freshen(screen.Get<RectTransform>()!);
                var texts = screen.GetAllInChildren<UIGraphic>().Where(text => text.Tag == "text" && text.Words != "").Select(text => (text.Words, Area: AreaOf(text))).ToList();
                faults.AddRange(texts.SelectMany((text, i) => texts.Take(i).Where(other => AreMixed(text, other)).Select(other => $"{name}: \"{other.Words}\" and \"{text.Words}\"")));
            }
            screen.Destroy();
            screen.Active = false;
        }
        UITemplates.ShowsSamples = false;
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    /// <summary>In March it hid the end of "New season: Puddle Parade!"</summary>
    [Fact]
    public void No_red_dot_lies_over_the_name_of_an_event()
    {
        PlayerPrefsManager.SettingLanguage = (int)SystemLanguage.English;
        UIViewManager.ReadLanguage();
        var board = UITemplates.Create("UIActivity")!;
        var entry = board.GetInChildren<UIActivityItem>()!;
        entry.redDot.Active = true;
        foreach (var title in ActivityStaticData.ActivityList.Select(row => UITexts.Say(row.title)).Distinct())
        {
            entry.titleText.Text = title;
            UILayout.Freshen(board.Get<RectTransform>()!);
            Assert.False(AreMixed((title, AreaOf(entry.titleText.Get<UIGraphic>()!)), ("", UIBox.Of(entry.redDot.Get<RectTransform>()!))), title);
        }
    }

    /// <summary>What is chosen may cover its plain self.</summary>
    static bool AreMixed((string Words, UIBox Area) one, (string Words, UIBox Area) other) =>
        one.Words != other.Words && Vector2.Min(one.Area.High, other.Area.High) - Vector2.Max(one.Area.Low, other.Area.Low) is { X: > Aside, Y: > Above };

    /// <summary>Of its letters, which may have a whole line for themselves, as far as their list shows them.</summary>
    static UIBox AreaOf(UIGraphic text)
    {
        var (low, high) = UIBox.Of(text.Rect);
        float width = high.X - low.X, spare = MathF.Max(0, width - Labels.TextSize(text, new(width, float.MaxValue)).Width);
        float align = Labels.AlignOf(text);
        low.X += spare * align;
        high.X -= spare * (1 - align);
        if (text.Owner.GetInParents<UIScroll>() is not { } scroll) return new(low, high);
        var list = UIBox.Of(scroll.Get<RectTransform>()!);
        return new(Vector2.Max(low, list.Low), Vector2.Min(high, list.High));
    }
}
