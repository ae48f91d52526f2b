/*
 * Runs a game client that is steered by lines of text. Run prepares folder, settings and server,
 * loads the account scene and adds Act to the end phase of the loop. A background thread does
 * nothing but queue orders, and Act carries them out within the loop. Once the player has arrived
 * in the lobby or a match, Act obeys what is queued, tells the state if it has changed, and at
 * intervals of at least 0.4 seconds steers the puppet and presses at most one button from the
 * list.
 */
using System.Collections.Concurrent;
using System.Globalization;
using System.Numerics;
using Google.Protobuf;
using Knockabout.Client.Link;
using Knockabout.Client.Screens;
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Engine.Input;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Settings;
using Knockabout.Engine.Ui;
using Knockabout.Match.Actor;
using Knockabout.Match.Net;
using Knockabout.Match.Setup;
using Knockabout.Protocol;
using Knockabout.Toybox;

namespace Knockabout.Bench;

/// <summary>
/// A whole game without a window, played by somebody who says yes to everything: invitations, rivals, results. What else
/// they do is told by lines on the standard input; what happens to them stands on the standard output.
/// </summary>
static class Friend
{
    public const string Switch = "friend";

    const double Reaction = 0.4;

    /// <summary>Pressed wherever it can be: a screen and its button.</summary>
    static readonly (string Screen, string Button)[] yes =
    [
        (UINames.UIMatchInvite, "acceptButton"), (UINames.UIMatchConfirm, "_okButton"), (UINames.UISelectRole, "iconImage"), (UINames.UISelectRole, "okButton"),
        (UINames.UIRankChange, "_background"), (UINames.UIFightResultAward, "nextButton"), (UINames.UIFightRankResult, "_returnButton"),
        (UINames.UIMatchTeam, "_readyButton"), (UINames.UIMessageBox, "rightButton"),
        (UINames.UIGetNewBox, "_background"), (UINames.UIMessageBoxFollow, "refuseButton"),
    ];

    /// <summary>
    /// The one field that both threads use, hence a concurrent queue: Listen fills it, Act empties
    /// it.
    /// </summary>
    static readonly ConcurrentQueue<string[]> orders = new();
    /// <summary>
    /// Screens that Press leaves alone until "accept" names them again. The order "press" does not
    /// ask this set.
    /// </summary>
    static readonly HashSet<string> refused = [];
    /// <summary>
    /// The state as last written, so that Tell speaks only when something has changed.
    /// </summary>
    static string told = "";
    static bool hasArrived;
    static double next;
    /// <summary>
    /// Counts on from call to call, so a screen pressed just now comes round again only after the
    /// others had their turn.
    /// </summary>
    static int turn;

    /// <param name="words">The switch, the lobby's place, and a folder of their own.</param>
    public static int Run(string[] words)
    {
        Folders.Data = words[2];
        using var kept = Preferences.Keep();
        Toys.Register();
        GameSettings.InitParam();
        LoginDriver.AccountServer = words[1];
        SceneTree.Load("Account");
        new Thread(Listen) { IsBackground = true }.Start();
        Loop.Add(Phase.End, Act);
        new Pace().PlayUntilTheEnd();
        SceneTree.Quit();
        return 0;
    }

    static void Listen()
    {
        while (Console.In.ReadLine() is { } line) orders.Enqueue(line.Split(' '));
        // ReadLine gives null when the input is closed, and that quits too, so the game does not
        // outlive whoever writes its orders.
        orders.Enqueue(["quit"]);
    }

    static void Act()
    {
        // Stays true once set, so closing the main view later stops nothing. Orders that come
        // before are not lost but wait in the queue.
        hasArrived |= UIViewManager.Instance.IsViewOpen(UINames.UIMain) || UICommonData.GameType != default;
        if (!hasArrived) return;
        while (orders.TryDequeue(out var order)) Obey(order);
        Tell();
        // Orders and news above go at each call; only steering and pressing wait. After a press at
        // 10.0 the next comes with the first call at 10.4 or later.
        if (Clock.RealTime < next) return;
        next = Clock.RealTime + Reaction;
        Steer();
        var (screen, button) = yes[turn++ % yes.Length];
        // Tries each of the 11 entries at most once and stops at the first that can be pressed. If
        // none can, turn has moved on by 12, so the next search begins one entry further.
        for (int i = 0; i < yes.Length && !Press(screen, button); i++) (screen, button) = yes[turn++ % yes.Length];
    }

    static bool Press(string screen, string button)
    {
        // Find goes by the button's name and knows nothing of its screen, so the screen has to be
        // checked for itself.
        if (refused.Contains(screen) || !UIViewManager.Instance.IsViewOpen(screen) || Find(button) is not { Interactable: true, Owner.IsActive: true } found) return false;
        found.Click();
        return true;
    }

    static UIButton? Find(string name) => SceneTree.FindObject(name)?.Get<UIButton>();

