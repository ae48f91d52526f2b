/*
 * Turns match events into voice sounds. While enabled, the component has its handlers hooked to
 * the static GameEvents; each picks a word such as Effort or Pain and passes it on with the
 * player's ids. One Say finds the puppet for those ids, the other builds the sound's name and
 * decides by match role whether to send it out, play it at the puppet or stay silent.
 */
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Sound;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;
using Knockabout.Match.Rules;
using Knockabout.Match.Setup;
using static Knockabout.Match.Events.HubExtensions;

namespace Knockabout.Match.Presentation;

/// <summary>Puppets grunt, wail and laugh, each in the voice of its kind and from where it stands.</summary>
public sealed class PuppetVoices : Component
{
    const string Voice = "Voice_";

    /// <summary>Nobody shouts at every single blow.</summary>
    const int BlowsPerShout = 5;

    /// <summary>First one is afraid for the other, then one laughs.</summary>
    const float BeforeTheLaugh = 0.9f;

    /// <summary>
    /// Punches and headbutts together, by player; a battle result drops the entry, so counting
    /// starts afresh.
    /// </summary>
    readonly Dictionary<string, int> blows = [];

    protected override void OnEnable() => Listen(true);

    protected override void OnDisable() => Listen(false);

    void Listen(bool isOn)
    {
        Hook(ref GameEvents.onPlayerPunch, OnBlow, isOn);
        Hook(ref GameEvents.onPlayerHeadbutt, OnBlow, isOn);
        Hook(ref GameEvents.onPlayerThrow, OnThrow, isOn);
        Hook(ref GameEvents.onPlayerKnockedUnconscious, OnKnockedUnconscious, isOn);
        Hook(ref GameEvents.onGamePlayerDead, OnDead, isOn);
        Hook(ref GameEvents.onPlayerBattleResult, OnResult, isOn);
    }

    void OnBlow(uint groupID, string playerUID)
    {
        // A player without an entry starts from 0, so blows 5, 10 and 15 shout and the four
        // between stay silent.
        int count = blows[playerUID] = blows.GetValueOrDefault(playerUID) + 1;
        if (count % BlowsPerShout == 0) Say("Effort", groupID, playerUID);
    }

    void OnThrow(uint groupID, string playerUID, bool isPerson)
    {
        if (isPerson) Say("Effort", groupID, playerUID);
    }

    void OnKnockedUnconscious(uint groupID, string playerUID) => Say("Pain", groupID, playerUID);

    void OnDead(uint groupID, string playerUID, List<ActorEvents.KillerInfo> killers, bool canRevive)
    {
        Say("Fear", groupID, playerUID);
        // Say looks the killer up only when the delay is over, and stays silent if it finds no
        // puppet then.
        if (killers.Count > 0) CallAfter(BeforeTheLaugh, () => Say("Laugh", groupID, killers[0].killerUID));
    }

    void OnResult(uint groupID, string playerUID, int result)
    {
        blows.Remove(playerUID);
        // Missing player data gives null, which is not false, so there is no cheer without it.
        if (result == GameManagerDemo.Won && HumanData.GetPlayerData(playerUID, groupID)?.GetIsDead() == false) Say("Cheer", groupID, playerUID);
    }

    internal static bool IsVoice(string sound) => sound.StartsWith(Voice, StringComparison.Ordinal);

    static void Say(string what, uint groupID, string playerUID)
    {
        if (HumanData.GetHumanController(groupID, playerUID) is { } puppet) Say(what, puppet);
    }

    public static void Say(string what, HumanController puppet)
    {
        if (UIFightData.Role == MatchRole.Client || RoleStaticData.GetRoleByID(puppet.GetCharacterID()) is not { } role) return; // a client hears it from the host
        // Effort with a roleModel ending in /Bear gives Voice_Effort_Bear.
        string voice = $"{Voice}{what}_{Path.GetFileName(role.roleModel)}";
        if (UIFightData.Role == MatchRole.Server) GameEvents.onServerPostSoundEvent?.Invoke(puppet.GetActorGroupID(), voice, puppet.GetActorUID());
        else Audio.Post(voice, puppet.Owner);
    }
}
