using System.Globalization;
using System.Numerics;
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;
using Knockabout.Match.Rules;
using Knockabout.Match.Setup;

namespace Knockabout.Client.Screens;

/// <summary>Who sent whom off the stage: a row for each, and a banner for great moments, one after the other.</summary>
public sealed class UIFightKillEvent : UIView
{
    const int Ordinary = -1, FirstStrike = 7, Goal = 8, OwnGoal = 9, FirstPropID = 1000, MostRows = 3, Crowd = 5, SecondsToRead = 5;
    const float SecondsToCatchUp = 0.5f, SecondsToNotice = 1.5f, SizeOnceNoticed = 0.6f, Margin = 24;

    public SceneObject _normalKillEventObject = null!;
    public UIFightNormalKillEventInfo _normalKillEventRoots = null!;
    public SceneObject _specialKillEventObject = null!;
    public SceneObject _rightRoot = null!;
    public UIImage _leftBackground = null!;
    public UIImage _rightBackground = null!;
    public UIImage _leftIcon = null!;
    public UIImage _rightIcon = null!;
    public UIText _leftName = null!;
    public UIText _rightName = null!;
    public UIText _eventImage = null!;
    public UIImage _propImage = null!;
    public SceneObject _bountyStarRoot = null!;
    public UIText _bountyValueText = null!;

    readonly List<Entry> normalKillEventInfoList = [];
    readonly Queue<Entry> specialKillEventInfoQueue = new();
    readonly List<UIFightNormalKillEventInfo> rows = [];
    Entry? shown;

    /// <summary>Whoever was away for a moment hears all at once what has happened since: rows and banners would look as if it were now. None while nobody is catching up.</summary>
    List<string>? missed;

    /// <summary>An event, and for how long it has been on the screen.</summary>
    sealed class Entry(GameEvents.SpecialKillEventInfo info)
    {
        public readonly GameEvents.SpecialKillEventInfo Info = info;
        public readonly double Since = Clock.Time;
        public float Time;
    }

    /// <summary>A great moment that has just begun: it hasn't stepped aside yet.</summary>
    public bool IsInTheMiddle => _specialKillEventObject.Active && shown?.Time < SecondsToNotice;

    /// <summary>A toast drops onto the middle, be it a heart from a friend far away.</summary>
    static bool IsToastInTheMiddle => UIViewManager.Instance.IsViewOpen(UINames.UIMessageBoxToast);

    static bool IsCovered => UIViewManager.Instance.GetUIView(UINames.UIFightScore) is UIFightScore { CoversNews: true };

    /// <summary>Whether a row lies over some of a box, in pixels from the upper left.</summary>
    public bool Covers(Vector2 middle, Vector2 size) => rows.Exists(row => row.Owner.IsActive && UIScreen.Covers(row.Get<RectTransform>()!, middle, size));

    /// <summary>The host tells it right behind the place where the match stands.</summary>
    public void CatchUp()
    {
        missed = [];
        CallAfter(SecondsToCatchUp, () =>
        {
            if (missed is { Count: > 0 } lines) UIMessageBoxToast.Show(string.Join('\n', lines.TakeLast(MostRows).Prepend(UITexts.Say("Reconnect_Missed"))), SecondsToRead);
            missed = null;
        });
    }

    protected override void OnCreate()
    {
        UIEvents.OnAddSpecialKillEvent += AddSpecialKillEvent;
        UIEvents.OnClearKillEvents += Clear;
        NetworkEventManager.OnGameServerReconnet += CatchUp;
        rows.Add(_normalKillEventRoots);
        while (rows.Count < MostRows)
            rows.Add(Templates.Clone(_normalKillEventRoots.Owner, _normalKillEventObject).Get<UIFightNormalKillEventInfo>()!);
        ShowRows();
        _specialKillEventObject.Active = false;
    }

