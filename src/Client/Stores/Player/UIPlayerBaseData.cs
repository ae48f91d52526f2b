using Knockabout.Data.Helpers;
using Knockabout.Match.Events;

namespace Knockabout.Client.Stores;

/// <summary>Who the player is: the player card, levels, and what was bought and when.</summary>
public sealed partial class UIPlayerBaseData
{
    string userName = "", userIcon = "", userFrame = "";
    int pcode, level, exp, achievementLevel = 1, achievementExp, latestAchievementLevel;

    /// <summary>The account; known from the login on.</summary>
    public string UID { get => PlayerPrefsManager.UID; set => PlayerPrefsManager.UID = value; }

    public string UserName { get => userName; set { userName = value; UIEvents.OnNicknameChanged.RaiseAll(value); } }

    // Pictures are rows of the portrait tables, as text.
    public string UserIcon { get => userIcon; set { userIcon = value; UIEvents.OnUserIconChanged.RaiseAll(value); } }
    public string UserFrame { get => userFrame; set { userFrame = value; UIEvents.OnUserFrameChanged.RaiseAll(value); } }
    public List<int> PortraitList { get; private set; } = [];
    public List<int> PortraitFrameList { get; private set; } = [];

    public Sex Sex { get; set; }
    public int ShowPuppet { get; set; }
    public string LastChangeNameTime { get; set; } = "";

    // Where the player lives
    public float Lat { get; set; }
    public float Lng { get; set; }
    public bool isGPSReady => Lat != 0 || Lng != 0;
    public string UpdateLocationTime { get; set; } = "";
    public int Pcode { get => pcode; set { pcode = value; UIEvents.OnPcodeChanged.RaiseAll(); } }

    // Levels
    public int Level { get => Math.Max(level, 1); private set => Change(ref level, value, UIEvents.OnUserLevelChanged); }
    public int Exp { get => exp; private set => Change(ref exp, value, UIEvents.OnUserExpChanged); }
    public int Grading { get; set; }
    public int GradingStar { get; set; }
    public int AchevementLevel { get => achievementLevel; private set => Change(ref achievementLevel, value, UIEvents.OnAchievementLevelChanged); }
    public int AchevementExp { get => achievementExp; private set => Change(ref achievementExp, value, UIEvents.OnAchievementExpChanged); }

    /// <summary>The last level of the trophy cabinet whose gift was taken.</summary>
    public int LatestAchievementLevel { get => latestAchievementLevel; private set => Change(ref latestAchievementLevel, value, UIEvents.OnLatAchievementLevelChanged); }

    /// <summary>The steps of the lobby's guide that are done, as the lobby keeps them.</summary>
    public string TutorialStep { get; set; } = "";

    // Gifts of the day
    public int CheckinID { get; private set; }
    public string CheckinTime { get; private set; } = "";
    public int TodayCheckinID { get; set; }
    public string LastOpenMainGiftTime { get; private set; } = "";

    public bool needCheckin =>
        TodayCheckinID != 0 && (TodayCheckinID != CheckinID || Expiry.Parse(CheckinTime)?.Date != UICommonData.GetCurrentDateTime.Date);

    public bool isAwardOpendNoon => IsGiftTaken(UICommonData.GetAwardStartTimeNoon, UICommonData.GetAwardEndTimeNoon);
    public bool isAwardOpendNight => IsGiftTaken(UICommonData.GetAwardStartTimeNight, UICommonData.GetAwardEndTimeNight);

    /// <summary>At noon and in the evening, until it is taken.</summary>
    public bool IsMainGiftDue =>
        IsNow(UICommonData.GetAwardStartTimeNoon, UICommonData.GetAwardEndTimeNoon) && !isAwardOpendNoon
        || IsNow(UICommonData.GetAwardStartTimeNight, UICommonData.GetAwardEndTimeNight) && !isAwardOpendNight;

    // Who invited the player, and when that was rewarded
    public string Inviter { get; private set; } = "";
    public string GetInvitedRewardsTime { get; private set; } = "";

    /// <summary>The prop that goes into the next match.</summary>
    public int PropID { get; set; }

    /// <summary>The stickers in the quick slots, in their order.</summary>
    public List<long> UsedEmoticons { get; private set; } = [];

    /// <summary>What works for a while, such as double coins, and until when.</summary>
    public Dictionary<string, DateTime> BuffMapDic { get; private set; } = [];

    public bool CheckBuffMap(string ID) => BuffTimeLeft(ID) > TimeSpan.Zero;

    /// <summary>Nothing for what is over, or never began. The hour that is left out in spring doesn't count.</summary>
    public TimeSpan BuffTimeLeft(string ID) =>
        BuffMapDic.TryGetValue(ID, out var end) && end > UICommonData.GetCurrentDateTime ? end.ToUniversalTime() - UICommonData.GetCurrentDateTime.ToUniversalTime() : TimeSpan.Zero;

    public Dictionary<int, BattleTimesView> BattleTimesDic { get; } = [];

    public int GetAllBattleTimes() => GetBattleTimes(Enum.GetValues<WarType>());

    public int GetBattleTimes(params IEnumerable<WarType> types) =>
        types.Select(type => BattleTimesDic.GetValueOrDefault((int)type)).OfType<BattleTimesView>().Sum(times => times.WinTimes + times.LoseTimes + times.DrawTimes);

    static bool IsNow(DateTime from, DateTime until) => UICommonData.GetCurrentDateTime is var now && from <= now && now <= until;

    bool IsGiftTaken(DateTime from, DateTime until) => Expiry.Parse(LastOpenMainGiftTime) is { } taken && from <= taken && taken <= until;

    /// <summary>Listeners hear by how much.</summary>
    static void Change(ref int field, int value, Action<int>? changed)
    {
        int by = value - field;
        field = value;
        if (by != 0) changed.RaiseAll(by);
    }
}
