using Knockabout.Client.Views;
using Knockabout.Engine;

namespace Knockabout.Client.Screens;

/// <summary>Whose profile is open, and whose was open before: one can step from somebody to their fans and back.</summary>
public static class UIPlayerInfoData
{
    const int maxDepth = 2;

    /// <summary>The last one is shown.</summary>
    static readonly List<string> requestUIDs = [];

    public static int CurrentDepth => requestUIDs.Count;

    /// <summary>Empty while no profile is open.</summary>
    public static string GetCurrentUID => requestUIDs.LastOrDefault("");

    /// <summary>Opens a profile from anywhere outside it.</summary>
    public static void Open(string account)
    {
        InitAndSetRequestUID(account);
        UIViewManager.Instance.OpenUI(UINames.UIPlayerInfo);
    }

    public static void InitAndSetRequestUID(string account)
    {
        requestUIDs.Clear();
        requestUIDs.Add(account);
    }

    /// <summary>For somebody who was found inside a profile.</summary>
    /// <returns>Whether a profile was open at all.</returns>
    public static bool AddRequetUID(string account)
    {
        if (CurrentDepth == 0)
        {
            Log.Info("需要初始化，请执行InitAndSetRequestUID方法");
            return false;
        }
        requestUIDs.Remove(account);
        if (CurrentDepth == maxDepth) requestUIDs.RemoveAt(0);
        requestUIDs.Add(account);
        return true;
    }

    public static void CloseTop()
    {
        if (CurrentDepth > 0) requestUIDs.RemoveAt(CurrentDepth - 1);
    }
}
