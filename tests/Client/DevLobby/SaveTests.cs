/*
 * Damages, blocks or rewrites the players' JSON files and checks that things, unknown fields and
 * accounts survive. Restart runs an action on the folder between two runs of the lobby, so files
 * are changed while no lobby holds them in memory. Earn gives a guest gems, Loop.Run lets a save
 * fall due, and Return logs the same account in again to count what is left. Two tests stand
 * apart: one starts a second lobby on the same folder, the other closes the lobby under unfinished
 * logins.
 */
using System.Diagnostics;
using System.Net.Sockets;
using System.Text.Json.Nodes;
using Knockabout.DevLobby;
using Knockabout.Engine.Scenes;
using Knockabout.Protocol;

namespace Knockabout.Client.Tests.DevLobby;

/// <summary>Whatever happens to the files or the disk, players find what they had.</summary>
public sealed class SaveTests : LobbyGame
{
    const int Gem = 10003, SaveSeconds = 6;

    /// <summary>
    /// Each action gets the path of the guest's file. Where a null is put in, the old content moves
    /// to a \"Was\" field, so the file stays valid JSON and only the value is wrong. A path like
    /// file/../keys.txt is resolved by .NET to the folder in which the file lies.
    /// </summary>
    public static TheoryData<string, Action<string>> Accidents => new()
    {
        { "half a file", file => File.WriteAllText(file, File.ReadAllText(file)[..500]) },
        { "an empty file", file => File.WriteAllText(file, "") },
        { "nothing but null", file => File.WriteAllText(file, "null") },
        { "a null inside", file => File.WriteAllText(file, File.ReadAllText(file).Replace("\"Role\": {", "\"Role\": null, \"Was\": {")) },
        { "a friend who is null", file => File.WriteAllText(file, File.ReadAllText(file).Replace("\"Follows\": {", "\"Follows\": { \"QR9994\": null }, \"Was\": {")) },
        { "other files beside it", file => File.WriteAllText(Path.Combine(file, "../QR-code for friends.txt"), "") },
        { "another player's file", file => File.WriteAllText(file, File.ReadAllText(file).Replace("\"Account\": \"QR", "\"Account\": \"QR1")) },
        { "no file", File.Delete },
        { "the plug pulled while writing", file => File.WriteAllText(file + ".new", "{") },
        { "keys from before, one of them twice", file => File.WriteAllText(Path.Combine(file, "../keys.txt"), "QR10009 a\nQR10009 b\n\nQR") },
    };

    [Theory]
    [MemberData(nameof(Accidents))]
    public void An_accident_to_a_file_costs_nobody_their_things(string what, Action<string> accident)
    {
        using var guest = LogIn();
        int gems = Earn(guest);
        Loop.Run(SaveSeconds);
        // A second change after the first save was due, so the file has had more than one version
        // before the accident.
        guest.Ask<ChangeSignatureResponse>(new ChangeSignatureRequest { Signature = "Saved twice" });

        Restart(folder => accident(FileOf(guest)));
        Assert.True(gems == Gems(Return(guest)), what);
        // Whatever became of the files, a number already given out must not go to somebody else.
        using var newcomer = LogIn();
        Assert.NotEqual(guest.Account.account, newcomer.Account.account);
    }

    /// <summary>A new free sticker reached only newcomers. Whoever has changed their file themselves keeps what they wrote.</summary>
    [Fact]
    public void What_everybody_gets_for_nothing_comes_to_older_players_too_once_and_without_coins()
    {
        const int Sticker = 10002, Rare = 10029, Move = 10001, Puppet = 10003;
        using var guest = LogIn();
        Restart(_ =>
        {
            // Makes the guest look like an older player: one free sticker, one move, one puppet
            // and the third head frame are taken away.
            var save = JsonNode.Parse(File.ReadAllText(FileOf(guest)))!;
            var role = save["Role"]!;
            foreach (var (list, id) in new[] { ("emoticons", Sticker), ("actions", Move), ("puppets", Puppet) })
                role[list]!.AsArray().Remove(role[list]!.AsArray().Single(thing => (int)thing!["templateId"]! == id));
            role["extHeadFrame"] = "[1,2]";
            // The rare sticker gets LastId + 1, but LastId stays. With LastId 40 it is 41, and so
            // would be the next thing numbered from LastId; the last line of the test demands
            // different ids.
            role["emoticons"]!.AsArray().Add(new JsonObject { ["templateId"] = Rare, ["id"] = $"{(int)save["LastId"]! + 1}" });
            File.WriteAllText(FileOf(guest), save.ToJsonString());
        });
        using var again = new Guest(Server.Port);
        again.LogIn(guest.Account);
        var before = again.Role.Emoticons.ToArray();
        again.Send(new SyncStateRequest());
        // The missing things come as news after the login, and exactly one of each kind.
        var news = again.Hear<GetRoleChangedDataResponse>().ChangedData;
        Assert.Equal((Sticker, Move, Puppet), (news.Emoticons.Values.Single().TemplateId, news.ActionMap.Keys.Single(), news.Puppets.Keys.Single()));
        // The frames written as [1,2] are completed, not replaced.
        Assert.Equal("[1,2,3]", news.BaseInfo[(int)RoleProperty.ExtHeadBorder]);
        Assert.Empty(news.Items);

        again.Ask<SyncStateResponse>(new SyncStateRequest());
        // A second sync must bring nothing more, so one message is all there is.
        Assert.Single(again.All<GetRoleChangedDataResponse>());
        var after = Return(guest).Emoticons;
        Assert.Equal([.. before, news.Emoticons.Values.Single()], after);
        Assert.Equal(after.Count, after.Select(sticker => sticker.Id).Distinct().Count());
    }

