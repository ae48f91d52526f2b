/*
 * Pins down the bytes of the protocol's messages, so that programs built at different times still
 * understand each other. A table of examples is written to bytes and read back, and further cases
 * cover input that others may form differently, that is malformed, or that would grow too large
 * once read. All reading goes through LobbyMessages.Read, which picks the type by the message's
 * name. The last two tests use reflection over the compiled messages to compare field numbers with
 * fields.txt, and the set of messages with LobbyMessages.Names.
 */
using Google.Protobuf;
using Knockabout.Protocol;

namespace Knockabout.Match.Tests.Protocol;

/// <summary>The bytes that other programs send and expect.</summary>
public class WireFormTests
{
    /// <summary>
    /// Each field starts with a tag, its number times 8 plus its wire type: 7A is 122 = 15 * 8 + 2,
    /// field 15 with a length. Plain values equal to zero are left out, but an empty message that
    /// is set still shows as length 0, and zeros inside a list stay. Numbers come in groups of
    /// seven bits, lowest first: AC 02 is 44 + 2 * 128 = 300. A negative int takes ten bytes.
    /// Floats are four bytes, lowest first.
    /// </summary>
    public static TheoryData<IMessage, string> Examples => new()
    {
        { new Ping(), "" },
        { new ReconnectRequest(), "" },
        { new GameReadyRequest { GameId = "g1" }, "0A 02 67 31" },
        { new GameOverRequest { Report = new() }, "0A 00" },
        { new RoleBattleRecord { KilledPuppetIdList = { 1, 2 } }, "7A 02 01 02" },
        { new CreateTeamRequest { Type = WarType.Rank }, "08 02" },
        { new CreateTeamResponse { Code = -1 }, "08 FF FF FF FF FF FF FF FF FF 01" },
        { new CreateTeamResponse { Team = new() }, "12 00" },
        { new InvitePlayerRequest { Account = "abc" }, "0A 03 61 62 63" },
        { new AnswerRoomInviteRequest { InviteId = "x", Accept = true }, "0A 01 78 10 01" },
        { new CustomRoomMemberView { Position = 2, IsRobot = true, Name = "ab" }, "08 02 10 01 2A 02 61 62" },
        {
            new CustomRoomView { RoomId = "r", Type = WarType.Bomb, SceneId = 7, Members = { new CustomRoomMemberView { Position = 1 } }, MasterAccount = "m" },
            "0A 01 72 10 04 18 07 22 02 08 01 2A 01 6D"
        },
        { new ExchangePositionNotify { ExchangeId = "x", FromPosition = 2, Timeout = 10 }, "0A 01 78 10 02 18 0A" },
        { new EntertainmentRankRequest { Offset = 100 }, "10 64" },
        { new OpenChestRequest { Id = 1L << 40 }, "08 80 80 80 80 80 20" },
        { new OpenChestResponse { Items = { [1001] = 2 } }, "12 05 08 E9 07 10 02" },
        { new OpenChestResponse { SkinPiece = { [3] = 1 } }, "22 04 08 03 10 01" },
        { new BuyChestResponse { SkinPiece = { [3] = 1 } }, "2A 04 08 03 10 01" },
        { new EquipBadgeRequest { PageIndex = 1, BadgeIndex = 2, BadgeId = 5 }, "08 01 10 02 20 05" },
        { new RenameBadgePageNameRequest { PageIndex = 2, Name = "abcd" }, "08 02 12 04 61 62 63 64" },
        { new SwitchBadgePageRequest { PuppetId = 7, PageIndex = 2 }, "08 07 10 02" },
        { new SellBadgeRequest { BadgeMap = { [3] = 2 } }, "0A 04 08 03 10 02" },
        { new GetMailListRequest { LastReceiveTime = 1500000000 }, "08 80 DE A0 CB 05" },
        { new PushNewMailResponse { MailId = 5, Type = MailType.Message }, "08 05 20 01" },
        { new OneKeyReadMailResponse { FailedMailIdList = { 3, 4 } }, "1A 02 03 04" },
        { new GetDayTaskRewardsRequest { TaskId = 300 }, "08 AC 02" },
        { new CombinePieceRequest { Id = 301, CombineType = CombineType.Puppetskin }, "08 AD 02 10 02" },
        { new BindPropRequest { PropId = 3, IsReadyBattle = true }, "10 03 18 01" },
        { new UsePropRequest { Id = 7, Count = 1 }, "08 07 10 01" },
        { new SavePuppetSkinRequest { SkinView = new() }, "12 00" },
        {
            new SavePuppetSkinRequest { PuppetSdtId = 10002, SkinView = new() { Body1 = 101, Costume1 = 301, Decoration1 = 501 } },
            "08 92 4E 12 08 08 65 18 AD 02 28 F5 03"
        },
        { new BuyGoodsRequest { GoodsMap = { [10012] = 5 }, IsLookAD = true }, "0A 05 08 9C 4E 10 05 10 01" },
        {
            new GetActivityProgressResponse { Activities = { [2000201] = new RoleActivity { Progress = "1" } } },
            "12 09 08 C9 8A 7A 12 03 12 01 31"
        },
        { new GetTodayCheckinResponse { CheckinId = 3 }, "10 03" },
        { new StatisticsFinishTrainRequest { TrainType = TrainType.TrainStage3 }, "08 02" },
        { new SetEmoticonRequest { Index = 1, UserEmoticonID = 1L << 32 }, "08 01 10 80 80 80 80 10" },
        { new SocialUserInfo { Account = "abc", Status = GameStatus.Online }, "0A 03 61 62 63 40 01" },
        { new SocialUserInfo { SocialStatusList = { SocialStatus.Follow, SocialStatus.Followed } }, "62 02 00 01" },
        { new SocialUserInfo { Lng = 1 }, "B5 01 00 00 80 3F" },
        { new GetSocialUserListRequest { PageSize = 20, SortType = SocialSortType.Onlinestatus, SocialType = SocialType.Socialrecent, Sex = -1 }, "10 14 18 01 20 02 28 FF FF FF FF FF FF FF FF FF 01" },
        { new AcceptFollowApplyRequest { Account = "abc", Source = FollowSource.GameOver }, "0A 03 61 62 63 18 01" },
        { new RemoveBlacklistNotify { Account = "abc" }, "12 03 61 62 63" },
        { new FansAddNotifyResponse { Account = "abc", Source = FollowSource.GameOver }, "12 03 61 62 63 18 01" },
        { new GetBlacklistedAccountListResponse { Accounts = { "a", "b" } }, "12 01 61 12 01 62" },
        { new ChangeMediaInfoRequest { MediaPath = "abc", Duration = 4.5f }, "12 03 61 62 63 1D 00 00 90 40" },
        { new GetSupportRankListRequest { PageSize = 6, Account = "x" }, "18 06 22 01 78" },
        { new FindFriendsRequest { SearchType = SocialSearchType.Stopradarsearch }, "28 05" },
        { new SyncChatMsgResponse { Code = 5 }, "30 05" },
        { new RankValue { Commend = new() { Total = 2 } }, "1A 02 18 02" },
    };

