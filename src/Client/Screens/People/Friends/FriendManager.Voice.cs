using Knockabout.Client.Stores;
using Knockabout.Client.Voice;
using static Knockabout.Match.Events.HubExtensions;

namespace Knockabout.Client.Screens;

/// <summary>Whoever is blocked isn't heard in the room of the own side.</summary>
partial class FriendManager
{
    static void ListenToVoices()
    {
        Hook(ref UIEvents.OnUpdateVoiceRoomMemberID, MuteBlocked, false);
        Hook(ref UIEvents.OnUpdateVoiceRoomMemberID, MuteBlocked, true);
    }

    /// <param name="members">By account; those without a number are still on their way.</param>
    static void MuteBlocked(Dictionary<string, int> members)
    {
        foreach (var (account, member) in members)
            if (member > 0) VoiceServiceTools.Instance.ForbidMemberVoice(member, Friends.CheckBlackThisGuy(account));
    }
}
