/*
 * Collects the game's log and shows it in pages on a panel that developers open and close.
 * Log.Entered may fire on any thread, so entries wait in a static queue until OnUpdate drains it
 * through AddMesage, which filters, and Append, which stores and redraws. Two lists feed the
 * pages: logs, and nonRepeatingLogs, which is filled when the view is collapsed; switchLog says
 * which one Shown returns. The page count must be renewed by CountPages before TurnTo clamps to
 * it, and Display builds text only while the panel is visible.
 */
using System.Collections.Concurrent;
using System.Globalization;
using System.Text;
using Knockabout.Engine;
using Knockabout.Engine.Input;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Tools;

/// <summary>The log in the running game, page by page, and commands for developers. Backslash opens it, or five fingers.</summary>
public sealed partial class EasyDebugConsole : Component
{
    const int MostLogs = 1000, Fingers = 5;
    const float SecondsToHold = 1;

    static readonly int[] counts = [10, 25, 50, 100];

    /// <summary>
    /// Page() looks the level up by index, so a level without an entry here would throw there.
    /// </summary>
    static readonly Dictionary<LogLevel, string> logTypeColors = new()
    {
        [LogLevel.Error] = "<color=#ff0000ff>", [LogLevel.Assert] = "<color=#cccccc>", [LogLevel.Warning] = "<color=#ffff00ff>",
        [LogLevel.Log] = "<color=#ffffffff>", [LogLevel.Exception] = "<color=#ff0000ff>",
    };

    /// <summary>Any thread may have something to say.</summary>
    static readonly ConcurrentQueue<LogEntry> arrived = new();

    static EasyDebugConsole? living;

    public SceneObject PanelObject = null!;
    public UIText ConsoleText = null!;
    public UIText? ConsoleDebugCollapseText;
    public UIText CollapseText = null!;
    public UIScroll scroll = null!;
    public UIInput jumpToTargetPageInputField = null!;
    public UIDropDown countChoice = null!;

    public int countPerPage = 25;
    public bool onlyShowErrorAndException = true;
    public bool printStackTrace = true;

    readonly List<LogEntry> logs = [], nonRepeatingLogs = [];

    int currentPage = 1, pageCount = 1;
    float touchtimeCount = 5;
    bool visible = true, switchLog;

    public static EasyDebugConsole? Instance => living.Exists() ? living : null;

    public static bool IsVisible
    {
        get => Instance is { visible: true };
        set
        {
            if (value) Instance?.Initialisation();
            else Instance?.Invisible();
        }
    }

    public IReadOnlyList<LogEntry> Logs => logs;

    public string PageText => CollapseText.Text;

    List<LogEntry> Shown => switchLog ? nonRepeatingLogs : logs;

    bool IsOnLastPage => currentPage == pageCount;

    bool SeesEnd => scroll.Offset.Y + scroll.ViewportSize.Y >= scroll.ContentSize.Y - 1;

    /// <summary>Also before there is a console: what was wrong with the players' files is told while the lobby opens.</summary>
    public static void Listen()
    {
        // Removing first leaves one subscription however often this is called; adding twice would
        // queue each entry twice.
        Log.Entered -= arrived.Enqueue;
        Log.Entered += arrived.Enqueue;
    }

    public void AddMesage(string message, string stackTrace, LogLevel type)
    {
        if (!onlyShowErrorAndException || type is LogLevel.Error or LogLevel.Exception) Append(new(message, stackTrace, type));
    }

    public void PrevPage() => TurnTo(currentPage - 1);

    public void NextPage() => TurnTo(currentPage + 1);

    public void JumpToTargetPage()
    {
        if (int.TryParse(jumpToTargetPageInputField.Text, out int page)) TurnTo(page);
    }

    public void SetCountPerPage(int count)
    {
        countPerPage = count;
        CountPages();
        TurnTo(pageCount);
    }

    public void ClearAllLogs()
    {
        logs.Clear();
        nonRepeatingLogs.Clear();
        CountPages();
        TurnTo(1);
    }

    /// <summary>Switches between everything and each error once.</summary>
    public void EnableCollpasedText()
    {
        // Read before the switch, because CountPages changes pageCount for the other list. Whoever
        // was on the last page lands on the last page again; otherwise the old number is clamped.
        bool follows = IsOnLastPage;
        switchLog = !switchLog;
        ConsoleText.Owner.Active = !switchLog;
        ConsoleDebugCollapseText?.Owner.Active = switchLog;
        if (switchLog)
        {
            nonRepeatingLogs.Clear();
            // Keeps the first error for each stack trace, so different messages with one trace
            // become one entry. The list is a snapshot: Append doesn't add to it, and switching
            // again rebuilds it.
            nonRepeatingLogs.AddRange(logs.Where(log => log.Level is LogLevel.Error or LogLevel.Exception).DistinctBy(log => log.StackTrace));
        }
        CountPages();
        TurnTo(follows ? pageCount : currentPage);
    }

