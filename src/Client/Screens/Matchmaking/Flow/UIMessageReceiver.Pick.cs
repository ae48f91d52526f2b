/*
 * Follows the lobby's messages from an opened room to the start of the fight. OnRoomOpened stores
 * the room and opens the choice of puppets, news of single players then changes the TeamInfo
 * stored there, and OnEverybodyReady takes the final players and enters. ReconnectManager calls
 * TakeRoom and then TakePlayers itself to restore the same state after a gap.
 */
using Knockabout.Client.Link;
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Match.Setup;

namespace Knockabout.Client.Screens;

/// <summary>The choice of puppets, up to the door of the match.</summary>
public sealed partial class UIMessageReceiver
{
    static void ListenToPick()
    {
        Lobby.Keep<MatchResultNotify>(OnRoomOpened);
        Lobby.Keep<SelectBattlePuppetResponse>(OnPuppetRefused);
        Lobby.Keep<BattlePuppetChangeNotify>(OnPuppetSelect);
        Lobby.Keep<VoiceMemberIdChangeNotify>(OnVoiceMember);
        Lobby.Keep<InitPlayerNotify>(OnEverybodyReady);
    }

    static void OnRoomOpened(MatchResultNotify room)
    {
        if (IsPlaying) return;
        DeclineOpenInvitation();
        if (FlowScreens.Phase <= FlowPhase.Team && !UIFightPrepareData.IsRoomHost) UIGuard.ExpectSurprise(); // the press for another seat would be the last word on the puppet
        TakeRoom(room);
        // Chance matches mix everybody anew.
        if (room.Type == WarType.Free) UIFightPrepareData.TeamInformation = null;
        // Comes after TakeRoom, because in the lobby's scene the screen opens within this call.
        FlowScreens.GoTo(FlowPhase.Pick);
    }

    /// <summary>
    /// An empty Ip means the lobby's own address. The seconds count from the moment of this call: a
    /// room taken after a gap with 12 left runs 12 from now.
    /// </summary>
    internal static void TakeRoom(MatchResultNotify room)
    {
        UIFightPrepareData.SetViewFightType(room.Type);
        UIFightPrepareData.FightType = Plain(room.Type);
        (UICommonData.GameServerIP, UICommonData.GameServerPort) = (room.Ip != "" ? room.Ip : UICommonData.LobbyServerIP, room.Port);
        (UIFightPrepareData.GameID, UIFightPrepareData.GroupID, UIFightPrepareData.SceneID) = (room.GameId, room.RoomId, room.SceneId);
        (UIFightPrepareData.SelectRoleTime, UIFightPrepareData.SelectRoleStartTime) = (room.RemainSeconds, (float)Clock.RealTime);
        // Without a camp in the message the earlier TeamType stays.
        if (room.Camp != Camp.None) UIFightPrepareData.TeamType = room.Camp;
        UIFightPrepareData.TeamInfo = new(room.Members);
        UIFightPrepareData.VoiceMembers = new(room.VoiceMembers);
        UIFightData.CurrentRound = room.CurrentRound;
    }

    static void OnPuppetRefused(SelectBattlePuppetResponse answer)
    {
        if (answer.Code != 0) UIUtilities.ShowError(answer.Code);
    }

    static void OnPuppetSelect(BattlePuppetChangeNotify news)
    {
        // News of an account outside TeamInfo is dropped before anything is preloaded or raised.
        if (!UIFightPrepareData.TeamInfo.TryGetValue(news.Account, out var member)) return;
        (member.PuppetId, member.PuppetSelected, member.Ready) = (news.PuppetId, true, news.Ready);
        PreloadManager.PreloadCurtain(news.PuppetId);
        UIEvents.OnPlayerSelectRole?.Invoke(news.Account, news.PuppetId, news.Ready);
    }

    /// <summary>
    /// Builds a new map instead of changing the held one; a second notice for the same account
    /// replaces its id.
    /// </summary>
    static void OnVoiceMember(VoiceMemberIdChangeNotify news) =>
        UIFightPrepareData.VoiceMembers = new(UIFightPrepareData.VoiceMembers) { [news.Account] = news.MemberId };

    static void OnEverybodyReady(InitPlayerNotify start)
    {
        // A start that comes late, say when the player is back in the lobby, is ignored.
        if (FlowScreens.Phase is not (FlowPhase.Pick or FlowPhase.Confirm)) return;
        bool isIn = false;
        // isIn stays false both when Enter returns false and when it throws, so either way leads
        // back.
        Loop.Guard(() => isIn = Enter(start)); // nothing else would lead out of the choice of puppets
        if (isIn) return;
        FlowScreens.GoBack();
        UIMessageBoxToast.Show("Match_017");
    }

    /// <summary>
    /// TakePlayers must come first: EnterOnline reads the GroupID and TeamType that it sets.
    /// </summary>
    static bool Enter(InitPlayerNotify start)
    {
        if (!TakePlayers(start)) return false;
        FlowFight.EnterOnline();
        return true;
    }

    /// <returns>Whether the player is among them. Nobody goes into a match without a puppet.</returns>
    internal static bool TakePlayers(InitPlayerNotify start)
    {
        (UIFightPrepareData.GroupID, UIFightData.Players) = (start.RoomId, [.. start.Players]);
        // By now GroupID and Players are already replaced; only CharacterID and TeamType keep
        // their old values on false.
        if (UIFightData.GetBattleInitView(Me) is not { } own) return false;
        (UICommonData.CharacterID, UIFightPrepareData.TeamType) = (own.PuppetId, own.Camp);
        return true;
    }

    /// <summary>First matches are ranked ones with easier rules.</summary>
    internal static WarType Plain(WarType type) => type == WarType.RankNoviciate ? WarType.Rank : type;
}
