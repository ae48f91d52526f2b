/*
 * Listens to the events of rules and network and posts a named sound for each. Most handlers only
 * choose a name and hand it to ServerPostSoundEvent, which tells other machines, decides whether
 * this one plays it, and adds the ending for the player's own or somebody else's deed. Music goes
 * another way: PlayMusic remembers the piece that was started last, so that the result can stop it
 * by name. Listeners are hooked on at the start and must come off again when the component is
 * destroyed.
 */
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Sound;
using Knockabout.Engine;
using Knockabout.Match.Actor;
using Knockabout.Match.Arenas;
using Knockabout.Match.Events;
using Knockabout.Match.Rules;
using Knockabout.Match.Setup;

namespace Knockabout.Match.Presentation;

/// <summary>Turns what happens in a match into sound. One serves every match of the process.</summary>
public sealed class IngameSoundManager : Component
{
    const string BattleMusic = "Play_GameBattleNormal_1";

    /// <summary>Only whoever does it hears it: twelve puppets walk, jump and reach out all the time.</summary>
    static readonly HashSet<string> smallMoves =
    [
        "Play_Punch", "Play_JumpUp", "Play_JumpLanded", "Play_Headbutt", "Play_Grab", "Play_Duck", "Play_HandStand", "Play_WalkOrRun",
        "Play_PickUpProp", "Play_EnergyFull", "Play_BeenKilled", "Play_Respawn",
    ];

    /// <summary>The force of blows, as parts of a whole life.</summary>
    const float Tap = 0.14f, Middling = 0.2f, Wallop = 0.25f;

    readonly Dictionary<string, Action<uint, string>> actions = [];
    /// <summary>
    /// The event that started the latest piece; OnPreResult makes the one that stops it from this.
    /// </summary>
    string music = "";

    /// <summary>
    /// Expects the name with "Play_" but without "_1P" or "_3P", as the set holds it.
    /// </summary>
    internal static bool IsSmallMove(string sound) => smallMoves.Contains(sound);

    protected override void OnStart()
    {
        Owner.KeepAcrossScenes();
        Owner.Add<PuppetVoices>();
        RegisterServerSoundEvents();
        RegisterClientSoundEvents();
        PlayMusic(BattleMusic);
        SoundManager.ApplySettings();
    }

    protected override void OnDestroy()
    {
        // The events outlive this object and would go on calling it if its listeners stayed.
        UnregisterServerSoundEvents();
        UnrigisterClientSoundEvents();
    }

    /// <summary>The player's own deeds sound right here, those of others from where they stand. A match for other machines tells them.</summary>
    public void ServerPostSoundEvent(uint groupID, string soundEvent, string playerUID)
    {
        // Comes before the check below, because a server passes the sound on even where it plays
        // none itself.
        if (UIFightData.Role == MatchRole.Server) GameEvents.onServerPostSoundEvent?.Invoke(groupID, soundEvent, playerUID);
        if (!UIFightData.IsLocalGameOrTutorial) return;
        // No player means a sound of the whole match: the name stays as it is, and it comes from
        // no place.
        if (playerUID == "") Audio.Post(soundEvent);
        else if (playerUID == HumanData.currentPlayerUID) Audio.Post(soundEvent + "_1P");
        else if (!smallMoves.Contains(soundEvent) && HumanData.GetHumanController(groupID, playerUID) is { } puppet)
            Audio.Post(soundEvent + "_3P", puppet.Owner);
    }

    /// <summary>A tap doesn't sound like the blow of one's life, on no device: the name says which it was.</summary>
    void PostBlow(uint groupID, string sound, string playerUID)
    {
        // Without a puppet the blow counts as middling and gets no ending. Otherwise 0.1 gives
        // "_Soft", 0.2 nothing and 0.3 "_Hard"; the limits themselves, 0.14 and 0.25, give nothing
        // either. The player's ending follows after that, as in "Play_PunchHit_Soft_1P".
        float force = HumanData.GetHumanController(groupID, playerUID)?.ForceOfBlow ?? Middling;
        ServerPostSoundEvent(groupID, sound + (force < Tap ? "_Soft" : force > Wallop ? "_Hard" : ""), playerUID);
    }

    public void RegisterServerSoundEvents() => HookServer(true);

    public void UnregisterServerSoundEvents() => HookServer(false);

    public void RegisterClientSoundEvents() => HookClient(true);

    public void UnrigisterClientSoundEvents() => HookClient(false);

