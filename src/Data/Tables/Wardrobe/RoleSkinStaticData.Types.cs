/*
 * Translates between the words in RoleSkin rows and the enums SkinTypes and SkinSubTypes, both
 * ways. Types go through two switches that must mirror each other, places by their position in
 * subTypes. Unknown words become None, and None becomes an empty text.
 */
namespace Knockabout.Data.Tables;

public sealed partial class RoleSkinStaticData
{
    /// <summary>What tables call the places on a puppet, in the order of <see cref="SkinSubTypes"/>.</summary>
    static readonly string[] subTypes = ["", "body1", "body2", "costume1", "costume2", "decoration1", "decoration2", "decoration3", "tail", "extra", "suit"];

    public static SkinTypes SkinTypeFromDataTypeToUIType(string? dataType) => dataType switch
    {
        "roleskin_body" => SkinTypes.Facade,
        "roleskin_costume" => SkinTypes.Costume,
        "roleskin_decoration" => SkinTypes.Decorate,
        "roleskin_suit" => SkinTypes.Suit,
        _ => SkinTypes.None,
    };

    public static string SkinTypeFromUITypeToDataType(SkinTypes uiType) => uiType switch
    {
        SkinTypes.Facade => "roleskin_body",
        SkinTypes.Costume => "roleskin_costume",
        SkinTypes.Decorate => "roleskin_decoration",
        SkinTypes.Suit => "roleskin_suit",
        _ => "",
    };

    /// <summary>
    /// IndexOf gives -1 for null or an unknown word, which Max lifts to 0, None; "tail" is at 8,
    /// which is Special_Tail.
    /// </summary>
    public static SkinSubTypes SkinSubTypeFromDataTypeToUIType(string? dataType) => (SkinSubTypes)Math.Max(Array.IndexOf(subTypes, dataType), 0);

    /// <summary>
    /// A value outside the array gives an empty text, not an exception.
    /// </summary>
    public static string SkinSubTypeFromUITypeToDataType(SkinSubTypes uiType) => subTypes.ElementAtOrDefault((int)uiType) ?? "";
}
