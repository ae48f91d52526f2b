using Knockabout.Engine.Scenes;
using Knockabout.Game.App;

namespace Knockabout.Game.Actor;

/// <summary>
/// Everything that a character can do and suffer, whoever steers it. The only one who changes a character's state during
/// a match, and that only where the match is simulated.
/// </summary>
public sealed partial class HumanController : Component
{
    public HumanActor _humanActor = null!;

    /// <summary>What floats over the head; none without a screen.</summary>
    public IPlayerHud? theUIPlayerHUD;

    public bool initialized;

    /// <summary>Master switch of everything that steers the character.</summary>
    public bool AllowInput = true;

    Action<float, float, float>? _onCharacterEnlarge;
    Action<float, float>? _oncharaterDirectionChanged;

    /// <summary>Binds the character to its record. The first callback comes when the body is there, before this returns.</summary>
    public void Initialize(HumanActor actorModel, Action? onCharacterInitialized = null, Action<float, float, float>? onCharacterEnlarge = null,
        Action<float>? onCharacterEnergyChanged = null, Action<float>? onCharacterStaminaChanged = null,
        Action<float, float>? onCharaterDirectionChanged = null)
    {
        _onCharacterEnlarge = onCharacterEnlarge;
        _onCharacterEnergyChanged = onCharacterEnergyChanged;
        _onCharacterStaminaChanged = onCharacterStaminaChanged;
        _oncharaterDirectionChanged = onCharaterDirectionChanged;
        _humanActor = actorModel;
        actorModel.mHumanController = this;
        InitializeBody();
        initialized = true;
        onCharacterInitialized?.Invoke();
        InitializeLooks();
        ActorEvents.OnActorRequestForceSyncData?.Invoke(HumanData.currentPlayerGroupID);
    }

    partial void InitializeBody();
    partial void InitializeLooks();

    /// <summary>A networked player brings a fresh record for the same character.</summary>
    public void SetActorData(HumanActor? actorData)
    {
        if (actorData is not null) _humanActor.CopyData(actorData);
    }

    public void OnCharacterEnlarge(float inputEnlargeTime, float targetScale, float enlargeDuration)
    {
        if (initialized && UIFightData.IsServerOrLocalGame) _onCharacterEnlarge?.Invoke(inputEnlargeTime, targetScale, enlargeDuration);
    }

    public void OnDirectionChanged(float x, float y) => _oncharaterDirectionChanged?.Invoke(x, y);

    public void ReportTransform() => _humanActor.ReportTransform(Owner);

    public uint GetActorGroupID() => _humanActor._groupID;
    public string GetActorUID() => _humanActor?._uniqueID ?? "";
    public int GetCharacterID() => _humanActor._characterID;
    public int GetRoleBodyID() => _humanActor._roleBodyID;
    public uint GetTeamID() => _humanActor._teamID;
    public string GetPlayerName() => _humanActor._userName;
    public bool IsLocalPlayer => _humanActor is { IsLocalPlayer: true };

    /// <summary>Effects are shown at once, not by way of the network.</summary>
    public static bool ShowLocalEffect => UIFightData.IsLocalGameOrTutorial;
}