    /// <summary>
    /// One list serves for both hooking on and taking off, so the two can't drift apart. What is
    /// hooked here must be the same delegate both times: a method of this class or what Play
    /// returns, not a lambda written in place, which would be a new one at each call.
    /// </summary>
    void HookServer(bool isOn)
    {
        HubExtensions.Hook(ref NetworkEventManager.onServerStartToCountDown, OnStartToCountDown, isOn);
        HubExtensions.Hook(ref GameEvents.onServerStartLocalPractice, OnStartLocalPractice, isOn);
        HubExtensions.Hook(ref GameEvents.onStartCombatSuddenDeath, OnSuddenDeath, isOn);
        HubExtensions.Hook(ref GameEvents.onGamePreResult, OnPreResult, isOn);
        HubExtensions.Hook(ref SoundEvents.onServerPostSoundEvent, ServerPostSoundEvent, isOn);

        HubExtensions.Hook(ref GameEvents.onPlayerPunch, Play("Punch"), isOn);
        HubExtensions.Hook(ref GameEvents.onPlayerPunchHit, OnPunchHit, isOn);
        HubExtensions.Hook(ref GameEvents.onPlayerJumpUp, Play("JumpUp"), isOn);
        HubExtensions.Hook(ref GameEvents.onPlayerJumpLanded, Play("JumpLanded"), isOn);
        HubExtensions.Hook(ref GameEvents.onPlayerHeadbutt, Play("Headbutt"), isOn);
        HubExtensions.Hook(ref GameEvents.onPlayerHeadbuttHit, OnHeadbuttHit, isOn);
        HubExtensions.Hook(ref GameEvents.onPlayerGrab, Play("Grab"), isOn);
        HubExtensions.Hook(ref GameEvents.onPlayerGrabHit, Play("GrabHit"), isOn);
        HubExtensions.Hook(ref GameEvents.onPlayerWalkOrRun, Play("WalkOrRun"), isOn);
        HubExtensions.Hook(ref GameEvents.onPlayerKnockedUnconscious, Play("KnockedUnconscious"), isOn);
        HubExtensions.Hook(ref GameEvents.onPlayerPickUpProp, Play("PickUpProp"), isOn);
        HubExtensions.Hook(ref GameEvents.onPlayerEnergyFull, Play("EnergyFull"), isOn);
        HubExtensions.Hook(ref GameEvents.onPlayerBeenKilled, Play("BeenKilled"), isOn);
        HubExtensions.Hook(ref GameEvents.onPlayerRespawn, Play("Respawn"), isOn);

        HubExtensions.Hook(ref GameEvents.onPlayerThrow, OnThrow, isOn);
        HubExtensions.Hook(ref GameEvents.onPlayerDuck, OnDuck, isOn);
        HubExtensions.Hook(ref GameEvents.onPlayerHandStand, OnHandStand, isOn);
        HubExtensions.Hook(ref GameEvents.onPlayerSpinHammer, OnSpinHammer, isOn);
        HubExtensions.Hook(ref GameEvents.onPlayerJetPackBoosting, OnJetPack, isOn);
        HubExtensions.Hook(ref GameEvents.onPlayerThrowBomb, OnThrowBomb, isOn);

        HubExtensions.Hook(ref GameEvents.onArenaWarning, OnArenaWarning, isOn);
        HubExtensions.Hook(ref GameEvents.onNormalPropSpawned, OnNormalPropSpawned, isOn);
        HubExtensions.Hook(ref GameEvents.onPowerPropSpawned, OnPowerPropSpawned, isOn);
        HubExtensions.Hook(ref GameEvents.onPowerPropAboutToSpawn, OnPowerPropAboutToSpawn, isOn);
    }

    /// <summary>
    /// Count-down and sudden death share their handlers with the server's events, so both sides
    /// sound alike.
    /// </summary>
    void HookClient(bool isOn)
    {
        HubExtensions.Hook(ref NetworkEventManager.onClientStartToCountDown, OnStartToCountDown, isOn);
        HubExtensions.Hook(ref NetworkEventManager.onClientGameStarted, OnGameStarted, isOn);
        HubExtensions.Hook(ref NetworkEventManager.onClientStartSuddenDeath, OnSuddenDeath, isOn);
    }

    /// <summary>The same listener for the same sound, so that it can be taken off again.</summary>
    Action<uint, string> Play(string sound) => actions.TryGetValue(sound, out var known)
        ? known
        : actions[sound] = (groupID, playerUID) => ServerPostSoundEvent(groupID, "Play_" + sound, playerUID);

    /// <summary>
    /// Blows that hit go through PostBlow for the ending that tells their force; a punch into the
    /// air has none.
    /// </summary>
    void OnPunchHit(uint groupID, string playerUID) => PostBlow(groupID, "Play_PunchHit", playerUID);

    void OnHeadbuttHit(uint groupID, string playerUID) => PostBlow(groupID, "Play_HeadbuttHit", playerUID);