    public void CloseWindow() => IsVisible = false;

    /// <summary>Wipes the text; the entries stay, and come back with the next one.</summary>
    public void ClearMessages() => ConsoleText.Text = "";

    protected override void OnCreate()
    {
        if (Instance is null)
        {
            living = this;
            Owner.KeepAcrossScenes();
            Owner.GetOrAdd<SpawnPropDebugger>();
            Owner.GetOrAdd<CastSkillDebugger>();
            countChoice.Options = [.. counts.Select(count => count.ToString(CultureInfo.InvariantCulture))];
            countChoice.SetSilently(Array.IndexOf(counts, countPerPage));
        }
        else Owner.Destroy();
        // Reached by a second console too, after it has destroyed its owner: the surviving one
        // then goes back to page 1 and closes.
        Instance!.currentPage = 1;
        IsVisible = false;
    }

    protected override void OnEnable() => Listen();

    protected override void OnDisable()
    {
        Log.Entered -= arrived.Enqueue;
        arrived.Clear();
    }

    protected override void OnUpdate()
    {
        while (arrived.TryDequeue(out var entry)) AddMesage(entry.Message, entry.StackTrace, entry.Level);
        if (Devices.WasPressed(Key.Backslash) && !IsWritingElsewhere()) IsVisible = !visible;
        CountFingers();
        if (visible) ServeCommandField();
    }

    /// <summary>There it is a letter like any other.</summary>
    bool IsWritingElsewhere() => UIFocus.Current is UIInput { IsEditing: true } field && field != reflectionText && field != jumpToTargetPageInputField;

    void CountFingers()
    {
        // A frame with fewer than five pointers starts the count anew. After a switch it starts at
        // 0 as well, so fingers that stay down switch again after another second.
        touchtimeCount = Devices.PointersDown.Count >= Fingers ? touchtimeCount + Clock.FrameTime : 0;
        if (touchtimeCount <= SecondsToHold) return;
        touchtimeCount = 0;
        IsVisible = !visible;
    }

    void Initialisation()
    {
        // Must be set before TurnTo, since Display writes no text while visible is false.
        visible = PanelObject.Active = true;
        TurnTo(currentPage);
        reflectionText.Activate();
    }

    void Invisible() => visible = PanelObject.Active = false;

    void OnCountChosen(int place) => SetCountPerPage(counts[place]);

    void Append(LogEntry entry)
    {
        logs.Add(entry);
        if (logs.Count > MostLogs) logs.RemoveAt(0);
        if (switchLog) return;
        // Both are taken before CountPages. With 25 to a page, the 26th entry raises pageCount
        // from 1 to 2, and a reader on page 1 would no longer count as following. Someone who has
        // scrolled up keeps the scroll position as long as the page stays the last; a new page
        // turns for them too.
        bool follows = IsOnLastPage, isReading = visible && !SeesEnd;
        CountPages();
        if (!follows) ShowPageText();
        else if (isReading && IsOnLastPage) Display();
        else TurnTo(pageCount);
    }

    void CountPages()
    {
        countPerPage = Math.Max(countPerPage, 1);
        // Rounds up: at 25 a page, 50 entries give 74 / 25 = 2 and 51 give 75 / 25 = 3. No entries
        // give 0, raised to 1, because Math.Clamp in TurnTo throws when its upper bound lies below
        // 1.
        pageCount = Math.Max((Shown.Count + countPerPage - 1) / countPerPage, 1);
    }

    /// <summary>The newest stand at the end of the last page, and are read first.</summary>
    void TurnTo(int page)
    {
        currentPage = Math.Clamp(page, 1, pageCount);
        Display();
        if (visible) scroll.NormalizedPosition = new(0, IsOnLastPage ? 0 : 1);
    }

    void ShowPageText() => CollapseText.Text = UITexts.Say($"Tool_Page|{currentPage}|{pageCount}");

    void Display()
    {
        ShowPageText();
        if (!visible) return;
        (switchLog ? ConsoleDebugCollapseText : ConsoleText)?.Text = Page();
    }

    string Page()
    {
        var page = new StringBuilder();
        foreach (var (message, stackTrace, level) in Shown.Skip((currentPage - 1) * countPerPage).Take(countPerPage))
        {
            var colour = logTypeColors[level];
            page.Append(colour).Append(Plain(message)).Append(" </color>\n");
            if (printStackTrace && stackTrace != "" && (switchLog || level is LogLevel.Error or LogLevel.Exception))
                page.Append(colour).Append(' ').Append(Plain(stackTrace)).Append(" </color>\n");
        }
        return page.ToString();
    }

    /// <summary>What stands in angle brackets would count as a tag.</summary>
    static string Plain(string text) => text.Replace('<', '‹').Replace('>', '›');
}