    /// <summary>They go back to it one day. Maps have no fields, only what is in them.</summary>
    [Fact]
    public void What_a_newer_build_has_written_waits_for_it()
    {
        const string Field = "whatNobodyKnowsYet";
        using var guest = LogIn();
        Earn(guest);
        Change(save =>
        {
            // Numbers the seven records from 0 to 6, so a field that came back in the wrong record
            // would be noticed.
            foreach (var (i, record) in Records(save).Index()) record[Field] = new JsonObject { ["number"] = i };
            // A kind of mail that this build doesn't know must also come back as it was written.
            save["Mails"]![0]!["type"] = "PARCEL";
        });
        using var again = new Guest(Server.Port);
        again.LogIn(guest.Account);
        again.Ask<ChangeSignatureResponse>(new ChangeSignatureRequest { Signature = "Played on" });
        Change(save =>
        {
            // Proves that this build has written the file anew; otherwise the unknown fields would
            // have survived only because nobody touched them.
            Assert.Equal("Played on", $"{save["Signature"]}");
            Assert.Equal(Enumerable.Range(0, 7), Records(save).Select(record => (int)record[Field]!["number"]!));
            Assert.Equal("PARCEL", $"{save["Mails"]![0]!["type"]}");
        });

        void Change(Action<JsonNode> change) => Restart(_ =>
        {
            var save = JsonNode.Parse(File.ReadAllText(FileOf(guest)))!;
            change(save);
            File.WriteAllText(FileOf(guest), save.ToJsonString());
        });
    }

    /// <summary>One of each sort: classes, messages, and messages in lists and maps of messages.</summary>
    static JsonObject[] Records(JsonNode save) =>
    [
        save.AsObject(), save["Follows"]!.AsObject().First().Value!.AsObject(), save["Season"]!.AsObject(), save["DayTasks"]!.AsObject().First().Value!.AsObject(),
        save["Role"]!.AsObject(), save["Role"]!["items"]![0]!.AsObject(), save["Role"]!["badgePageMap"]!["1"]!.AsObject(),
    ];

    [Fact]
    public void A_full_disk_stops_nothing_and_is_made_up_for()
    {
        using var guest = LogIn();
        Directory.CreateDirectory(FileOf(guest) + ".new"); // there the next version would be written
        int gems = Earn(guest);
        Loop.Run(SaveSeconds);
        // The newcomer had no file before, and the blocked save has left none.
        Assert.False(File.Exists(FileOf(guest)));

        Directory.Delete(FileOf(guest) + ".new");
        // Nothing has changed since, so the failed save has to be tried again by itself.
        Loop.Run(SaveSeconds);
        Wait(() => File.Exists(FileOf(guest)));
        Assert.Contains($"\"{guest.Account.account}\"", File.ReadAllText(FileOf(guest)), StringComparison.Ordinal);

        Directory.CreateDirectory(FileOf(guest) + ".new");
        // This change cannot be written, but the version with the gems must stay whole.
        guest.Ask<ChangeSignatureResponse>(new ChangeSignatureRequest { Signature = "Never saved" });
        Restart(_ => Directory.Delete(FileOf(guest) + ".new"));
        Assert.Equal(gems, Gems(Return(guest)));
    }

    /// <summary>
    /// Players lies inside the data folder of the running lobby, so its parent is already in use.
    /// </summary>
    [Fact]
    public void A_second_lobby_keeps_its_hands_off_the_players() =>
        Assert.Contains("--data", Assert.Throws<FolderInUseException>(() => DevLobbyServer.Start(0, Path.GetDirectoryName(Players)!)).Message, StringComparison.Ordinal);

    [Fact]
    public void Half_logins_do_not_keep_the_lobby_from_closing()
    {
        var visitors = Enumerable.Range(0, 8).Select(_ => new TcpClient("127.0.0.1", Server.Port)).ToList();
        // Promises 100 bytes and sends the 8 of \"account=\", so the lobby is left waiting for the
        // rest.
        foreach (var visitor in visitors) visitor.GetStream().Write("POST /login HTTP/1.1\r\nHost: 127.0.0.1\r\nContent-Length: 100\r\n\r\naccount="u8);
        using var guest = LogIn();
        var watch = Stopwatch.StartNew();
        Restart();
        Assert.InRange(watch.Elapsed.TotalSeconds, 0, 3);
        visitors.ForEach(visitor => visitor.Dispose());
    }

    string FileOf(Guest guest) => Path.Combine(Players, $"{guest.Account.account}.json");

    /// <summary>
    /// Redeems a gift code and returns how many gems the guest then has; Single fails if there
    /// isn't exactly one stack.
    /// </summary>
    static int Earn(Guest guest)
    {
        var answer = guest.Ask<UseCdkResponse>(new UseCdkRequest { Cdk = "KNOCKABOUT" });
        return answer.ChangedData.Items.Values.Single(stack => stack.TemplateId == Gem).Count;
    }

    RoleInitView Return(Guest guest)
    {
        using var again = new Guest(Server.Port);
        again.LogIn(guest.Account);
        return again.Role;
    }

    /// <summary>
    /// Gives 0 where the gems are gone, so a loss shows as a wrong number.
    /// </summary>
    static int Gems(RoleInitView role) => role.Items.Where(stack => stack.TemplateId == Gem).Sum(stack => stack.Count);
}
