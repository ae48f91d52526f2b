/*
 * Runs the party-game screen: a list of game buttons, the details of the chosen game, and the
 * week's wins, score and purse. OnShow asks the lobby for fresh data but draws at once from the
 * stores, and while the view is enabled the hooked events draw it again. A button that is switched
 * on reports its game's id through OnEntertainmentTypeChanged, and OnChangeSelectButton turns that
 * id into _currentEntertainment, which the start and help handlers read. UpdateSubviews rebuilds
 * the buttons from two templates and then restores the choice by id.
 */
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Helpers;
using Knockabout.Data.Tables;
using Knockabout.Engine;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using static Knockabout.Match.Events.HubExtensions;

namespace Knockabout.Client.Screens;

/// <summary>The party games: which are open now, and the week's prizes.</summary>
public sealed partial class UIEntertainment : UIView
{
    public UIText _strength = null!;
    public ButtonToolTip _strengthToolTip = null!;
    public UIText _score = null!;
    public UIImage _coinImage = null!;
    public UIText _ticket = null!;
    public ButtonToolTip _ticketToolTip = null!;
    public UIText _winScore = null!;
    public UISlider _winSlider = null!;
    public UIText _restTime = null!;
    /// <summary>
    /// A fixed row of slots: those without a reward are hidden, and rewards beyond the last slot
    /// get no button.
    /// </summary>
    public UIEntertainmentWeeklyAwardButton[] _awardButtons = [];
    public SceneObject _leftButtonRoot = null!;
    /// <summary>
    /// This and the locked one below are templates: they stay hidden, and their clones make up the
    /// list.
    /// </summary>
    public UIEntertainmentItemButton _leftButtonItem = null!;
    public UIEntertainmentItemButton _leftLockButtonItem = null!;
    public UIButton _battleButton = null!;
    public UIText _buttonText = null!;
    public UIText _openTime = null!;
    public UIImage _bkImage = null!;

    /// <summary>
    /// The clones on show, open games before locked ones.
    /// </summary>
    readonly List<UIEntertainmentItemButton> _buttonList = [];
    /// <summary>
    /// Null until a game has been chosen, and again when the id or type looked for isn't in
    /// SubView.
    /// </summary>
    SubEntertainmentView? _currentEntertainment;

    static Entertainment? RowOf(SubEntertainmentView? game) => game is null ? null : EntertainmentStaticData.GetEntertainmentByID(game.Id);

    /// <summary>The screen from which the player has come.</summary>
    public static string WayBack { get; set; } = UINames.UIFightChoose;

    /// <summary>Whoever has played one, or left its team, finds it chosen: the next press is for the same once more.</summary>
    public static void ReturnFrom(WarType type)
    {
        // The switch comes first, because the view is looked up right after it.
        FlowScreens.Switch(UINames.UIMain, UINames.UIEntertainment);
        if (UIViewManager.Instance.GetUIView(UINames.UIEntertainment) is not UIEntertainment screen) return;
        // Without a game of this type the choice becomes null, and UpdateSubviews falls back to
        // the game of the hour or the first button.
        screen._currentEntertainment = UIEntertainmentData.SubView.Find(game => game.Type == type);
        screen.UpdateSubviews();
    }

    public override void OnShow()
    {
        FlowScreens.Ask(new EntertainmentViewRequest()); // a week may have begun
        ShowAll();
    }

    protected override void OnEnable() => Listen(true);

    protected override void OnDisable() => Listen(false);

    /// <summary>
    /// Both directions share one list of handlers, so whatever OnEnable adds OnDisable takes away;
    /// a handler left behind would go on drawing a disabled screen.
    /// </summary>
    void Listen(bool isOn)
    {
        Hook(ref UIEvents.OnEntertainmentChanged, ShowAll, isOn);
        Hook(ref UIEvents.OnEntertainmentTypeChanged, OnChangeSelectButton, isOn);
        Hook(ref UIEvents.OnItemCountChanged, OnItemCountChanged, isOn);
    }

    /// <summary>Left of the big button lies the game that is chosen, and not first the week's gifts.</summary>
    protected override void OnCreate() => _battleButton.Owner.Add<WayToChosen>(game => (game.way, game.chosen) = ((-1, 0), () => _buttonList.Find(button => button.isOn)));

    void ShowAll()
    {
        ShowWeek();
        UpdateSubviews();
    }

    void ShowWeek()
    {
        var rewards = UIEntertainmentData.WeeklyReward.OrderBy(reward => reward.Id).ToArray();
        // DefaultIfEmpty gives 0 for a week without rewards, where Max alone would throw.
        int wins = UIEntertainmentData.WinCount, most = rewards.Select(reward => reward.Num).DefaultIfEmpty().Max();
        for (int i = 0; i < _awardButtons.Length; i++)
        {
            _awardButtons[i].Owner.Active = i < rewards.Length;
            if (i < rewards.Length) _awardButtons[i].SetInformation(rewards[i], most);
        }
        _winScore.Text = $"{wins}/{most}";
        // The cast keeps the fraction: 3 wins of 10 give 0.3, where whole numbers would give 0.
        // With no rewards the bar stays at 0 instead of dividing by zero.
        _winSlider.SetSilently(most > 0 ? (float)wins / most : 0);
        _score.Text = $"{UIEntertainmentData.Score}";
        ShowPurse();
        // DayOfWeek counts Sunday as 0, so TimeLeft treats it apart; Monday gives 7 - 1 = 6 days
        // and Saturday 1.
        _restTime.Text = TimeLeft(UICommonData.GetCurrentDateTime);
    }

