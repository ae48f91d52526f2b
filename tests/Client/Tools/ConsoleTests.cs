/*
 * Tests the debug console through its own fields and through the static events and flags it works
 * with. The constructor builds one console from its template for each test, and the tests feed it
 * by AddMesage, by Log from another thread, by commands in reflectionText or by key events.
 * IsVisible and IsTrial are static, so a test sets the value it needs before it acts. What comes
 * out is read from Logs, PageText and the text that the collapsed view and the prop list share.
 */
using Knockabout.Client.Tests.Views;
using Knockabout.Client.Tools;
using Knockabout.Engine;
using Knockabout.Engine.Input;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Match.Events;

namespace Knockabout.Client.Tests.Tools;

public sealed class ConsoleTests : ScreenTest
{
    readonly EasyDebugConsole console;

    public ConsoleTests() => console = UITemplates.Create("EasyDebugConsole")!.Get<EasyDebugConsole>()!;

    /// <summary>What is seen stays under the reader's eyes; who reads the newest page follows.</summary>
    [Fact]
    public void New_errors_turn_the_page_only_for_who_reads_the_last_one()
    {
        // The 26 errors fill one page and begin a second, while the warning that follows adds
        // nothing to Logs. With 25 more there are 51, which make three pages.
        for (int i = 0; i < 26; i++) console.AddMesage($"Broken {i}", $"place {i}", LogLevel.Error);
        console.AddMesage("Only a word", "", LogLevel.Warning);
        Assert.Equal(26, console.Logs.Count);
        Assert.Equal(" Page 2/2", console.PageText);

        console.PrevPage();
        // The reader has gone back to page 1, so new entries may raise the number of pages but not
        // move the page.
        for (int i = 0; i < 25; i++) console.AddMesage("Broken again", "place", LogLevel.Exception);
        Assert.Equal(" Page 1/3", console.PageText);

        console.ClearAllLogs();
        Assert.Equal(" Page 1/1", console.PageText);
    }

    [Fact]
    public async Task What_fails_on_another_thread_is_listed_once_where_each_counts_once()
    {
        EasyDebugConsole.IsVisible = true;
        // Each task is awaited, so the errors come one after another, though not from the test's
        // thread. The list is read only after a tick.
        for (int i = 0; i < 5; i++) await Task.Run(() => Log.Error("The pan has no handle"), TestContext.Current.CancellationToken);
        Loop.Tick();
        Assert.Equal(5, console.Logs.Count);
        // Five equal errors stay five entries in Logs but become one line when collapsed.
        // Assert.Single would fail on no such line as well as on two.
        console.EnableCollpasedText();
        Assert.Single(console.ConsoleDebugCollapseText!.Text.Split('\n'), line => line.Contains("The pan"));
    }

    [Fact]
    public void Whichever_view_is_on_shows_what_there_is()
    {
        EasyDebugConsole.IsVisible = true;
        for (int i = 0; i < 50; i++) console.AddMesage("The lid is stuck", "kitchen", LogLevel.Error);
        Assert.Equal(0, console.scroll.NormalizedPosition.Y); // the newest stands below

        console.EnableCollpasedText();
        // All 50 entries are equal, so collapsed they need one page only.
        Assert.Equal(" Page 1/1", console.PageText);
        Assert.Contains("The lid", console.ConsoleDebugCollapseText!.Text);
        console.ShowPropList();
        Assert.Contains("10100", console.ConsoleDebugCollapseText.Text);
    }

    [Theory]
    [InlineData("genprop:10100", 10100, 0)]
    [InlineData("30100", 30100, 0)]
    [InlineData("CastSkill:11601", 0, 11601)]
    [InlineData("CastSkill:abc", 0, 0)]
    [InlineData("CastSkill", 0, 0)]
    [InlineData("GenProp:10101", 0, 0)] // there is no such prop
    public void Commands_order_what_exists(string command, int prop, int skill)
    {
        (int Prop, int Skill) ordered = default;
        GameEvents.onRequestServerGenerateProp = id => ordered.Prop = id;
        GameEvents.onRequestServerCastSkill = id => ordered.Skill = id;
        EasyDebugConsole.IsTrial = true;
        console.reflectionText.Text = command;
        console.InvokeMethod();

        // Outside practice the command must order nothing. In the first row a leak would turn the
        // expected 10100 into 30100.
        EasyDebugConsole.IsTrial = false;
        console.reflectionText.Text = "30100";
        console.InvokeMethod();
        Assert.Equal("Only in practice", console.PageText);
        // The handlers are static and would otherwise go on writing for later tests.
        GameEvents.onRequestServerGenerateProp = GameEvents.onRequestServerCastSkill = null;
        Assert.Equal((prop, skill), ordered);
    }

    [Fact]
    public void The_key_opens_and_closes_it_and_is_no_letter()
    {
        // The first press must open the console and the second close it. A keyboard sends a letter
        // along with the key, and that letter must not land in the command field.
        foreach (bool opens in (bool[])[true, false])
        {
            Devices.Post(new KeyEvent(Key.Backslash, true));
            Devices.Post(new TextEvent("\\"));
            Devices.Post(new KeyEvent(Key.Backslash, false));
            Loop.Run(0.1);
            Assert.Equal(opens, EasyDebugConsole.IsVisible);
        }
        EasyDebugConsole.IsVisible = true;
        Loop.Tick();
        Assert.Equal("", console.reflectionText.Text);
    }
}
