using Knockabout.Client.Link;
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Data.Texts;
using Knockabout.Engine.Settings;
using Knockabout.Match.Rules;

namespace Knockabout.Client.Screens;

/// <summary>How far the player has come with the parties for one. This machine keeps it, and whatever can't be is put right.</summary>
static class PartyProgress
{
    const string FirstMap = "Map605", NameKey = "PlayerName", MapKey = "MapName", UnlockKey = "UnlockNum", IndexKey = "PlayerIndex";

    const int RobotsAround = 200, LevelStep = 5;

    /// <summary>Each win leads to the next.</summary>
    static readonly string[] maps = [FirstMap, "Map611", "Map603", "Map608", "Map604", "Map609", "Map606"];

    /// <summary>The own one, until another is written there; as much of it as the results have room for.</summary>
    public static string PlayerName
    {
        get => NameRules.CutName(Preferences.GetText(NameKey, UIPlayerData.BaseData.UserName is not "" and var own ? own : "Player"));
        set => Preferences.Set(NameKey, value);
    }

    public static string MapName
    {
        get => Preferences.GetText(MapKey, FirstMap) is var map && maps.Contains(map) ? map : FirstMap;
        set => Preferences.Set(MapKey, value);
    }

    /// <summary>The place of the last puppet that may be played.</summary>
    public static int UnlockNum { get => Math.Clamp(Preferences.GetInt(UnlockKey), 0, LastPuppet); private set => Preferences.Set(UnlockKey, value); }

    /// <summary>The place of the chosen one.</summary>
    public static int PlayerIndex { get => Math.Clamp(Preferences.GetInt(IndexKey), 0, UnlockNum); set => Preferences.Set(IndexKey, value); }

    public static int LastPuppet => RobotFightStaticData.Instance.Data.Count - 1;

    public static bool HasMore => UnlockNum < LastPuppet;

    public static string After(string map) => maps[(Array.IndexOf(maps, map) + 1) % maps.Length];

    /// <summary>Counts a match towards a robot's level: the same rivals come again, and the player wants to overtake them.</summary>
    /// <returns>The level before; at first somewhere around the player's.</returns>
    public static int CountRobot(string name, int gain)
    {
        string key = $"Level of {name}";
        int middle = UISinglePlayerData.Level / LevelStep;
        int before = Preferences.Has(key) ? Preferences.GetInt(key) : Luck.Source.Next(Math.Max(middle - RobotsAround, 1), middle + RobotsAround) * LevelStep;
        Preferences.Set(key, Math.Max(before + gain, 0));
        return before;
    }

    /// <summary>It comes along, and is on stage next time.</summary>
    public static void UnlockSkin()
    {
        if (!HasMore) return;
        PlayerIndex = ++UnlockNum;
        AnalyticsManager.RecordUnlockNewPlayer(RobotFightStaticData.Instance.Data[PlayerIndex].ID);
    }
}
