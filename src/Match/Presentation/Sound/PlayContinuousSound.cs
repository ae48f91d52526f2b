using Knockabout.Engine.Scenes;

namespace Knockabout.Match.Presentation;

/// <summary>A sound that lasts as long as its object is active.</summary>
public sealed class PlayContinuousSound : Component
{
    public string soundEventNameOnStart = "";
    public string soundEventNameOnDestroy = "";

    protected override void OnEnable() => SoundEvents.onPostLocalSoundEvent?.Invoke(soundEventNameOnStart);

    protected override void OnDisable() => SoundEvents.onPostLocalSoundEvent?.Invoke(soundEventNameOnDestroy);
}
