/*
 * Shows the network delay as coloured bars and as a number. OnEnable hooks the change of
 * connection and refreshes at once; OnUpdate then calls Refresh about every two seconds, which
 * rewrites the number or the bars when they have changed. SetNetworkState chooses which of the two
 * sets is seen.
 */
using Knockabout.Client.Link;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>How long messages take at the moment, as three bars; a click tells it in milliseconds.</summary>
public sealed class UINetworkState : Component
{
    const double _waitTime = 2;
    const int Fair = 100, Poor = 200;

    static readonly string[] tones = ["coral", "sun", "mint"];

    public SceneObject _wifiObject = null!;
    public SceneObject _netObject = null!;
    public UIImage[] _wifiImages = [];
    public UIImage[] _netImages = [];
    public UIText _delayText = null!;
    public SceneObject _delayRoot = null!;

    /// <summary>
    /// No state is 0, so the first delay that is written out also paints the bars.
    /// </summary>
    int _currentState, _currentDelay = -1;
    double _currentTime;

    protected override void OnEnable()
    {
        NetworkManager.Instance.OnConnectTypeChanged += SetNetworkState;
        if (Reachability.Current != NetworkReachability.None) SetNetworkState(Reachability.Current == NetworkReachability.LocalArea);
        Refresh();
    }

    protected override void OnDisable() => NetworkManager.Instance.OnConnectTypeChanged -= SetNetworkState;

    protected override void OnUpdate()
    {
        if (Clock.RealTime - _currentTime > _waitTime) Refresh();
    }

    void SetNetworkState(bool isWifi) => (_wifiObject.Active, _netObject.Active) = (isWifi, !isWifi);

    void OnClick() => _delayRoot.Active = !_delayRoot.Active;

    void Refresh()
    {
        _currentTime = Clock.RealTime;
        int delay = NetworkManager.Instance.NetDelay;
        if (delay == _currentDelay) return;
        _currentDelay = delay;
        _delayText.Text = $"{delay}ms";
        // 100 ms still gives three bars, 101 to 200 two, 201 and more one.
        int state = delay > Poor ? 1 : delay > Fair ? 2 : 3;
        if (state == _currentState) return;
        _currentState = state;
        // Both sets are painted, so the hidden one is up to date when the connection changes. In
        // state 2 the first two bars are sun and the third is cloud.
        foreach (var bars in new[] { _wifiImages, _netImages })
            for (int i = 0; i < bars.Length; i++) bars[i]["tone"] = i < state ? tones[state - 1] : "cloud";
    }
}
