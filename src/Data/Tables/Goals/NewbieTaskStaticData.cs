/*
 * Hands out the tasks for new players by id, by position or as a whole list.
 */
namespace Knockabout.Data.Tables;

/// <summary>First things to do for a new player.</summary>
public sealed class NewbieTaskStaticData : BaseStaticData<NewbieTaskStaticData, NewbieTask>
{
    public override string TableName => "NewbieTask";

    public static NewbieTask? GetNewbieTaskByID(int id) => Instance.ById(id);

    /// <summary>
    /// Counts positions in Data from 0, whatever the IDs are; a negative index or one past the end
    /// gives null.
    /// </summary>
    public static NewbieTask? GetNewbieTaskByIndex(int index) => Instance.Data.ElementAtOrDefault(index);

    public static IReadOnlyList<NewbieTask> GetNewbieTaskList() => Instance.Data;
}

public sealed class NewbieTask : ThreeGiftsRow, IRow
{
    public int ID { get; init; }
    [TextKey] public string title = "";
    [Picture] public string img = "";
    [TextKey] public string taskIntro = "";
    public int jumpUI;
    /// <summary>
    /// Names a row of this same table, so a changed ID must be changed here too.
    /// </summary>
    [RowOf("NewbieTask")] public int preTask;
    public string taskType = "";
    public string taskParameter = "";
    public int taskTarget;
    [TextKey] public string taskTxt = "";
}
