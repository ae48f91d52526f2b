/*
 * Shows who plays and where while a match loads, adds up the progress reported from several sides,
 * and hands over to the fight's screens. BeforeOpen resets the bar and the clock and builds the
 * cards; while enabled, the view is the one that static progress calls reach, and it listens to
 * network and scene events. OnClientReady opens the fight at once, whereas after a reconnect both
 * that event and OnSelfReady must have come, in either order. If neither way is completed in time,
 * OnUpdate asks whether to wait or leave.
 */
using System.Numerics;
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Data.Texts;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Match.Events;
using Knockabout.Match.Setup;

namespace Knockabout.Client.Screens;

/// <summary>The curtain before a match: who plays, where, and how far everybody is. It opens when the player is in.</summary>
public sealed class UIFightLoading : UIView
{
    /// <summary>After so long somebody should ask the player.</summary>
    const double Patience = 40;

    static UIFightLoading? nowUIFightLoading;

    public UISlider _slider = null!;
    public SceneObject _teamRoot = null!;
    public SceneObject _redRoot = null!;
    public SceneObject _blueRoot = null!;
    public SceneObject _redPlayer = null!;
    public SceneObject _bluePlayer = null!;
    public UIText _sceneName = null!;
    public UIText _loadPercentText = null!;
    public UIText _loadTipsText = null!;
    public UIImage _sceneImage = null!;
    public SceneObject _pointRoot = null!;
    public SceneObject _playerRight = null!;
    public SceneObject _playerLeft = null!;
    public SceneObject[] _players = [];
    public UIText _pointSceneName = null!;
    public UIImage _pointSceneImage = null!;

    readonly List<UIFightLoadingPlayer> _loadingPlayerList = [];
    /// <summary>
    /// The sum of the pieces reported since BeforeOpen, capped at 1.
    /// </summary>
    float m_currentPercent;
    bool _isSelfReady, _isReconnect;
    /// <summary>
    /// Real time at which the present wait began; infinite while the question is unanswered.
    /// </summary>
    double patienceStart;
    UIMessageBox? question;

    /// <summary>Whoever has got a piece further says so here; without a curtain nobody listens.</summary>
    public static void StaticOnLoadingProcessAdd(float Addpercent)
    {
        if (nowUIFightLoading is not { } now || !now.Exists()) return;
        // Pieces may add up to more than the whole: 0.3 from the scene and 0.8 from the connection
        // make 1.1, which stays 1.
        now.m_currentPercent = Math.Min(1, now.m_currentPercent + Addpercent);
        now.OnLoadingProcess(now.m_currentPercent);
    }

    /// <summary>
    /// Only draws, without storing the share, so the next piece is added to m_currentPercent and
    /// not to this. The number is cut, not rounded: 0.999 reads 99%.
    /// </summary>
    public void OnLoadingProcess(float percent)
    {
        _slider.SetSilently(percent);
        _loadPercentText.Text = $"{(int)(percent * 100)}%";
    }

    public override void BeforeOpen()
    {
        m_currentPercent = 0;
        patienceStart = Clock.RealTime;
        OnLoadingProcess(0);
        ShowScene();
        _loadTipsText.Text = UITipsData.GetTips();
        bool isEachAlone = UIFightPrepareData.FightType.IsEachAlone();
        (_pointRoot.Active, _teamRoot.Active) = (isEachAlone, !isEachAlone);
        // Templates stay hidden; Add switches on each clone.
        foreach (var template in (SceneObject[])[_redPlayer, _bluePlayer, _playerRight, _playerLeft]) template.Active = false;
        foreach (var row in _loadingPlayerList) row.Owner.Destroy();
        _loadingPlayerList.Clear();
        if (isEachAlone) ShowEachAlone();
        else ShowTeams();
        PreloadManager.PreloadFight();
    }

    protected override void OnEnable()
    {
        nowUIFightLoading = this;
        Listen(true);
    }

    protected override void OnDisable()
    {
        // Another curtain may have registered itself meanwhile, and must go on getting progress.
        if (nowUIFightLoading == this) nowUIFightLoading = null;
        Listen(false);
    }

    protected override void OnUpdate()
    {
        if (Clock.RealTime - patienceStart < Patience) return;
        // The time elapsed is now minus infinity, below Patience, so no second question appears on
        // the next tick.
        patienceStart = double.PositiveInfinity;
        question = UIMessageBox.Show("Load_Lost", "Load_Wait", "Load_Leave", null, null, answer =>
        {
            // Either answer starts a new wait of the full Patience; only Cancel leaves.
            patienceStart = Clock.RealTime;
            if (answer == DialogResult.Cancel) FlowScreens.GoBack();
        });
    }