    void OnThrow(uint groupID, string playerUID, bool isPerson) =>
        ServerPostSoundEvent(groupID, isPerson ? "Play_ThrowPeople" : "Play_Throw", playerUID);

    void OnDuck(uint groupID, string playerUID, bool starts)
    {
        // The event comes for the end of ducking, too, which makes no sound.
        if (starts) ServerPostSoundEvent(groupID, "Play_Duck", playerUID);
    }

    void OnHandStand(uint groupID, string playerUID, bool starts)
    {
        if (starts) ServerPostSoundEvent(groupID, "Play_HandStand", playerUID);
    }

    /// <summary>
    /// This sound goes on until it is stopped, so both ends of the move count. The stopping name
    /// gets the same "_1P" or "_3P" as the starting one and so matches it.
    /// </summary>
    void OnSpinHammer(uint groupID, string playerUID, bool starts) =>
        ServerPostSoundEvent(groupID, starts ? "Play_HammerUse" : "Stop_HammerUse", playerUID);

    void OnJetPack(uint groupID, string playerUID, bool starts) =>
        ServerPostSoundEvent(groupID, starts ? "Play_AirBagUse_Fly" : "Stop_AirBagUse_Fly", playerUID);

    /// <summary>
    /// The name has its "_1P" already; with the thrower's ID it would get a second ending. The
    /// empty player keeps it as written.
    /// </summary>
    void OnThrowBomb(uint groupID, string playerUID) => ServerPostSoundEvent(groupID, "STOP_BOMBUSE_1P", "");

    void OnNormalPropSpawned(uint groupID) => ServerPostSoundEvent(groupID, "Play_NormalPropSpawned", "");

    void OnPowerPropSpawned(uint groupID) => ServerPostSoundEvent(groupID, "Play_PowerPropSpawned", "");

    void OnPowerPropAboutToSpawn(uint groupID) => ServerPostSoundEvent(groupID, "Play_PowerPropAboutToSpawn", "");

    /// <summary>
    /// Posts directly, past ServerPostSoundEvent: a warning has no player, is passed on to nobody
    /// from here and sounds in whatever role this machine has.
    /// </summary>
    static void OnArenaWarning(Warning warning)
    {
        if (warning.Sound is not "") Audio.Post("Warning_" + warning.Sound);
    }

    /// <summary>Leaving a match stops all sound, so each count-down brings the music back.</summary>
    void OnStartToCountDown(uint groupID)
    {
        Audio.Post("Play_GameStart");
        PlayMusic(BattleMusic);
    }

    /// <summary>
    /// Practice begins without the starting signal, only with the music.
    /// </summary>
    void OnStartLocalPractice(uint groupID) => PlayMusic(BattleMusic);

    /// <summary>Whoever comes back into a match has heard no count-down.</summary>
    void OnGameStarted(uint groupID, uint seconds, int goal) => PlayMusic(BattleMusic);

    void OnPreResult(uint groupID)
    {
        // "Play_GameBattleNormal_1" becomes "Stop_GameBattleNormal_1". After a sudden death with
        // its own piece it is the overtime music that stops, as PlayMusic has stored that name.
        Audio.Post(music.Replace("Play_", "Stop_"));
        bool isHappy = UIFightData.BattleResult is GameManagerDemo.Won or GameManagerDemo.ScoresTell; // who only watches cheers with the winners
        Audio.Post(isHappy ? "Play_Victory" : "Play_Defeat");
        if (isHappy) Audio.Post("Play_CrowdCheer");
    }

    /// <summary>
    /// Start music only through here: a piece posted directly would be unknown to OnPreResult and
    /// play on under the result. It doesn't stop the piece before.
    /// </summary>
    void PlayMusic(string piece) => Audio.Post(music = piece);

    void OnSuddenDeath(uint groupID, float seconds)
    {
        // Nobody may be there to answer; the empty name then goes through the same look-up as any
        // other.
        string mapID = GameEvents.GetMapName?.Invoke() ?? "";
        if (SceneStaticData.GetSceneByMapID(mapID) is not { } scene)
        {
            Log.Error("scene == null mapName = " + mapID);
            return;
        }
        // With equal numbers there is no change of music, and what plays goes on.
        if (scene.nervousMusic == scene.overtimeMusic) return;
        // 0 means that the scene has no nervous music to stop. With 2 and 5, nervous piece 2 stops
        // and overtime piece 5 starts; with 0 and 5, only the second happens.
        if (scene.nervousMusic != 0) Audio.Post($"Stop_GameBattleNervous_{scene.nervousMusic}");
        PlayMusic($"Play_GameBattleOvertime_{scene.overtimeMusic}");
    }
}