    static void Obey(string[] order)
    {
        // An order that fits no case, by its word or its number of words, is dropped without an
        // answer: "rename Ann Lee" has three parts and does nothing.
        switch (order)
        {
            case ["quit"]: Loop.End(); break;
            case ["room"]: Lobby.Send(new CreateRoomRequest()); break;
            case ["team"]: Lobby.Send(new CreateTeamRequest { Type = WarType.Rank }); break;
            case ["invite", var account]:
                // Somebody in a room invites to the room. The cast gives both kinds of request the
                // common type that the choice needs.
                Lobby.Send(UIFightPrepareData.RoomInformation is null ? new InvitePlayerRequest { Account = account } : (IMessage)new InvitePlayerForRoomRequest { Account = account });
                break;
            case ["follow", var account]: Lobby.Send(new AcceptFollowApplyRequest { Account = account }); break;
            case ["rename", var name]: Lobby.Send(new ChangeNicknameRequest { Nickname = name }); break;
            // The text was split at its spaces; joining the rest with spaces gives it back as it
            // was typed.
            case ["say", var account, .. var words]: ChatSystemData.Instance.SendChatMessage(account, string.Join(' ', words), ChatChannel.Friendchannel); break;
            case ["start"]: Lobby.Send(new MatchRoomRequest { Type = WarType.Rank }); break;
            case ["refuse", var screen]: refused.Add(screen); break;
            case ["accept", var screen]: refused.Remove(screen); break;
            // Asks neither for an open screen nor for an active button, as Press does: "yes" means
            // that the button was found and clicked.
            case ["press", var button]: Say($"pressed {button}: {(Find(button) is { } found && Click(found) ? "yes" : "not there")}"); break;
            case ["escape"]:
                Devices.Post(new KeyEvent(Key.Escape, true));
                Devices.Post(new KeyEvent(Key.Escape, false));
                break;
            case ["die"]: GameNetworkManager.Instance.Client?.SendToHost(new C2SRequestServerKillSelf { uniqueID = HumanData.currentPlayerUID }); break;
            case ["places"]:
                Say($"places {string.Join(' ', HumanData.GetPlayers(HumanData.currentPlayerGroupID).Select(actor => actor.GetMatchScore()).OrderBy(score => score.playerUID).Select(score => $"{score.playerUID}:{score.deathRank}/{score.killScore}"))}");
                break;
            case ["memory"]: Say($"memory {GC.GetTotalMemory(forceFullCollection: true) / 1e6:0.0}"); break;
            // Reads the names from the fields of UINames, so a screen added there is told without
            // a change here.
            case ["views"]: Say($"views {string.Join(' ', typeof(UINames).GetFields().Select(f => $"{f.GetValue(null)}").Where(UIViewManager.Instance.IsViewOpen))}"); break;
        }
    }

    /// <summary>
    /// Gives true so that a click can stand in the condition of "press".
    /// </summary>
    static bool Click(UIButton button)
    {
        button.Click();
        return true;
    }

    static HumanController? Own => HumanData.GetHumanController(HumanData.currentPlayerGroupID, HumanData.currentPlayerUID);

    static Vector3 wasAt;
    static double walked;

    /// <summary>To and fro; what comes of it is told with the rest.</summary>
    static void Steer()
    {
        // Without a puppet that takes input no key is sent, and walked keeps its last value.
        if (Own is not { } own || own.Get<HumanInputHandler>() is null) return;
        var place = own._interactionSystem.hips.Position;
        // A fading sum: each turn keeps four fifths of the old and adds 3 at most, so a leap to
        // another place counts little and the sum stays below 15. After a single 3, nine turns of
        // standing still bring it to about 0.4, and Tell says moves=no.
        walked = 0.8 * walked + Math.Min(Vector3.Distance(place, wasAt), 3);
        wasAt = place;
        // Even seconds go right, odd ones left. Both keys are sent each time, so that one is let
        // go when the other goes down.
        bool goesRight = (int)Clock.RealTime % 2 == 0;
        Devices.Post(new KeyEvent(Key.D, goesRight));
        Devices.Post(new KeyEvent(Key.A, !goesRight));
    }

    static void Tell()
    {
        var toast = SceneTree.FindAny<UIMessageBoxToast>()?.message?.Text ?? "";
        var question = SceneTree.FindAny<UIMessageBox>()?.message?.Text ?? "";
        // For "with", a team counts before a room, and robots are left out only in a room; with
        // neither it is 0.
        var now = string.Create(CultureInfo.InvariantCulture,
            $"{UIPlayerData.BaseData.UID} {UICommonData.GameType} {UIFightData.Kind} {UIFightData.GameState} with={UIFightPrepareData.TeamInformation?.Members.Count ?? UIFightPrepareData.RoomInformation?.Members.Count(member => !member.IsRobot) ?? 0} puppets={HumanData.GetAllHumanControllerInGroupID(HumanData.currentPlayerGroupID).Count} moves={(walked > 0.5 ? "yes" : "no")} {(toast == "" ? "" : $"toast \"{toast}\" ")}{(question == "" ? "" : $"asks \"{question}\"")}");
        if (now == told) return;
        told = now;
        Say(now);
    }

    /// <summary>
    /// The mark and the time stand before each line, with a decimal point whatever the machine's
    /// language, so a reader can pick the lines out and parse them.
    /// </summary>
    static void Say(string what) => Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"@ {Clock.RealTime:0.0} {what}"));
}
