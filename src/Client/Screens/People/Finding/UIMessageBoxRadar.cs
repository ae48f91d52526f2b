/*
 * Runs a radar search from the player's place and lays the people the lobby reports out around
 * fixed positions. SetData empties the rows and calls Seek once a place is known, OnFound refills
 * them with each radar answer, and OnFollowed passes a follow on to the shown rows. Disabling the
 * box or quitting sends the stop request, and a reconnect starts the search again.
 */
using System.Numerics;
using Knockabout.Client.Link;
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using static Knockabout.Match.Events.HubExtensions;

namespace Knockabout.Client.Screens;

/// <summary>Shows who else has the radar open. The lobby searches until it is told to stop.</summary>
public sealed class UIMessageBoxRadar : UIMessageBox
{
    /// <summary>
    /// Scales the positions below: (1, 0.55) lands at (300, 165) and (1.5, 0) at (450, 0).
    /// </summary>
    const float Reach = 300;

    /// <summary>Clockwise from the top.</summary>
    static readonly Vector2[] _radarPositions =
        [new(0, 1), new(1, 0.55f), new(1.5f, 0), new(1, -0.55f), new(0, -1), new(-1, -0.55f), new(-1.5f, 0), new(-1, 0.55f)];

    public UIHeadIcon myIcon = null!;
    public UISocialzationFindFriendsRadarItem item = null!;
    public UIText hint = null!;

    UIRows<UISocialzationFindFriendsRadarItem>? _items;

    public static UIMessageBoxRadar? Show() => Show<UIMessageBoxRadar>(null, null, null, null, MessageBoxButtons.None);

    public override void SetData(object? data)
    {
        myIcon.SetHeadIcon(UIPlayerData.BaseData.UserIcon, UIPlayerData.BaseData.UserFrame);
        Fill([]);
        // Not before the radar lies on top, or it would cover the question.
        LocationServiceManager.WithLocation((lat, lng) =>
        {
            // The answer about the place may come after the box was closed and its stop request
            // sent. A search started then would have no box left to end it.
            if (this.Exists()) Seek(lat, lng);
        }, giveUp: () =>
        {
            if (this.Exists()) hint.Text = UITexts.Say("Radar_Nowhere");
        });
    }

    protected override void OnEnable() => Listen(true);

    protected override void OnDisable()
    {
        Listen(false);
        OnQuit();
    }

    protected override void OnQuit() => Lobby.Send(new FindFriendsRequest { SearchType = SocialSearchType.Stopradarsearch });

    void Listen(bool isOn)
    {
        Lobby.Hook<FindFriendsResponse>(OnFound, isOn);
        Lobby.Hook<ReconnectResponse>(OnReconnected, isOn);
        Hook(ref UIEvents.OnFollowFriend, OnFollowed, isOn);
    }

    static void Seek(float lat, float lng) => Lobby.Send(new FindFriendsRequest { Lat = lat, Lng = lng, SearchType = SocialSearchType.Startradarsearch });

    /// <summary>The lobby takes whoever loses the line off the radar.</summary>
    void OnReconnected(ReconnectResponse answer)
    {
        // Takes the place from the store, so that a reconnect doesn't put the question to the
        // player again.
        if (Whereabouts.IsKnown) Seek(UIPlayerData.BaseData.Lat, UIPlayerData.BaseData.Lng);
    }

    void OnFound(FindFriendsResponse answer)
    {
        // The positions set the limit: of ten people, the first eight are shown.
        if (answer.SearchType == SocialSearchType.Startradarsearch) Fill([.. answer.SocialUserList.Take(_radarPositions.Length)]);
    }

    void Fill(SocialUserInfo[] people)
    {
        (_items ??= new(item)).Fill(people, (shown, person) => shown.SetInfo(person));
        // Pairs rows and positions in order, so the first person stands at the top and the next
        // ones follow clockwise.
        foreach (var (shown, place) in _items.Shown.Zip(_radarPositions)) shown.Get<RectTransform>()!.AnchoredPosition = place * Reach;
    }

    void OnFollowed(string account)
    {
        foreach (var shown in _items?.Shown ?? []) shown.NoteFollow(account);
    }
}
