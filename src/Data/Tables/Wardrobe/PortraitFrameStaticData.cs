/*
 * Looks up portrait frames by ID; unlike Portrait, a PortraitFrame has no Unlock property, so
 * callers have to turn unlockType into a kind themselves, through Kinds.
 */
namespace Knockabout.Data.Tables;

/// <summary>Frames round the picture on the player card.</summary>
public sealed class PortraitFrameStaticData : BaseStaticData<PortraitFrameStaticData, PortraitFrame>
{
    public override string TableName => "PortraitFrame";

    public static PortraitFrame? GetPortraitFrame(int id) => Instance.ById(id);
}

public sealed class PortraitFrame : IRow
{
    public int ID { get; init; }
    [TextKey] public string portraitFrameName = "";
    [Picture] public string portraitFrameIcon = "";
    public string unlockType = "";
    public string unlockParameter = "";
}
