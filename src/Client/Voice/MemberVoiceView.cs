using Knockabout.Client.Stores;
using Knockabout.Engine.Scenes;

namespace Knockabout.Client.Voice;

/// <summary>Lights a sign beside a face while that player speaks.</summary>
public sealed class MemberVoiceView : Component
{
    string _uid = "";
    SceneObject? icon;

    public void Show(string userID, SceneObject sign)
    {
        (_uid, icon) = (userID, sign);
        sign.Active = false;
    }

    protected override void OnCreate() => UIEvents.OnMemberVoice += OnMemberVoice;

    protected override void OnDestroy() => UIEvents.OnMemberVoice -= OnMemberVoice;

    /// <param name="members">Pairs of a member and whether they speak.</param>
    void OnMemberVoice(int[] members, int count)
    {
        if (icon is null) return;
        icon.Active = UIFightPrepareData.VoiceMembers.TryGetValue(_uid, out int own)
            && members.Chunk(2).Take(count).Any(member => member[0] == own && member[1] != 0);
    }
}