    void Listen(bool isOn)
    {
        HubExtensions.Hook(ref NetworkEventManager.OnGameServerConnected, OnGameServerConnected, isOn);
        HubExtensions.Hook(ref NetworkEventManager.OnSelfReady, OnSelfReady, isOn);
        HubExtensions.Hook(ref NetworkEventManager.OnClientReady, OnClientReady, isOn);
        HubExtensions.Hook(ref NetworkEventManager.OnGameServerReconnet, OnGameServerReconnect, isOn);
        // Taken off first in both cases, so enabling twice can't count each piece twice.
        SceneMgr.Loading -= StaticOnLoadingProcessAdd;
        if (isOn) SceneMgr.Loading += StaticOnLoadingProcessAdd;
    }

    void ShowScene()
    {
        if (SceneStaticData.GetSceneByID(UIFightPrepareData.SceneID) is not { } scene) return;
        _sceneName.Text = _pointSceneName.Text = UITexts.Say(scene.mapName);
        _sceneImage.Sprite = _pointSceneImage.Sprite = scene.mapImage;
    }

    /// <summary>The player in the middle, the others on both sides.</summary>
    void ShowEachAlone()
    {
        int place = 1, half = UIFightData.Players.Count / 2;
        foreach (var player in UIFightData.Players)
        {
            bool isMe = player.Account == UIPlayerData.BaseData.UID;
            // The player gets slot 0 wherever they are in the list, the others 1, 2 and so on in
            // its order. Whoever finds no slot left gets no card.
            int slot = isMe ? 0 : place++;
            if (slot < _players.Length) Add(isMe ? _playerRight : _playerLeft, _players[slot], player);
        }
    }

    void ShowTeams()
    {
        int own = 0, rivals = 0;
        foreach (var player in UIFightData.Players)
        {
            bool isFriend = player.Camp == UIFightPrepareData.TeamType;
            // Slots are found by name, counted from "1" on each side.
            var slot = (isFriend ? _blueRoot : _redRoot).Find($"{(isFriend ? ++own : ++rivals)}");
            if (slot is not null) Add(isFriend ? _bluePlayer : _redPlayer, slot, player);
        }
        CloseRanks(_blueRoot, own);
        CloseRanks(_redRoot, rivals);
    }

    /// <summary>Who is few stands in the middle, too.</summary>
    static void CloseRanks(SceneObject side, int count)
    {
        // Stops at the first missing number, so slots must be numbered without gaps. With two
        // players and four slots, 1 and 2 are on, 3 and 4 off.
        for (int place = 1; side.Find($"{place}") is { } slot; place++) slot.Active = place <= count;
    }

    void Add(SceneObject template, SceneObject slot, RoleBattleInitView player)
    {
        var row = Templates.Clone(template, slot);
        (row.Active, row.LocalPosition, row.LocalScale) = (true, Vector3.Zero, Vector3.One);
        var card = row.Get<UIFightLoadingPlayer>()!;
        card.SetInformation(player.Account, player.RoleName, player.PuppetId);
        _loadingPlayerList.Add(card);
    }

    void OnGameServerConnected(List<string> ready)
    {
        UIFightData.LoadState = UIFightData.FightLoadState.Connected;
        StaticOnLoadingProcessAdd(0.8f);
        UICommonData.IsInGame = true;
        foreach (var row in _loadingPlayerList)
            if (ready.Contains(row.UserID)) row.SetPlayerLoaded();
    }

    void OnSelfReady()
    {
        // A whole 1 fills the bar whatever was counted before.
        StaticOnLoadingProcessAdd(1);
        _isSelfReady = true;
        if (_isReconnect) Open();
    }

    void OnGameServerReconnect()
    {
        _isReconnect = true;
        if (_isSelfReady) Open();
    }

    void OnClientReady()
    {
        UICommonData.IsInGame = true;
        Open();
    }

    /// <summary>Onto the fight's own screens. Nobody has to wait any more.</summary>
    void Open()
    {
        // Its answer could still call GoBack once the fight is open.
        if (question.Exists()) question.CloseSelf();
        // A local game keeps its type.
        if (UICommonData.GameType != EGameType.LocalGame) UICommonData.GameType = EGameType.Fight;
        var views = UIViewManager.Instance;
        FightScreens.Open();
        if (_isReconnect) (views.GetUIView(UINames.UIFightKillEvent) as UIFightKillEvent)?.CatchUp(); // opened too late to have heard of it
        // The curtain goes by either name, so both are removed.
        views.DestroyUI(UINames.UIFightLoading);
        views.DestroyUI(UINames.UIFightLoading_PAD);
    }
}
