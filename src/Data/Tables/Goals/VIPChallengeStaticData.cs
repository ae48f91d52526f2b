using Knockabout.Data.Helpers;

namespace Knockabout.Data.Tables;

/// <summary>Series of challenges for owners of the season pass.</summary>
public sealed class VIPChallengeStaticData : BaseStaticData<VIPChallengeStaticData, VIPChallenge>
{
    public override string TableName => "VIPChallenge";

    public static VIPChallenge? GetVIPChallenge(int id) => Instance.ById(id);

    /// <summary>The heads of all series.</summary>
    public static List<VIPChallenge> GetFatherVIPChallenges() => [.. Instance.Data.Where(row => row.ifFatherTask)];

    /// <summary>The members of a series, which its head names as "VIPChallenge:1,2,3".</summary>
    public static List<VIPChallenge> GetSeriesVIPChallenges(int id)
    {
        if (GetVIPChallenge(id) is not { ifFatherTask: true } head) return [];
        if (head.taskParameter.Split(':') is not ["VIPChallenge", var members, ..]) return [];

        return [.. Util.ToNumbers(members).Select(GetVIPChallenge).OfType<VIPChallenge>()];
    }

    /// <summary>The challenge that follows this one.</summary>
    public static VIPChallenge? GetFatherVIPChallenge(int id) => id == -1 ? null : Instance.Data.FirstOrDefault(row => row.preTask == id);
}

public sealed class VIPChallenge : GiftRow, IRow
{
    public int ID { get; init; }
    [TextKey] public string title = "";
    public int jumpUI;
    public bool ifFatherTask;
    [RowOf("VIPChallenge")] public int preTask;
    public string taskType = "";
    public string taskParameter = "";
    public int taskTarget;
    [TextKey] public string taskTxt = "";
    public string unlockType = "";
    public string unlockParameter = "";
}
