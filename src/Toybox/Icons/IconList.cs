/*
 * Pairs the names of icons with the methods that draw them, so that a picture can be asked for by
 * a string. IconBook joins both tables with the emoticons into one dictionary, keyed by the name
 * without spaces and hyphens and in lower case. Nothing is drawn here: each entry holds a
 * delegate, which runs when somebody calls it with a pen. Keys must differ across both tables, as
 * ToDictionary throws on a duplicate, and since that happens in a static initialiser, IconBook
 * would then fail as a whole. "Head-butt" and "Headbutt", for example, would both become
 * "headbutt".
 */
using Knockabout.Engine.Ui;

namespace Knockabout.Toybox.Icons;

/// <summary>Every icon with its name, in the order of the sheet.</summary>
static class IconList
{
    /// <summary>
    /// A new icon needs a method that takes an IconPen and an entry in one of the two tables, or
    /// its name finds nothing. Names are matched loosely: "Sticky bomb", "sticky-bomb" and
    /// "StickyBomb" all lead to "stickybomb". The compiler doesn't notice when a renamed entry is
    /// still asked for by its old name. Other paths end here too: "props/bomb" has no key of its
    /// own, so IconBook drops the folder and finds "bomb", while the badge "Fist 3" looks up "Fist"
    /// and falls back to the star if that entry is gone.
    /// </summary>
    public static readonly (string Name, Icon Icon)[] All =
    [
        ("Home", MenuIcons.Home), ("Play", MenuIcons.Play), ("Shop", MenuIcons.Shop), ("Bag", MenuIcons.Bag),
        ("Wardrobe", MenuIcons.Wardrobe), ("Friends", MenuIcons.Friends), ("Chat", MenuIcons.Chat), ("Mail", MenuIcons.Mail),
        ("Settings", MenuIcons.Settings), ("Quests", MenuIcons.Quests), ("Trophy", PrizeIcons.Trophy), ("Season pass", PrizeIcons.SeasonPass),
        ("Chest", PrizeIcons.Chest), ("Coin", PrizeIcons.Coin), ("Gem", PrizeIcons.Gem), ("Ticket", PrizeIcons.Ticket),
        ("Heart", PrizeIcons.Heart), ("Star", PrizeIcons.Star), ("Lock", SignIcons.Lock), ("Check", SignIcons.Check),
        ("Cross", SignIcons.Cross), ("Plus", SignIcons.Plus), ("Arrow", SignIcons.Arrow), ("Search", SignIcons.Search),
        ("Bell", SignIcons.Bell), ("Calendar", SignIcons.Calendar), ("Clock", SignIcons.Clock), ("Fist", MoveIcons.Fist),
        ("Grab", MoveIcons.Grab), ("Throw", MoveIcons.Throw), ("Jump", MoveIcons.Jump), ("Boost", MoveIcons.Boost),
        ("Head-butt", MoveIcons.HeadButt), ("Bomb", PropIcons.Bomb), ("Sticky bomb", PropIcons.StickyBomb), ("Banana peel", PropIcons.BananaPeel),
        ("Spring", PropIcons.Spring), ("Shield", PropIcons.Shield), ("Magnet", PropIcons.Magnet), ("Freeze", PropIcons.Freeze),
        ("Ghost", PropIcons.Ghost), ("Giant", MoveIcons.Giant), ("Tiny", MoveIcons.Tiny), ("Microphone", DeviceIcons.Microphone),
        ("Speaker", DeviceIcons.Speaker), ("Gamepad", DeviceIcons.Gamepad), ("Keyboard", DeviceIcons.Keyboard), ("Mouse", DeviceIcons.Mouse),
    ];

    /// <summary>Signs that came later and have no place on the sheet.</summary>
    public static readonly (string Name, Icon Icon)[] More =
    [
        ("Back", MoreIcons.Back), ("Chevron", MoreIcons.Chevron), ("Help", MoreIcons.Help), ("Info", MoreIcons.Info), ("Minus", MoreIcons.Minus), ("Refresh", MoreIcons.Refresh), ("Swap", MoreIcons.Swap),
        ("Pencil", MoreIcons.Pencil), ("Crown", MoreIcons.Crown), ("Silver crown", MoreIcons.SilverCrown), ("Music", MoreIcons.Music), ("Eye", MoreIcons.Eye), ("Flag", MoreIcons.Flag), ("Own flag", MoreIcons.OwnFlag),
        ("Globe", MoreIcons.Globe), ("Door", MoreIcons.Door), ("Bin", MoreIcons.Bin), ("Camera", MoreIcons.Camera), ("Gift", MoreIcons.Gift), ("Sack", MoreIcons.Sack), ("Bolt", MoreIcons.Bolt), ("Needle", MoreIcons.Needle), ("Patch", MoreIcons.Patch), ("Scraps", MoreIcons.Scraps), ("Clover", MoreIcons.Clover), ("ClockFace", MoreIcons.ClockFace), ("ClockHand", MoreIcons.ClockHand),
        ("Boy", SocialIcons.Boy), ("Girl", SocialIcons.Girl), ("Pin", SocialIcons.Pin), ("Trumpet", SocialIcons.Trumpet), ("Smile", SocialIcons.Smile), ("Dots", SocialIcons.Dots),
        ("Dice", SocialIcons.Dice), ("Send", SocialIcons.Send), ("Stop", SocialIcons.Stop), ("NoEntry", SocialIcons.NoEntry), ("Radar", SocialIcons.Radar),
        ("Shake", SocialIcons.Shake), ("Quiet", SocialIcons.Quiet), ("Mute", SocialIcons.Mute), ("Like", SocialIcons.Like), ("Place", SocialIcons.Place),
        ("Whirlpool", MoveIcons.Whirlpool), ("Ball", MatchIcons.Ball), ("Target", MatchIcons.Target), ("Cap", MatchIcons.Cap), ("Finger", MatchIcons.Finger), ("Marker", MatchIcons.Marker),
        ("Pause", MatchIcons.Pause), ("Robot", MatchIcons.Robot), ("Dizzy", MatchIcons.Dizzy), ("Plaster", MatchIcons.Plaster), ("Stapler", MatchIcons.Stapler),
        ("First", MatchIcons.First), ("Second", MatchIcons.Second), ("Third", MatchIcons.Third), ("Fourth", MatchIcons.Fourth), ("Fifth", MatchIcons.Fifth), ("Sixth", MatchIcons.Sixth),
        ("Rank bronze", RankIcons.Bronze), ("Rank silver", RankIcons.Silver), ("Rank gold", RankIcons.Gold), ("Rank crystal", RankIcons.Crystal), ("Rank legend", RankIcons.Legend),
        ("Pointer", ShellIcons.Pointer), ("Screen", ShellIcons.Screen), ("Plug", ShellIcons.Plug), ("Download", ShellIcons.Download), ("Person", ShellIcons.Person), ("Pinwheel", ShellIcons.Pinwheel),
        ("Open letter", MenuIcons.OpenLetter), ("Console", ToolIcons.Console), ("Bug", ToolIcons.Bug),
    ];
}
