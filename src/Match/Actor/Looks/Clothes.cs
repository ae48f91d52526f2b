/*
 * Converts a puppet's clothing between a dictionary keyed by place and a flat view with one number
 * per slot, and builds such a view from a robot's data. The two conversions mirror each other over
 * the same seven places. Tail is outside them, so a view turned into a dictionary and back loses
 * it.
 */
using Knockabout.Data.Tables;

namespace Knockabout.Match.Actor;

/// <summary>What a puppet wears, as the lobby writes it, and by place.</summary>
public static class Clothes
{
    /// <summary>The places that a wardrobe can fill.</summary>
    static readonly SkinSubTypes[] places =
    [
        SkinSubTypes.Facade_Head, SkinSubTypes.Facade_Skin, SkinSubTypes.Costume_Upper, SkinSubTypes.Costume_Lower,
        SkinSubTypes.Decorate_Head, SkinSubTypes.Decorate_Face, SkinSubTypes.Decorate_Handing,
    ];

    public static PuppetSkinView PuppetSkinViewToFullSkinDic(Dictionary<SkinSubTypes, int>? worn)
    {
        // A missing dictionary and a missing place both read as 0, so null gives a view with
        // nothing on.
        int On(SkinSubTypes place) => worn?.GetValueOrDefault(place) ?? 0;
        return new PuppetSkinView
        {
            Body1 = On(SkinSubTypes.Facade_Head), Body2 = On(SkinSubTypes.Facade_Skin),
            Costume1 = On(SkinSubTypes.Costume_Upper), Costume2 = On(SkinSubTypes.Costume_Lower),
            Decoration1 = On(SkinSubTypes.Decorate_Head), Decoration2 = On(SkinSubTypes.Decorate_Face), Decoration3 = On(SkinSubTypes.Decorate_Handing),
        };
    }

    /// <summary>And back, with an entry for each place; 0 for nothing.</summary>
    public static Dictionary<SkinSubTypes, int> PuppetSkinViewToFullSkinDic(PuppetSkinView? view)
    {
        view ??= new PuppetSkinView();
        int[] worn = [view.Body1, view.Body2, view.Costume1, view.Costume2, view.Decoration1, view.Decoration2, view.Decoration3];
        // Pairs by position: Costume2 stands fourth, as Costume_Lower does in places. Reorder both
        // together; Zip silently drops whatever one list has beyond the other.
        return places.Zip(worn).ToDictionary();
    }

    public static PuppetSkinView Of(RobotFightData robot) => new()
    {
        Body1 = robot.body1, Body2 = robot.body2, Costume1 = robot.costume1, Costume2 = robot.costume2,
        Decoration1 = robot.decoration1, Decoration2 = robot.decoration2, Decoration3 = robot.decoration3, Tail = robot.tail,
    };
}
