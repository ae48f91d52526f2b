using System.Numerics;
using Knockabout.Client.Link;
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using static Knockabout.Match.Events.HubExtensions;

namespace Knockabout.Client.Screens;

/// <summary>Finds who shakes at the same moment. A computer can't be shaken, so a press on the puppet counts as a jolt.</summary>
public sealed class UIMessageBoxShake : UIMessageBox
{
    enum State { Idle, Searching, Found }

    /// <summary>Seconds in which nobody can shake again, unless somebody is found.</summary>
    const float Lock = 15;

    /// <summary>Seconds to see who it is, for whoever is still shaking.</summary>
    const float Look = 2;

    /// <summary>By how much a reading has to rise, in g.</summary>
    const float _checkValue = 1;

    /// <summary>What a device measures that lies still, and in the moment of a jolt.</summary>
    static readonly Vector3 still = new(0, -1, 0), jolt = new(0, 1, 0);

    public UIImage shakeAnim = null!;
    public SceneObject logObj = null!;
    public SceneObject searchingObj = null!;
    public SceneObject userObj = null!;
    public UIHeadIcon headIcon = null!;
    public UIImage sex = null!;
    public UIText nickName = null!;
    public UIImage rankIcon = null!;
    public UIText rankText = null!;
    public UIText otherInfo = null!;
    public UIText addFollowButtonText = null!;

    State state;
    float _shakeDelay;
    Vector3 _oldAcceleration = still, _newAcceleration = still;
    SocialUserInfo? found;

    public static UIMessageBoxShake? Show() => Show<UIMessageBoxShake>(null, null, null, null, MessageBoxButtons.None);

    /// <summary>Whoever shakes with all their might couldn't read a question. A no is told what it costs, not only the shake after it.</summary>
    public override void SetData(object? data)
    {
        Turn(State.Idle);
        LocationServiceManager.WithLocation((_, _) => { });
    }

    protected override void OnEnable() => Listen(true);

    protected override void OnDisable() => Listen(false);

    protected override void OnUpdate()
    {
        Wobble();
        if (_shakeDelay > 0)
        {
            _shakeDelay -= Clock.FrameTime;
            _newAcceleration = still;
            return;
        }
        if (state == State.Searching) Turn(State.Idle);
        if (IsShaken()) OnShaked();
    }

    void Listen(bool isOn)
    {
        Lobby.Hook<FindFriendsResponse>(OnFound, isOn);
        Hook(ref UIEvents.OnFollowFriend, OnFollowed, isOn);
    }

    void OnClickPuppet() => _newAcceleration = jolt;

    /// <summary>Only a rise counts, so that one jolt isn't two.</summary>
    bool IsShaken()
    {
        var rise = _newAcceleration - _oldAcceleration;
        (_oldAcceleration, _newAcceleration) = (_newAcceleration, still);
        return rise.X > _checkValue || rise.Y > _checkValue || rise.Z > _checkValue;
    }

    void OnShaked()
    {
        _shakeDelay = Lock;
        LocationServiceManager.WithLocation(Search, giveUp: () => _shakeDelay = 0);
    }

    /// <summary>The player may have been asked for a place first, and have taken their time.</summary>
    void Search(float lat, float lng)
    {
        _shakeDelay = Lock;
        Turn(State.Searching);
        Lobby.Send(new FindFriendsRequest { Lat = lat, Lng = lng, SearchType = SocialSearchType.Shakesearch });
    }

    void OnFound(FindFriendsResponse answer)
    {
        if (answer.SearchType != SocialSearchType.Shakesearch || answer.SocialUserList.Count == 0) return;
        found = answer.SocialUserList[0];
        if (found.Account == UIPlayerData.BaseData.UID)
        {
            Turn(State.Idle);
            return;
        }
        _shakeDelay = Look;
        Turn(State.Found);
        PersonLook.Show(found, headIcon, sex, nickName);
        PersonLook.ShowRank(found.RankLevel, rankIcon, rankText);
        otherInfo.Text = LocationServiceManager.GetDistanceString(found);
        Found.ShowFollow(addFollowButtonText, found);
    }

    void OnClickAddFollowButton() => Found.Follow(found!);

    void OnFollowed(string account)
    {
        if (found is null || found.Account != account) return;
        UISocialInfo.AddFollowed(found);
        Found.ShowFollow(addFollowButtonText, found);
        // Nothing is left to do there, and the next press shakes on. Nothing has the focus while the lobby's answer is awaited.
        if (UIFocus.Current is not { } current || current.Owner.IsBelow(userObj)) UIFocus.Select(shakeAnim.Owner.GetInParents<UIControl>());
    }

    void Turn(State next)
    {
        state = next;
        (logObj.Active, searchingObj.Active, userObj.Active) = (next == State.Idle, next == State.Searching, next == State.Found);
    }

    void Wobble()
    {
        var (degrees, speed) = state == State.Searching ? (9f, 28f) : (1.5f, 2.5f);
        shakeAnim.Owner.LocalAngles = new(0, 0, degrees * (float)Math.Sin(Clock.Time * speed));
    }

    void OnClickCloseButton() => CloseSelf();
}
