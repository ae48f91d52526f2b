namespace Knockabout.Data.Tables;

/// <summary>How a player comes by a puppet, a skin, a picture or a sticker.</summary>
public enum UnlockTypes
{
    Locked,
    Default,
    Shop,
    Item,
    Inherit,
    FollowRole,
    Text,
}