    [Theory]
    [MemberData(nameof(Examples))]
    public void Messages_have_the_agreed_bytes(IMessage message, string hex)
    {
        // ToHexString gives capital letters and the comparison heeds case, so examples must be
        // written in capitals.
        Assert.Equal(hex.Replace(" ", ""), Convert.ToHexString(message.ToByteArray()));
        // Generated messages compare by content, so this finds a field that is written but lost or
        // changed in reading.
        Assert.Equal(message, Read(message.Descriptor.Name, hex));
    }

    /// <summary>
    /// Each case is read and written again, and what comes out shows what was understood. In the
    /// first, 18 09 is field 3, which is dropped instead of being passed on. In the second, 60 is
    /// field 12 as a single number, while our own writing uses 62, the same field packed into one
    /// block. The unknown mode 9 survives as a number.
    /// </summary>
    [Theory]
    [InlineData("EquipBadgeRequest", "08 01 10 02 18 09 20 05", "08 01 10 02 20 05")]  // a field we don't have
    [InlineData("SocialUserInfo", "60 00 60 01", "62 02 00 01")]  // a list sent value by value
    [InlineData("CreateTeamRequest", "08 09", "08 09")]  // a mode that a newer lobby knows
    [InlineData("OpenChestResponse", "12 04 08 03 10 01 12 04 08 03 10 02", "12 04 08 03 10 02")]  // the same key twice
    [InlineData("RankValue", "0A 02 08 01 12 02 08 01", "12 02 08 01")]  // two kinds of value: the last one counts
    public void What_others_may_send_is_read(string name, string received, string kept) =>
        Assert.Equal(kept.Replace(" ", ""), Convert.ToHexString(Read(name, received).ToByteArray()));

