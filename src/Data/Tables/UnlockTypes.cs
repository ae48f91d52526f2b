namespace Knockabout.Data.Tables;

/// <summary>How a player comes by a puppet, a skin, a picture, a sticker or a prop. Behind each stands what its row has as parameter.</summary>
public enum UnlockTypes
{
    Locked,
    Default,
    Shop,       // the shop's rows that sell it
    Item,       // the piece that it is made from, and how many
    Inherit,    // the outfit that it comes with
    FollowRole, // the puppet that it comes with
    Text,       // the text that tells where to get it
}
