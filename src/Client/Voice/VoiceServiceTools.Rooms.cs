using Knockabout.Engine;

namespace Knockabout.Client.Voice;

/// <summary>The room in which one side talks.</summary>
public sealed partial class VoiceServiceTools
{
    enum JoinState { None, readyJoin, Joining, InRoom }

    const int maxJoinTeamRoomTimes = 3;

    JoinState currentJoinState;
    string currentRoomName = "";
    int currentMemberID, currentJoinTeamRoomTimes;
    bool m_isOpenMic, m_isOpenSpeaker;
    Action<bool, int>? _joinCallback;

    public static bool IsInRoom => Instance.currentJoinState == JoinState.InRoom;

    /// <summary>Where the player belongs, also while it can't be reached.</summary>
    public static string Room => Instance.currentRoomName;

    public static int GetMemberID => Instance.currentMemberID;

    /// <param name="callback">With whether the player is in, and their number there; again after each gap in the line.</param>
    public void JoinRoom(string roomName, string playID, Action<bool, int>? callback)
    {
        if (roomName == "" || currentJoinState != JoinState.None)
        {
            Log.Info("房间名为空，或者正在加入房间，返回。");
            return;
        }
        (_joinCallback, currentJoinTeamRoomTimes, currentRoomName) = (callback, 0, roomName);
        currentJoinState = JoinState.readyJoin;
        currentMessageState = MessageState.None;
        JoinTeamRoom();
    }

    /// <summary>Leaves whatever room the player is in, or turns round on the way there.</summary>
    public void QuitRoom(string roomName)
    {
        currentRoomName = "";
        HangUp();
    }

    void HangUp()
    {
        if (currentJoinState == JoinState.None) return;
        Engine.Leave();
        currentJoinState = JoinState.None;
        (m_isOpenMic, m_isOpenSpeaker) = (false, false);
        ReturnToMessages();
    }

    /// <param name="callback">At once, with whether it is open now.</param>
    public void OpenMic(bool isOpen, Action<bool>? callback)
    {
        if (currentJoinState != JoinState.InRoom) return;
        if (isOpen != m_isOpenMic && Engine.OpenMic(isOpen)) m_isOpenMic = isOpen;
        callback?.Invoke(m_isOpenMic);
    }

    public void OpenSpeaker(bool isOpen, Action<bool>? callback)
    {
        if (currentJoinState != JoinState.InRoom) return;
        if (isOpen != m_isOpenSpeaker && Engine.OpenSpeaker(isOpen)) m_isOpenSpeaker = isOpen;
        callback?.Invoke(m_isOpenSpeaker);
    }

    /// <summary>The player doesn't want to hear that member.</summary>
    public void ForbidMemberVoice(int memberID, bool bEnable) => m_voiceEngine?.Mute(memberID, bEnable);

    void JoinTeamRoom()
    {
        while (currentJoinTeamRoomTimes < maxJoinTeamRoomTimes)
        {
            currentJoinTeamRoomTimes++;
            currentJoinState = JoinState.Joining;
            if (Engine.Join(currentRoomName)) return;
        }
        HangUp();
        _joinCallback?.Invoke(false, currentMemberID);
    }

    void OnJoined(bool hasWorked, int member)
    {
        if (!hasWorked)
        {
            Log.Info("加入语音房间失败,准备重新加入。");
            JoinTeamRoom();
            return;
        }
        (currentJoinState, currentMemberID, currentJoinTeamRoomTimes) = (JoinState.InRoom, member, 0);
        // After a gap in the line, in a match too, the switches stand as they stood.
        m_isOpenSpeaker = m_isOpenSpeaker && Engine.OpenSpeaker(true);
        m_isOpenMic = m_isOpenMic && Engine.OpenMic(true);
        _joinCallback?.Invoke(true, member);
    }
}
