/*
 * Runs the whole login against a test lobby in the same process and checks which account the
 * player ends up with and what they are asked or told. A test prepares the lobby or the saved
 * preferences, calls Begin and plays on until the loading percentage reaches 100 or the fake
 * screens have noted something. Coming back is played by clearing IsLogin, closing the connection
 * and calling Begin again, often after a Restart of the lobby. LoginDriver, NetworkManager,
 * UIPlayerData and the preferences are shared state that lasts from one login to the next, so the
 * order of these steps matters.
 */
using System.Text;
using Knockabout.Client.Link;
using Knockabout.Client.Screens;
using Knockabout.Client.Stores;
using Knockabout.Client.Tests.DevLobby;
using Knockabout.Client.Views;
using Knockabout.Data.Helpers;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Settings;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Tests.Link;

public sealed class LoginDriverTests : LobbyGame
{
    readonly FakeScreens screens = new();
    /// <summary>
    /// The last loading percentage shown; 100 is the sign that a login is through.
    /// </summary>
    int percent;

    public LoginDriverTests()
    {
        _ = UIViewManager.Instance; // brings screens of its own
        // Has to come after the view manager is made, which would otherwise put its own screens in
        // place of the fake, and Asked would stay empty.
        NetworkManager.Screens = screens;
        LoginDriver.AccountServer = $"127.0.0.1:{Server.Port}";
        UIEvents.OnLoadingPercentChange += Show;
    }

    public override void Dispose()
    {
        // The event is static: without this, logins in later tests would still call this object
        // and keep it alive.
        UIEvents.OnLoadingPercentChange -= Show;
        base.Dispose();
    }

    [Fact]
    public void The_player_comes_back_to_the_same_account()
    {
        LoginDriver.Instance.Begin();
        Play.Until(() => percent == 100);
        Assert.True(NetworkManager.Instance.IsLogin);
        Assert.NotEqual("", UICommonData.ReconnectToken);
        var account = UIPlayerData.BaseData.UID;
        Play.Until(() => SceneTree.ActiveScene == "LobbyBgDisplay", what: "the lobby's scene, which ends all that runs");
        Play.For(0.1);

        NetworkManager.Instance.IsLogin = false;
        NetworkManager.Instance.CloseNet();
        UICommonData.IsNewSeason = true; // the game closed at what greets players before
        // Emptied so that the account found below can only come from the second login.
        UIPlayerData.BaseData.UID = "";
        LoginDriver.Instance.Begin();
        Play.Until(() => percent == 100);
        Assert.Equal(account, UIPlayerData.BaseData.UID);
        Assert.True(UICommonData.IsNewSeason);
        Assert.Empty(screens.Asked);
    }

    /// <summary>A router had given the host's machine another address, and friends came as newcomers.</summary>
    [Theory]
    [InlineData("rightButton", true, false)]
    [InlineData("leftButton", false, false)]
    [InlineData("rightButton", true, true)] // it has given another friend's lobby the old one
    public void Whoever_finds_the_lobby_at_another_address_may_go_in_as_before(string answer, bool isSame, bool hasSwapped)
    {
        LoginDriver.Instance.Begin();
        Play.Until(() => percent == 100);
        // Both are noted before the restart, since the login to come overwrites the UID and the
        // address is set anew.
        string old = UIPlayerData.BaseData.UID, place = LoginDriver.AccountServer;
        NetworkManager.Instance.IsLogin = false;
        NetworkManager.Instance.CloseNet();
        Restart(port: PortThatNobodyGets()); // the system may give the old one again

        // The first login left 100 here, which could end the wait below before the second one is
        // through.
        percent = 0;
        LoginDriver.AccountServer = $"127.0.0.1:{Server.Port}";
        // The saved key now belongs to some other lobby, and the player must still be recognised
        // as the one who was at the old address.
        if (hasSwapped) Preferences.Set(LoginDriver.AccountKey, "QR10001 of-the-other-lobby");
        LoginDriver.Instance.Begin();
        Answer(answer);
        Play.Until(() => percent == 100);
        Assert.Equal((isSame, isSame ? $"@{place}" : $"@{LoginDriver.AccountServer}"), (old == UIPlayerData.BaseData.UID, PlayerPrefsManager.Lobby));
    }