    protected override void OnDestroy()
    {
        UIEvents.OnAddSpecialKillEvent -= AddSpecialKillEvent;
        UIEvents.OnClearKillEvents -= Clear;
        NetworkEventManager.OnGameServerReconnet -= CatchUp;
    }

    protected override void OnUpdate()
    {
        PlayBanner();
        _normalKillEventObject.Active = !IsCovered;
        foreach (var entry in normalKillEventInfoList) entry.Time += Clock.FrameTime;
        if (normalKillEventInfoList.RemoveAll(e => e.Time >= GameSettings.NORMALKILLEVENT_DISPLALYING_TIME) > 0) ShowRows();
    }

    void AddSpecialKillEvent(GameEvents.SpecialKillEventInfo info)
    {
        if (missed is not null)
        {
            if (info.specialEventID == Ordinary) missed.Add(TranslateNormalKillEvent(info));
        }
        else if (info.specialEventID != Ordinary) specialKillEventInfoQueue.Enqueue(new Entry(info));
        else if (UIFightData.RecentGameType is not (GameManager.GameType.Point or GameManager.GameType.TeamFootBallMatch))
        {
            normalKillEventInfoList.Add(new Entry(info));
            if (normalKillEventInfoList.Count > MostRows) normalKillEventInfoList.RemoveAt(0);
            ShowRows();
        }
    }

    static string TranslateNormalKillEvent(GameEvents.SpecialKillEventInfo info)
    {
        string victim = NameOf(info.killedPlayerUID);
        if (info.killerInfoList.Count == 0) return UIUtilities.Say("Reconnect_004", victim);
        string killer = info.killerInfoList[0].killerUID;
        bool isMate = PlayerOf(killer) is { } one && PlayerOf(info.killedPlayerUID) is { } other && one.IsTeammateOf(other);
        return UIUtilities.Say(info.killerInfoList.Count > 1 ? "Reconnect_003" : isMate ? "Reconnect_001" : "Reconnect_002", NameOf(killer), victim);

        HumanActor? PlayerOf(string uid) => HumanData.GetPlayerData(uid, info.groupID);
        string NameOf(string uid) => PlayerOf(uid) is { } player ? UIUtilities.NameOf(player.GetUserName()) : "UNKNOWN";
    }

    void Clear()
    {
        normalKillEventInfoList.Clear();
        specialKillEventInfoQueue.Clear();
        ShowRows();
    }

    void ShowRows()
    {
        for (int i = 0; i < rows.Count; i++)
        {
            rows[i].Owner.Active = i < normalKillEventInfoList.Count;
            if (i < normalKillEventInfoList.Count) rows[i].SetInformation(normalKillEventInfoList[i].Info);
        }
    }

    /// <summary>
    /// The more wait, the shorter each is shown. While the player is out cold the way to wake may stand in the same place: only goals
    /// are told then, at the side, and what is older than a moment is no news afterwards.
    /// </summary>
    void PlayBanner()
    {
        bool isAsleep = LocalPlayer.Character?.ContainStatus(BaseStatus.bsUnconcious) ?? false;
        if (isAsleep) DropOldNews();
        bool isTold = specialKillEventInfoQueue.TryPeek(out var first) && (!isAsleep || IsGoal(first));
        _specialKillEventObject.Active = isTold && !IsCovered;
        if (!isTold || first is null) return;
        if (first != shown)
        {
            first.Time = 0;
            ApplySpecialKillEventInfoOnUI(shown = first);
        }
        bool isNew = first.Time < SecondsToNotice;
        first.Time += Clock.FrameTime;
        if (isAsleep || IsToastInTheMiddle) first.Time = Math.Max(first.Time, SecondsToNotice);
        if (isNew && first.Time >= SecondsToNotice) StepAside();
        if (first.Time < SecondsFor(first)) return;
        do specialKillEventInfoQueue.Dequeue();
        while (specialKillEventInfoQueue.TryPeek(out var next) && IsOutdone(next));
    }

