/*
 * Holds the lesson steps by id, each with the id of a following step in nextID.
 */
namespace Knockabout.Data.Tables;

/// <summary>The steps of the lessons.</summary>
public sealed class TutorialStaticData : BaseStaticData<TutorialStaticData, Tutorial>
{
    public override string TableName => "Tutorial";

    /// <summary>
    /// LessonCommand accepts a step argument just when this finds a row, so taking a step out of
    /// the table makes orders that lead to it faulty.
    /// </summary>
    public static Tutorial? GetTutorial(int tutorialID) => Instance.ById(tutorialID);
}

public sealed class Tutorial : IRow
{
    public int ID { get; init; }
    public string TutorialType = "";
    public string TutorialType2 = "";
    public int PlaySound;
    [TextKey] public string TextInfo = "";
    public string Event = "";
    public string EventForFirstTutorial = "";
    public string Condition = "";
    [RowOf("Tutorial")] public int nextID;
    public string HightLightButton = "";
    public string AvailableButton = "";
    public string HighLightButtonInfo = "";
    public string HiddenButton = "";
}
