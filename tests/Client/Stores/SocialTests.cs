/*
 * Checks friends, requests to be followed, and mail, all held in static stores that StoreTest
 * empties around each test. Friends and requests are merged from partial messages, so the tests
 * look at what an incomplete message may overwrite. Mail is initialised once and then read back
 * after a reset, as after a restart of the game.
 */
using Knockabout.Client.Stores;
using Knockabout.Data.Helpers;
using Knockabout.Protocol;

namespace Knockabout.Client.Tests.Stores;

public class SocialTests : StoreTest
{
    [Fact]
    public void Friends_follow_each_other()
    {
        List<string> heard = [];
        UIEvents.OnAddFriend += account => heard.Add("+" + account);
        UIEvents.OnRemoveFriend += account => heard.Add("-" + account);
        var friends = UIPlayerData.FriendData;

        friends.AddFollowed(new SocialUserInfo { Account = "ada" });
        // Following is one-sided; only a mutual follow makes a friend.
        Assert.Empty(friends.GetFriendList());
        friends.AddEachFollow(new SocialUserInfo { Account = "ada" });
        friends.AddEachFollow(new SocialUserInfo { Account = "bob" });
        Assert.Equal(2, friends.GetFriendList().Count);

        // Blocking takes bob off the list without a "-bob" being heard, as the last assertion
        // shows.
        friends.AddBlackList(new SocialUserInfo { Account = "bob" });
        Assert.Equal("ada", Assert.Single(friends.GetFriendList()).Account);

        friends.RemoveFollowed("ada");
        Assert.Null(friends.GetFriend("ada"));
        Assert.Equal(["+ada", "+bob", "-ada"], heard);
    }

    /// <summary>"Follow back?" and the fans beside it named different ranks.</summary>
    [Fact]
    public void Who_hopes_to_be_followed_is_shown_as_they_are_now()
    {
        UISocialInfo.SetSocialFollowApplyInfoList([new() { Account = "ada", RankLevel = 3 }, new() { Account = "bob" }]);
        UISocialInfo.SetSocialFollowApplyInfoList([new() { Account = "ada", RankLevel = 4 }]);
        // The second list updates ada in her place and keeps bob, though it doesn't mention him.
        Assert.Equal([("ada", 4), ("bob", 0)], UISocialInfo.SocialFollowApplyInfoList.Select(card => (card.Account, card.RankLevel)));
    }

    [Fact]
    public void A_team_list_never_erases_what_is_known_of_a_friend()
    {
        int changes = 0;
        UIEvents.OnFriendPropertyChanged += _ => changes++;
        var friends = UIPlayerData.FriendData;
        friends.AddEachFollow(new SocialUserInfo { Account = "ada", Name = "Ada", RankLevel = 3, RankStar = 2, Level = 2, Sex = Sex.Male });

        // Fields left unset arrive as empty text and zeros, so a message with only an account must
        // not count as news.
        friends.UpdateFriendProperties(new SocialUserInfo { Account = "ada" }, containStar: false, containSex: false);
        Assert.Equal(0, changes);
        friends.UpdateFriendProperties(new SocialUserInfo { Account = "ada", RankLevel = 4 }, containStar: false, containSex: false);
        // Only the rank was filled in, so name, stars and level keep their old values.
        Assert.Equal((1, "Ada", 4, 2, 2), (changes, friends.GetFriend("ada")!.Name, friends.GetFriend("ada")!.RankLevel, friends.GetFriend("ada")!.RankStar, friends.GetFriend("ada")!.Level));

        // With a name the message counts as a full view, and its level of 0 is taken at its word.
        friends.UpdateFriendProperties(new SocialUserInfo { Account = "ada", Name = "Ada", RankLevel = 4 }, containStar: false, containSex: false);
        Assert.Equal(0, friends.GetFriend("ada")!.Level); // a new season
    }

    [Fact]
    public void Letters_stay_on_this_machine_until_they_expire()
    {
        long now = Util.ToUnixSeconds(Now);
        // Both age and lasts are in seconds; a negative lasts gives a letter that has already
        // expired.
        UserMailInfo Mail(int id, int age, MailType type = MailType.Mail, int lasts = 9000) =>
            new() { MailId = id, Type = type, Title = $"{id}", SendTime = now - age, ReceiveTime = now - age, ExpireTime = now + lasts, Attachments = { new MailAttachment { ItemId = 10001, Num = 5 } } };

        UIPlayerData.MailData.Init([Mail(1, 10), Mail(2, 30), Mail(3, 20), Mail(4, 5, MailType.Gift), Mail(5, 40, lasts: -1)]);
        // The newest arrival counts whatever its type: the gift, number 4, came 5 seconds ago.
        Assert.Equal($"{now - 5}", UIPlayerData.MailData.GetLastMailReceiveTime);
        UIPlayerData.MailData.ReadMail(1);

        UIPlayerData.ResetData();
        // The reset emptied the stores; the same UID brings the letters back without another Init.
        UIPlayerData.BaseData.UID = "QR1";
        var mails = UIPlayerData.MailData;
        // Unread letters come first, newest first among them: 3 (20 seconds), 2 (30), then 1,
        // which was read. The expired 5 is gone.
        Assert.Equal([3, 2, 1], mails.PlayerMails.Select(mail => mail.mailID));
        // The three unread are 2, 3 and the gift 4; the gift isn't among the letters, so these
        // count 2.
        Assert.Equal((3, 2, 0), (mails.UnReadMails, mails.UnReadSubMails, mails.UnReadMessages));
        Assert.Equal((10001, 5), (mails.PlayerMails[0].attachments[0].itemID, mails.PlayerMails[0].attachments[0].itemNum));

        // The IDs passed are those to leave unread: 1 and 3 are removed afterwards, and 2 remains.
        mails.ReadAllMail([2]);
        mails.RemoveAllReadMail();
        Assert.Equal(2, Assert.Single(mails.playerMailList).mailID);
    }

    /// <summary>Several come in one night, and lobbies give them one title, which older games know, too.</summary>
    [Theory]
    [InlineData("Letter_CloakroomDay", "Letter_CloakroomDayTitle")]
    [InlineData("Letter_CloakroomText", "Letter_Cloakroom")]
    [InlineData("Letter_OfTheFuture", "Letter_Cloakroom")]
    public void Letters_with_forgotten_gifts_say_in_their_titles_where_these_come_from(string content, string title) =>
        Assert.Equal(title, UIPlayerMail.From(new() { Title = "Letter_Cloakroom", Content = content }).title);
}