    /// <summary>Each lobby counts from the same number on, so the talks of one were read in the other.</summary>
    [Fact]
    public void Another_lobby_at_a_known_address_has_notes_of_its_own()
    {
        int port = PortThatNobodyGets();
        // Moves the lobby to a port chosen here, so that the second restart can open a different
        // lobby at exactly the same address.
        Restart(port: port);
        LoginDriver.AccountServer = $"127.0.0.1:{port}";
        LoginDriver.Instance.Begin();
        Play.Until(() => percent == 100);
        var (account, notes) = (UIPlayerData.BaseData.UID, PlayerPrefsManager.Lobby);
        NetworkManager.Instance.IsLogin = false;
        NetworkManager.Instance.CloseNet();
        // With the players' folder gone the lobby knows nobody and gives out its numbers from the
        // start again.
        Restart(players => Directory.Delete(players, recursive: true), port);

        percent = 0;
        LoginDriver.Instance.Begin();
        Answer("rightButton");
        Play.Until(() => percent == 100);
        Assert.Equal(account, UIPlayerData.BaseData.UID);
        // The number is the same but the player is not, so the name under which notes are kept
        // must differ even though address and account agree.
        Assert.NotEqual(notes, PlayerPrefsManager.Lobby);
    }

    /// <summary>For an evening a host opened the lobby with another folder, and every friend had lost their puppets for good.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)] // and the next newcomer gets the same number
    public void Whom_the_lobby_has_lost_comes_back_when_it_finds_them(bool hasLostAll)
    {
        LoginDriver.AccountName = "home";
        LoginDriver.Instance.Begin();
        Play.Until(() => percent == 100);
        // The saved value holds the account's key under the name set above. It is kept here
        // because the newcomer's key takes its place in the preferences.
        string old = UIPlayerData.BaseData.UID, key = Preferences.GetText("Account@home");
        Dictionary<string, byte[]> copies = [];
        ComeBack(players =>
        {
            // A player can have several files whose names begin with the UID. All are copied into
            // memory before they are deleted or spoilt.
            foreach (var version in Directory.GetFiles(players, old + "*"))
            {
                copies[version] = File.ReadAllBytes(version);
                if (hasLostAll) File.Delete(version);
                else File.WriteAllText(version, "a disk that failed");
            }
        });
        Answer("rightButton");
        Play.Until(() => percent == 100);
        var newcomer = UIPlayerData.BaseData.UID;
        // With the files deleted the number is free and the newcomer gets it again. With spoilt
        // files it stays taken, and the newcomer gets another.
        Assert.Equal(hasLostAll, old == newcomer);
        Assert.NotEqual(key, Preferences.GetText("Account@home"));

        ComeBack(players =>
        {
            // The newcomer's files must go before the old ones are written back: when both have
            // the same number, the pattern would match the restored files too and delete them.
            foreach (var version in Directory.GetFiles(players, newcomer + "*")) File.Delete(version);
            foreach (var (version, bytes) in copies) File.WriteAllBytes(version, bytes);
        });
        // No question is answered this time: the old key is found and used without one.
        Play.Until(() => percent == 100);
        // AccountName is static and is put back before the check, so a failed check does not leave
        // it set. The key is read by its full name and does not depend on it.
        LoginDriver.AccountName = null;
        Assert.Equal((old, key), (UIPlayerData.BaseData.UID, Preferences.GetText("Account@home")));
    }

    /// <summary>The same player, after the lobby was closed and something has happened to its players' files.</summary>
    void ComeBack(Action<string> happens)
    {
        NetworkManager.Instance.IsLogin = false;
        NetworkManager.Instance.CloseNet();
        // The lobby also comes back on another port, so the address has to be read from Server
        // after the restart and not before.
        Restart(happens, PortThatNobodyGets());
        percent = 0;
        LoginDriver.AccountServer = $"127.0.0.1:{Server.Port}";
        LoginDriver.Instance.Begin();
    }

    /// <summary>Their settings come from a game that kept no second copy of the key.</summary>
    [Fact]
    public void No_key_goes_when_a_lobby_refuses_it()
    {
        // The value is the account, a blank and then its key. This lobby has never heard of it, so
        // the player comes in as somebody new, and the refused value must be found under a name of
        // its own that ends in the account.
        Preferences.Set(LoginDriver.AccountKey, "QR10077 old");
        LoginDriver.Instance.Begin();
        Play.Until(() => percent == 100);
        Assert.NotEqual("QR10077", UIPlayerData.BaseData.UID);
        Assert.Equal("QR10077 old", Preferences.GetText($"{LoginDriver.AccountKey} QR10077"));
    }

    /// <summary>
    /// Presses a button of the message box, found by its object name. Begin must have been called
    /// before, or the wait for the box has nothing to end it.
    /// </summary>
    static void Answer(string button)
    {
        Play.Until(() => SceneTree.FindAny<UIMessageBox>() is not null, what: "the question");
        Play.For(0.5);
        SceneTree.FindObject(button)!.Get<UIButton>()!.Click();
    }

