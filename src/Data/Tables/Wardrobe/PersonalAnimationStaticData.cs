/*
 * Serves the table of puppet moves, as a whole or row by row. How a move is unlocked stays as
 * table text in unlockType and unlockParameter; Kinds.GetRoleUnlockType can turn the first into an
 * UnlockTypes value.
 */
namespace Knockabout.Data.Tables;

/// <summary>Moves that a puppet can show.</summary>
public sealed class PersonalAnimationStaticData : BaseStaticData<PersonalAnimationStaticData, PersonalAnimation>
{
    public override string TableName => "PersonalAnimation";

    public static IReadOnlyList<PersonalAnimation> AnimList => Instance.Data;

    public static PersonalAnimation? GetPersonalAnimationData(int id) => Instance.ById(id);
}

public sealed class PersonalAnimation : IRow
{
    public int ID { get; init; }
    [TextKey] public string animationName = "";
    public int quality;
    [Picture] public string animationIcon = "";
    public string animation = "";
    public string unlockType = "";
    public string unlockParameter = "";
}