    /// <summary>
    /// 0E is field 1 with wire type 6, and 0F inside the nested message is wire type 7; neither
    /// exists. 12 05 promises five bytes where one follows. The fourth number runs to eleven bytes,
    /// one more than the longest allowed. The last hides a broken length two messages down. Which
    /// exception is thrown doesn't matter here.
    /// </summary>
    [Theory]
    [InlineData("0E 01")]  // kinds of field that don't exist
    [InlineData("12 02 0F 01")]
    [InlineData("12 05 0A")]  // longer than the message
    [InlineData("08 FF FF FF FF FF FF FF FF FF FF 01")]
    [InlineData("12 04 12 02 0A FF")]
    public void Nonsense_is_refused(string hex) => Assert.ThrowsAny<Exception>(() => Read("CreateTeamResponse", hex));

    /// <summary>A few bytes may become hundreds of times as many in memory; the sizes are what a stranger may say to a lobby.</summary>
    [Theory]
    [InlineData("12 00", 2000, false)]  // players about whom there is nothing to say
    [InlineData("12 00", 20, true)]
    public void What_would_fill_the_memory_is_not_read(string field, int times, bool isRead)
    {
        // Two thousand empty entries are only 4000 bytes on the wire, well below the 32768 of
        // room, so a check of the received length alone would let them through.
        byte[] data = [.. Enumerable.Repeat(Convert.FromHexString(field.Replace(" ", "")), times).SelectMany(bytes => bytes)];
        // Passed by reference, so one allowance is shared by whatever the reader counts against it
        // during the call.
        int room = 32 << 10;
        if (isRead) Assert.NotNull(LobbyMessages.Read(nameof(GetSocialUserListResponse), data, ref room));
        else Assert.Throws<InvalidDataException>(() => LobbyMessages.Read(nameof(GetSocialUserListResponse), data, ref room));
    }

    /// <summary>Friends' games may be older than the lobby: whoever gave a field another number took away their friends' names.</summary>
    [Fact]
    public void Every_field_keeps_its_number()
    {
        // Read from beside the test assembly, so fields.txt has to be copied there by the build.
        var agreed = File.ReadAllLines(Path.Combine(AppContext.BaseDirectory, "Protocol", "fields.txt"));
        // SequenceEqual heeds order, so the lines of fields.txt must be sorted ordinally by
        // message name, as here.
        var spoken = LobbyMessages.Names.Order(StringComparer.Ordinal).Select(Fields).ToArray();
        Assert.True(agreed.SequenceEqual(spoken), $"""
            Change no field that is there, and give a new one the next free number. Then copy what is new into tests/Match/Protocol/fields.txt.
            There: {string.Join("\n       ", agreed.Except(spoken))}
            Now:   {string.Join("\n       ", spoken.Except(agreed))}
            """);
    }

    /// <summary>
    /// Gives one line per message, with its fields by number, so that moving a declaration within
    /// the message changes nothing but a new number, name or type does.
    /// </summary>
    static string Fields(string message)
    {
        // The descriptor is taken from a fresh instance, as only the message's name is known here.
        // The name must be that of a type directly in Knockabout.Protocol.
        var fields = ((IMessage)Activator.CreateInstance(typeof(Ping).Assembly.GetType($"Knockabout.Protocol.{message}")!)!).Descriptor.Fields.InFieldNumberOrder();
        // A map also counts as repeated, so IsMap has to be asked first. A list gets an "s" after
        // its type: Int32 becomes Int32s.
        return $"{message}: {string.Join(", ", fields.Select(field => $"{field.FieldNumber} {field.Name} {(field.IsMap ? "Map" : field.IsRepeated ? $"{field.FieldType}s" : field.FieldType)}"))}";
    }

    [Fact]
    public void Every_message_can_travel()
    {
        // Nested types are left out because they travel only inside their parents and are not
        // looked up by name.
        var compiled = typeof(Ping).Assembly.GetTypes()
            .Where(type => typeof(IMessage).IsAssignableFrom(type) && type is { IsNested: false, Namespace: "Knockabout.Protocol" });
        // Fails both ways: for a compiled message that the lobby cannot look up, and for a name
        // without a message.
        Assert.Equal(compiled.Select(type => type.Name).Order(), LobbyMessages.Names.Order());
    }

    /// <summary>
    /// The spaces are there for human readers only; FromHexString would reject them.
    /// </summary>
    static IMessage Read(string name, string hex) =>
        LobbyMessages.Read(name, Convert.FromHexString(hex.Replace(" ", "")))!;
}
