using Google.Protobuf.Collections;

namespace Knockabout.Client.Stores;

/// <summary>
/// How the player and somebody else stand to each other. The lobby notes it on that account's card, seen from here:
/// FOLLOW means they follow the player, FOLLOWED the player follows them, and likewise for the rest.
/// </summary>
public static partial class UISocialInfo
{
    public static bool FolllowedThisGuy(SocialUserInfo card) => card.SocialStatusList.Contains(SocialStatus.Followed);

    public static bool FolllowMe(SocialUserInfo card) => card.SocialStatusList.Contains(SocialStatus.Follow);

    /// <summary>Friends, in a word.</summary>
    public static bool EachFollow(SocialUserInfo card) => FolllowedThisGuy(card) && FolllowMe(card);

    public static bool SpecialFolllowedThisGuy(SocialUserInfo card) => card.SocialStatusList.Contains(SocialStatus.Specialfollowed);

    public static bool BlackThisGuy(SocialUserInfo card) => card.SocialStatusList.Contains(SocialStatus.Blacklisted);

    public static bool BlackedMe(SocialUserInfo card) => card.SocialStatusList.Contains(SocialStatus.Blacklist);

    public static void AddFollowed(SocialUserInfo card) => Add(card.SocialStatusList, SocialStatus.Followed);

    public static void RemoveFollowed(SocialUserInfo card) => card.SocialStatusList.Remove(SocialStatus.Followed);

    public static void AddSpecialFollowed(SocialUserInfo card) => Add(card.SocialStatusList, SocialStatus.Specialfollowed);

    public static void RemoveSpecialFollowed(SocialUserInfo card) => card.SocialStatusList.Remove(SocialStatus.Specialfollowed);

    public static void AddFollow(SocialUserInfo card) => Add(card.SocialStatusList, SocialStatus.Follow);

    public static void RemoveFollow(SocialUserInfo card) => card.SocialStatusList.Remove(SocialStatus.Follow);

    public static void AddBlacked(SocialUserInfo card) => Add(card.SocialStatusList, SocialStatus.Blacklisted);

    public static void AddBlackMe(SocialUserInfo card) => Add(card.SocialStatusList, SocialStatus.Blacklist);

    static void Add(RepeatedField<SocialStatus> marks, SocialStatus mark)
    {
        if (!marks.Contains(mark)) marks.Add(mark);
    }
}
