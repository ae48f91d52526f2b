/*
 * Serves the rows of the NewbieTask table from the shared Instance, by id, by place in the table
 * or as a whole.
 */
namespace Knockabout.Game.Core;

/// <summary>First things to do for a new player.</summary>
public sealed class NewbieTaskStaticData : BaseStaticData<NewbieTaskStaticData, NewbieTask>
{
    public override string TableName => "NewbieTask";

    public static NewbieTask? GetNewbieTaskByID(int id) => Instance.ById(id);

    /// <summary>
    /// The index counts from 0 in table order and is no id. A negative one, or one past the last
    /// row, gives null instead of an exception.
    /// </summary>
    public static NewbieTask? GetNewbieTaskByIndex(int index) => Instance.Data.ElementAtOrDefault(index);

    public static IReadOnlyList<NewbieTask> GetNewbieTaskList() => Instance.Data;
}

public sealed class NewbieTask : IRow
{
    public int ID { get; init; }
    [TextKey] public string title = "";
    public string img = "";
    [TextKey] public string taskIntro = "";
    public int jumpUI;
    /// <summary>
    /// Points back into this same table, so a row's tasks can form a chain.
    /// </summary>
    [RowOf("NewbieTask")] public int preTask;
    public string taskType = "";
    public string taskParameter = "";
    public int taskTarget;
    [TextKey] public string taskTxt = "";
    public string giftType1 = "";
    [RowOfKind(nameof(giftType1))] public int giftID1;
    public int giftNum1;
    public string giftType2 = "";
    [RowOfKind(nameof(giftType2))] public int giftID2;
    public int giftNum2;
    public string giftType3 = "";
    [RowOfKind(nameof(giftType3))] public int giftID3;
    public int giftNum3;
}
