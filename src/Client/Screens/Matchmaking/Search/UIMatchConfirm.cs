using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Match.Presentation;

namespace Knockabout.Client.Screens;

/// <summary>Rivals are found, and everybody has to say yes before the time is up.</summary>
public sealed class UIMatchConfirm : UIView
{
    /// <summary>Robots say yes one after the other.</summary>
    const float BetweenRobots = 0.2f;

    /// <summary>Seconds after which a player among robots counts as ready: nobody else waits for a second yes, and it sends nobody home.</summary>
    const float Patience = 2;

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
    readonly Queue<string> robots = [];
    double nextRobot;
    float _startTime;
    int _lastCountDown;

    static string Me => UIPlayerData.BaseData.UID;

    /// <summary>The match goes on without the player, unless they press.</summary>
    bool IsAwaited => !LocalMatch.IsOn && !_readyList.Contains(Me);

    bool IsComplete => _readyList.Count == _playerDictionary.Count;

    public override void BeforeOpen()
    {
        Clear();
        var players = UIFightPrepareData.PreMatch?.Players.Values.ToList() ?? [];
        players.ForEach(Add); // before anybody counts as ready, or the first ones would seem to be all
        foreach (var player in players)
            if (player.Ok) Confirm(player.Account);
            else if (player.Account != Me) robots.Enqueue(player.Account);
        _totalNumber.Text = $"{_playerDictionary.Count}";
        _readyNumber.Text = $"{_readyList.Count}";
        UISounds.Play(SoundEvents.UISoundTypeEx.Play_UI_MatchConfirm);
    }

    protected override void OnEnable() => UIEvents.OnPlayerMatchConfirmed += OnPlayerConfirmed;

    protected override void OnDisable() => UIEvents.OnPlayerMatchConfirmed -= OnPlayerConfirmed;

    protected override void OnUpdate()
    {
        if (LocalMatch.IsOn) PlayRobots();
        float given = LocalMatch.IsOn ? Patience : UIFightPrepareData.PreMatch?.RemainSeconds ?? 0, left = Math.Max(0, _startTime + given - (float)Clock.RealTime);
        int shown = (int)MathF.Ceiling(left); // nobody believes in a button with 0 seconds left
        if (shown != _lastCountDown)
        {
            _lastCountDown = shown;
            _countdown.Text = UITexts.Say(IsAwaited ? "Confirm_Press" : IsComplete ? "Confirm_All" : CountDownTextCode).Replace("{0}", $"<color=#FEA358FF>{_lastCountDown}</color>");
        }
    }

    void OnClickOKButton()
    {
        if (LocalMatch.IsOn) Confirm(Me);
        else FlowScreens.Ask(new ReadyForRoomRequest { GameId = UIFightPrepareData.GameID, Ok = true });
    }

    void PlayRobots()
    {
        if (IsComplete) LocalMatch.GoOn(LocalMatch.ChoosePuppets);
        else if (robots.Count > 0 && Clock.RealTime >= nextRobot)
        {
            Confirm(robots.Dequeue());
            nextRobot = Clock.RealTime + BetweenRobots;
        }
        else if (Clock.RealTime - _startTime >= Patience) Confirm(Me);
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
        if (IsComplete) _waiting.Active = false;
        _lastCountDown = -1; // it may have another text now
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
        robots.Clear();
        (_startTime, _lastCountDown) = ((float)Clock.RealTime, -1);
        _playObject.Owner.Active = false;
        ShowAnswer(false);
    }

    void ShowAnswer(bool isGiven) => (_okButton.Owner.Active, _waiting.Active) = (!isGiven, isGiven);
}
