using System.Numerics;
using Knockabout.Client.Views;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Tests.Views;

/// <summary>Whatever a pointer can press, arrows lead to.</summary>
public sealed class ReachTests : ScreenTest
{
    static readonly Vector2[] ways = [Vector2.UnitX, -Vector2.UnitX, Vector2.UnitY, -Vector2.UnitY];

    /// <summary>Filled with samples, as lists are in the game. Only what has to be downloaded can't be put off.</summary>
    [Fact]
    public void Keys_reach_everything_on_every_screen_and_lead_out_of_it()
    {
        var faults = new List<string>();
        UITemplates.ShowsSamples = true;
        foreach (var name in UITemplates.Names.Order())
        {
            var screen = UITemplates.Create(name)!;
            if (screen.Get<UIView>() is not null)
            {
                UILayout.Freshen(screen.Get<RectTransform>()!);
                faults.AddRange(OutOfReach().Select(control => $"{name}: {control.Owner.Parent?.Name}/{control.Owner.Name}"));
                if (screen.Get<UIMessageBox>() is not (null or UIMessageBoxDownload) && UIReach.All(control => control.TakesFocus).Count > 0 && UIReach.All(control => control.IsWayOut).Count == 0) faults.Add($"{name} has no way out");
            }
            screen.Destroy();
            screen.Active = false;
        }
        UITemplates.ShowsSamples = false;
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    /// <summary>Each of them used to lead past its neighbour, to the way out or across half of a list.</summary>
    [Theory]
    [InlineData("UIChat", "sendBtn", 0, 1, "teamToggle teamChannel")]
    [InlineData("UIRanking", "myItem", -1, 0, "leftToggles4")]
    [InlineData("UIPlayerInfo", "headIconBtn", 0, -1, "changeNameBtnGo")]
    [InlineData("UIShop", "m_pageToggle", -1, 0, "leftToggles6")]
    [InlineData("UIBattlePass", "buyMedalButton", -1, 0, null)]
    [InlineData("UIMatchTeam", "_startMatchButton", 1, 0, "_inviteButton")]
    [InlineData("UIMatchTeam", "_players0", -1, 0, "_players1")]
    [InlineData("UIAchieve", "leftToggles1", 1, 0, "getButton")]
    [InlineData("UIAchieve", "leftToggles2", 1, 0, "getButton")]
    [InlineData("UIMail", "toggle", 1, 0, "getButton")]
    [InlineData("UIMail", "toggles2", 1, 0, "getButton")]
    [InlineData("UINotice", "toggle", 1, 0, "_unfinish")]
    public void Arrows_lead_to_what_lies_there(string name, string from, int x, int y, string? to)
    {
        UITemplates.ShowsSamples = true;
        var screen = UITemplates.Create(name)!;
        UITemplates.ShowsSamples = false;
        UILayout.Freshen(screen.Get<RectTransform>()!);
        Assert.Same(First(to), UIReach.Next(First(from)!, new(x, y)));
        screen.Destroy();
    }

    /// <summary>The last tab led to the second gift, beside which it lies.</summary>
    [Fact]
    public void Every_tab_opens_a_list_at_its_top()
    {
        UITemplates.ShowsSamples = true;
        var screen = UITemplates.Create("UIAchieve")!;
        UITemplates.ShowsSamples = false;
        UILayout.Freshen(screen.Get<RectTransform>()!);
        for (int i = 1; i <= 4; i++) Assert.Same(First("getButton"), UIReach.OnPageOf(First($"leftToggles{i}")!));
        screen.Destroy();
    }

    /// <summary>Who had collected everything came to the gifts of the level only round by the purse.</summary>
    [Fact]
    public void A_tab_leads_to_the_signs_of_its_page_when_there_is_nothing_else()
    {
        var screen = UITemplates.Create("UIAchieve")!;
        First("getButton")!.Owner.Active = false;
        UILayout.Freshen(screen.Get<RectTransform>()!);
        Assert.Equal("gifts0", UIReach.Next(First("leftToggles1")!, Vector2.UnitX)?.Owner.Name);
        screen.Destroy();
    }

    static UIControl? First(string? name) => UIReach.All(control => control.Owner.Name == name).FirstOrDefault();

    /// <summary>What does something for a pointer, and can't be reached by arrows from where the focus begins.</summary>
    internal static IEnumerable<UIControl> OutOfReach()
    {
        var all = UIReach.All(control => control.TakesFocus);
        var found = all.FindAll(control => control.IsFirst).Take(1).Concat(all.Take(1)).Take(1).ToList();
        for (int i = 0; i < found.Count; i++)
            foreach (var way in ways)
                if (!(found[i] is UISlider && way.X != 0) && UIReach.Next(found[i], way, all) is { } next && !found.Contains(next)) found.Add(next);
        return UIReach.All(control => DoesSomething(control) && (!control.IsWayOut || control.Owner.GetInParents<UIScroll>() is not null)).Except(found);
    }

    static bool DoesSomething(UIControl control) => control switch
    {
        { IsForPlay: true } or UISlider { IsGauge: true } => false,
        UIButton button => button.IsHeard || button is ButtonToggle or ButtonToolTip || button.Get<EventTriggerListener>() is not null,
        _ => true,
    };
}