    [Theory]
    [InlineData("<html>Welcome to our hotel!</html>")]
    [InlineData("{}")]
    public void A_network_that_answers_in_the_lobbys_place_costs_nobody_their_account(string page)
    {
        LoginDriver.AccountName = "home";
        LoginDriver.Instance.Begin();
        Play.Until(() => percent == 100);
        var key = Preferences.GetText("Account@home");
        NetworkManager.Instance.IsLogin = false;
        NetworkManager.Instance.CloseNet();

        // Stands at the address the client asks for its login. One page is no JSON at all, and the
        // other is JSON with nothing in it.
        using var hotel = new PackServer { ["login"] = Encoding.UTF8.GetBytes(page) };
        LoginDriver.AccountServer = $"127.0.0.1:{hotel.Port}";
        LoginDriver.Instance.Begin();
        Play.Until(() => screens.Asked.Count > 0);
        LoginDriver.AccountName = null;
        // Single also demands that the player is told just one thing. The saved key must be the
        // one from before, so the next login at the real lobby can still use it.
        Assert.Equal((NetworkManager.LostText, key), (screens.Asked.Single(), Preferences.GetText("Account@home")));
    }

    [Fact]
    public void The_lobby_hears_who_has_invited_a_newcomer()
    {
        var host = LogIn();
        // Written before Begin, so that the login finds the host's account in bindData and the
        // lobby can send it back as the inviter.
        File.WriteAllText(Path.Combine(Folders.Data, "install.json"), $$"""{"channelCode":"friend","bindData":"{{host.Account.account}}"}""");
        LoginDriver.Instance.Begin();
        Play.Until(() => percent == 100);
        Assert.Equal(host.Account.account, UIPlayerData.BaseData.Inviter);
    }

    [Fact]
    public void Without_a_lobby_the_player_can_try_again()
    {
        Server.Dispose();
        LoginDriver.Instance.Begin();
        Play.Until(() =>
        {
            // Play's seconds are the game's and can pass much faster than real ones, so each round
            // gives the system a moment to report the failed connection.
            Thread.Sleep(1);  // what is not there answers in its own time
            return screens.Asked.Count > 0;
        }, seconds: 1000);

        Restart();
        LoginDriver.AccountServer = $"127.0.0.1:{Server.Port}";
        // Runs the action the login handed over with its question. The address was changed after
        // that question, so trying again has to read it anew.
        screens.Again();
        Play.Until(() => percent == 100);
    }

    [Fact]
    public void A_silent_lobby_is_given_up_after_ten_seconds()
    {
        // The answer would come after 60 seconds. The wait allows 11.5, a little more than the ten
        // after which the client must give up.
        Server.Knobs.AnswerDelay = 60;
        LoginDriver.Instance.Begin();
        Play.Until(() => screens.Asked.Count > 0, seconds: 11.5);
        Assert.Equal([NetworkManager.LostText], screens.Asked);
    }

    [Fact]
    public void A_refusal_is_explained()
    {
        Server.Knobs.RefuseNext("LoginRequest", 105);
        LoginDriver.Instance.Begin();
        Play.Until(() => screens.Asked.Count > 0);
        // The text has to come as a message or a question. Had ShowError been called, the fake
        // would have noted "error 105" instead.
        Assert.Equal(["Error_Code_105"], screens.Asked);
    }

    [Fact]
    public void Whose_account_had_to_make_room_gets_another()
    {
        // The lobby keeps only one newcomer, so the ten who log in after the first player push
        // that account out, and the saved key no longer opens anything.
        Server.Knobs.MostNewcomers = 1;
        LoginDriver.Instance.Begin();
        Play.Until(() => percent == 100);
        var old = UIPlayerData.BaseData.UID;
        NetworkManager.Instance.IsLogin = false;
        NetworkManager.Instance.CloseNet();
        var crowd = Enumerable.Range(0, 10).Select(_ => LogIn()).ToList();

        percent = 0;
        LoginDriver.Instance.Begin();
        Answer("rightButton");
        Play.Until(() => percent == 100);
        Assert.NotEqual(old, UIPlayerData.BaseData.UID);
        // The question came up as a message box of the game and not through the fake screens, so
        // nothing may be noted here.
        Assert.Empty(screens.Asked);
        crowd.ForEach(one => one.Dispose());
    }

    /// <summary>
    /// Keeps only the latest value; whether it was added to an earlier one makes no difference to
    /// the waits.
    /// </summary>
    void Show(int shown, bool isAdded) => percent = shown;
}
