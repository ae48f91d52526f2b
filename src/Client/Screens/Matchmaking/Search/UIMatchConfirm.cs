using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Match.Presentation;

namespace Knockabout.Client.Screens;

/// <summary>Rivals are found, and everybody has to say yes before the time is up.</summary>
public sealed class UIMatchConfirm : UIView
{
    /// <summary>Robots say yes when so many seconds are left.</summary>
    const int EarliestRobot = 8, LatestRobot = 5;

    /// <summary>Once the player has, they follow one after the other.</summary>
    const float BetweenRobots = 0.2f;

    public string CountDownTextCode = "";
    public UIButton _okButton = null!;
    public SceneObject _playerRoot = null!;
    public UIMatchConfirmPlayerIcon _playObject = null!;
    public SceneObject _waiting = null!;
    public UIText _countdown = null!;
    public UIText _readyNumber = null!;
    public UIText _totalNumber = null!;

    readonly Dictionary<string, UIMatchConfirmPlayerIcon> _playerDictionary = [];
    readonly HashSet<string> _readyList = [];
    readonly List<(int Time, string UID)> _confirmTime = [];
    double nextRobot;
    float _startTime;
    int _lastCountDown;

    static string Me => UIPlayerData.BaseData.UID;

    public override void BeforeOpen()
    {
        Clear();
        foreach (var player in UIFightPrepareData.PreMatch?.Players.Values ?? Enumerable.Empty<PreMatchView>())
        {
            Add(player);
            if (player.Ok) Confirm(player.Account);
            else if (player.Account != Me) _confirmTime.Add((Luck.Source.Next(LatestRobot, EarliestRobot + 1), player.Account));
        }
        _confirmTime.Sort((a, b) => b.Time - a.Time);
        _totalNumber.Text = $"{_playerDictionary.Count}";
        _readyNumber.Text = $"{_readyList.Count}";
        UISounds.Play(SoundEvents.UISoundTypeEx.Play_UI_MatchConfirm);
    }

    protected override void OnEnable() => UIEvents.OnPlayerMatchConfirmed += OnPlayerConfirmed;

    protected override void OnDisable() => UIEvents.OnPlayerMatchConfirmed -= OnPlayerConfirmed;

    protected override void OnUpdate()
    {
        float left = Math.Max(0, _startTime + (UIFightPrepareData.PreMatch?.RemainSeconds ?? 0) - (float)Clock.RealTime);
        if ((int)left != _lastCountDown)
        {
            _lastCountDown = (int)left;
            _countdown.Text = UITexts.Say(CountDownTextCode).Replace("{0}", $"<color=#FEA358FF>{_lastCountDown}</color>");
        }
        if (LocalMatch.IsOn) PlayRobots(left);
    }

    void OnClickOKButton()
    {
        if (LocalMatch.IsOn) OnPlayerConfirmed(Me, true);
        else FlowScreens.Ask(new ReadyForRoomRequest { GameId = UIFightPrepareData.GameID, Ok = true });
    }

    void PlayRobots(float left)
    {
        if (_readyList.Count >= _playerDictionary.Count) LocalMatch.ChoosePuppets();
        else if (left <= 0) LocalMatch.Cancel("Match_014");
        else if (_confirmTime.Count > 0 && (_confirmTime[0].Time >= left || _readyList.Contains(Me) && Clock.RealTime >= nextRobot))
        {
            Confirm(_confirmTime[0].UID);
            _confirmTime.RemoveAt(0);
            nextRobot = Clock.RealTime + BetweenRobots;
        }
    }

    void OnPlayerConfirmed(string account, bool ok)
    {
        if (ok) Confirm(account);
    }

    /// <summary>Each counts once, and only who takes part.</summary>
    void Confirm(string account)
    {
        if (!_playerDictionary.TryGetValue(account, out var icon) || !_readyList.Add(account)) return;
        icon.Show(true);
        _readyNumber.Text = $"{_readyList.Count}";
        if (account == Me) ShowAnswer(true);
    }

    void Add(PreMatchView player)
    {
        var icon = Templates.Clone(_playObject.Owner, _playerRoot).Get<UIMatchConfirmPlayerIcon>()!;
        icon.Owner.Active = true;
        icon.SetInformation(player);
        _playerDictionary[player.Account] = icon;
    }

    void Clear()
    {
        foreach (var icon in _playerDictionary.Values) icon.Owner.Destroy();
        _playerDictionary.Clear();
        _readyList.Clear();
        _confirmTime.Clear();
        (_startTime, _lastCountDown) = ((float)Clock.RealTime, -1);
        _playObject.Owner.Active = false;
        ShowAnswer(false);
    }

    void ShowAnswer(bool isGiven) => (_okButton.Owner.Active, _waiting.Active) = (!isGiven, isGiven);
}