    /// <summary>Each game takes some strength, and whoever has none can't join.</summary>
    void ShowPurse()
    {
        _strength.Text = $"{UIPlayerData.BagData.Strength}";
        _strengthToolTip.Init(Gift.Of("item", ItemStaticData.StrengthID) with { Owned = "" }, "item");
        var ticket = Gift.Of("item", ItemStaticData.ExchangeCoinID);
        (_coinImage.Sprite, _ticket.Text) = (ticket.Icon, ticket.Owned);
        _ticketToolTip.Init(ticket with { Owned = "" }, "item");
    }

    /// <summary>
    /// The item's id is ignored: both amounts are simply read again.
    /// </summary>
    void OnItemCountChanged(int item) => ShowPurse();

    /// <summary>The week ends with Sunday, and its last hours are told as those of a season.</summary>
    public static string TimeLeft(DateTime now) => now.DayOfWeek == DayOfWeek.Sunday
        ? BattlePassManager.GetLeftTime(now.Date.AddDays(1) - now)
        : UIUtilities.Say("Entertainment_ResetTime02", 7 - (int)now.DayOfWeek);

    /// <summary>The game that was chosen before stays chosen; at first it is the one whose name led here.</summary>
    void UpdateSubviews()
    {
        // Only the id is kept, since the buttons are about to be replaced; 0 stands for no choice
        // at all.
        int chosen = (_currentEntertainment ?? UIEntertainmentData.GameOfTheHour)?.Id ?? 0;
        foreach (var button in _buttonList) button.Owner.Destroy();
        _buttonList.Clear();
        _leftButtonItem.Owner.Active = _leftLockButtonItem.Owner.Active = false;
        // Open games go first, so the fallback to the first button finds an open one if there is
        // any.
        foreach (var game in UIEntertainmentData.OpenedView) Add(_leftButtonItem, game, isOpen: true);
        foreach (var game in UIEntertainmentData.LockedView) Add(_leftLockButtonItem, game, isOpen: false);
        if ((_buttonList.Find(button => button.Data.Id == chosen) ?? _buttonList.FirstOrDefault()) is not { } first) return;
        first.isOn = true;
        // Called directly, so the details are filled without relying on the toggle to report; a
        // second run with the same id shows the same.
        OnChangeSelectButton(first.Data.Id);
    }

    void Add(UIEntertainmentItemButton template, SubEntertainmentView game, bool isOpen)
    {
        var button = Templates.Clone(template.Owner, _leftButtonRoot).Get<UIEntertainmentItemButton>()!;
        // The template was hidden before it was cloned, so the clone has to be switched on.
        button.Owner.Active = true;
        button.SetInformation(game, isOpen);
        _buttonList.Add(button);
    }

    void OnChangeSelectButton(int id)
    {
        _currentEntertainment = UIEntertainmentData.SubView.Find(game => game.Id == id);
        if (_currentEntertainment is not { } game || RowOf(game) is not { } row)
        {
            Log.Error($"Can't find entertainment data, id is {id}");
            return;
        }
        _buttonText.Text = UITexts.Say(game.IsTeam ? "Entertainment_Team" : "Entertainment_Match");
        // Set before the opening text, which reads it: an open solo game shows Party_Together, the
        // others their times.
        _battleButton.Interactable = UIEntertainmentData.OpenedView.Contains(game);
        // Where everybody stands alone there is no team in which friends could wait for each other.
        _openTime.Text = game.IsTeam || !_battleButton.Interactable ? OpeningTimes(game) : UITexts.Say("Party_Together");
        _bkImage.Sprite = row.background;
    }

    public static string OpeningTimes(SubEntertainmentView game)
    {
        // Begin and end times are comma lists paired by position: "12:00:00,18:00:00" with
        // "14:00:00,20:00:00" gives "12:00-14:00 18:00-20:00". A begin without its end is dropped.
        var times = string.Join(' ', game.BeginTimes.Split(',').Zip(game.EndTimes.Split(','), (begin, end) => $"{Short(begin)}-{Short(end)}"));
        int[] days = [.. Util.ToNumbers(game.ValidWeekDays)];
        if (days.Length == 7) return UIUtilities.Say("Entertainment_OpenDay_All", times);
        return UIUtilities.Say("Entertainment_OpenDay", string.Join(UITexts.Say("UI_Comma"), days.Select(day => UITexts.Say($"Entertainment_OpenDay_{day}"))), times);

        // Cuts from the last colon on, so "18:30:00" becomes "18:30"; times are expected to carry
        // seconds.
        static string Short(string time) => time.LastIndexOf(':') is > 0 and var end ? time[..end] : time;
    }
}