    /// <summary>A goal that everybody has seen counts as a crowd: it waits no longer than it must.</summary>
    float SecondsFor(Entry first)
    {
        float longest = GameSettings.SPECIALKILLEVENT_MAX_DISPLAYING_TIME, shortest = GameSettings.SPECIALKILLEVENT_MIN_DISPLAYING_TIME;
        int waiting = specialKillEventInfoQueue.Any(later => later != first && IsGoal(later)) ? Crowd : Math.Min(specialKillEventInfoQueue.Count, Crowd);
        return longest - (longest - shortest) * waiting / Crowd;
    }

    static bool IsGoal(Entry entry) => IsGoal(entry.Info);

    internal static bool IsGoal(GameEvents.SpecialKillEventInfo news) => news.specialEventID is Goal or OwnGoal;

    void DropOldNews()
    {
        while (specialKillEventInfoQueue.TryPeek(out var first) && !IsGoal(first) && (first == shown || Clock.Time - first.Since > SecondsToNotice)) specialKillEventInfoQueue.Dequeue();
    }

    /// <summary>Names, stickers and heads may be behind it: once it was read, it joins the other news at the side.</summary>
    void StepAside()
    {
        var place = _specialKillEventObject.Get<RectTransform>()!;
        float side = _specialKillEventObject.Parent!.Get<RectTransform>()!.Size.X / 2 - Margin - place.Size.X * SizeOnceNoticed / 2;
        _specialKillEventObject.ScaleTo(SizeOnceNoticed, 0.25f);
        place.MoveTo(place.AnchoredPosition with { X = side }, 0.25f);
    }

    /// <summary>Who sweeps the stage has a banner for each fall: the last tells it all, before it is old, but for the first strike of the match. And behind a goal nobody looks back at a fall.</summary>
    bool IsOutdone(Entry entry) => entry.Info is { specialEventID: < Goal and var what, killerInfoList: [var killer, ..] }
        && (UIFightData.RecentGameType == GameManager.GameType.TeamFootBallMatch && Clock.Time - entry.Since > SecondsToNotice || what != FirstStrike && specialKillEventInfoQueue.Skip(1).Any(later => later.Info is { specialEventID: < Goal, killerInfoList: [var again, ..] } && again.killerUID == killer.killerUID));

    void ApplySpecialKillEventInfoOnUI(Entry entry)
    {
        var info = entry.Info;
        bool isProp = info.specialEventID > FirstPropID;
        var killer = info.killerInfoList.Count > 0 ? HumanData.GetPlayerData(info.killerInfoList[0].killerUID, info.groupID) : null;
        var victim = HumanData.GetPlayerData(info.killedPlayerUID, info.groupID);
        ShowSide(_leftBackground, _leftIcon, _leftName, killer ?? victim);
        ShowSide(_rightBackground, _rightIcon, _rightName, victim);
        _rightRoot.Active = !isProp && !IsGoal(entry);
        _propImage.Owner.Active = isProp;
        if (isProp) _propImage.Sprite = FightIcons.OfProp(info.specialEventID);
        _eventImage.Text = UITexts.Say(isProp ? "Kill_1000" : $"Kill_{info.specialEventID}");
        _bountyStarRoot.Active = info.bountyValue > 0;
        _bountyValueText.Text = info.bountyValue.ToString(CultureInfo.InvariantCulture);
        var place = _specialKillEventObject.Get<RectTransform>()!;
        place.AnchoredPosition = place.AnchoredPosition with { X = 0 };
        _specialKillEventObject.LocalScale = new(0.5f, 0.5f, 1);
        _specialKillEventObject.ScaleTo(1, 0.25f).With(Easing.BackOut);
    }

    static void ShowSide(UIImage background, UIImage icon, UIText name, HumanActor? actor)
    {
        if (actor is null) return;
        background["tone"] = icon["tone"] = FightColours.ToneOf(actor);
        icon.Sprite = FightColours.HeadOf(actor);
        name.Text = UIUtilities.NameOf(actor.GetUserName());
    }
}
