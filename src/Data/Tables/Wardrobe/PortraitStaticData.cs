/*
 * Looks up pictures for the player card by ID and tells how each is unlocked.
 */
namespace Knockabout.Data.Tables;

/// <summary>Pictures for the player card.</summary>
public sealed class PortraitStaticData : BaseStaticData<PortraitStaticData, Portrait>
{
    public override string TableName => "Portrait";

    public static Portrait? GetPortrait(int id) => Instance.ById(id);
}

public sealed class Portrait : IRow
{
    public int ID { get; init; }
    [TextKey] public string portraitName = "";
    [Picture] public string portraitIcon = "";
    public string unlockType = "";
    public string unlockParameter = "";

    /// <summary>
    /// Read from the word at each call; an empty or unknown one gives Locked, and the unknown one
    /// is logged each time.
    /// </summary>
    public UnlockTypes Unlock => Kinds.GetRoleUnlockType(unlockType);
}
