/*
 * Sorts what puppets wear; SkinSubTypes must keep the order of subTypes in RoleSkinStaticData,
 * which casts positions to values and back.
 */
namespace Knockabout.Data.Tables;

public enum SkinTypes
{
    None,
    Facade,
    Costume,
    Decorate,
    Suit,
}

/// <summary>Where on a puppet something is worn.</summary>
public enum SkinSubTypes
{
    None,
    Facade_Head,
    Facade_Skin,
    Costume_Upper,
    Costume_Lower,
    Decorate_Head,
    Decorate_Face,
    Decorate_Handing,
    Special_Tail,
    Special_Extra,
    Suit,
}
