using Knockabout.Engine.Scenes;
using Knockabout.Engine.Sound;

namespace Knockabout.Match.Presentation;

/// <summary>A sound that comes from where its object is.</summary>
public sealed class SoundEventObject : Component
{
    /// <summary>Plays from the start until the object is switched off.</summary>
    public bool autoPlay;

    public string playEventName = "";
    /// <summary>Empty where the sound ends by itself.</summary>
    public string stopEventName = "";

    protected override void OnStart()
    {
        if (autoPlay) PlayEvent();
    }

    protected override void OnDisable()
    {
        if (autoPlay) StopEvent();
    }

    public void PlayEvent() => Audio.Post(playEventName, Owner);

    public void StopEvent()
    {
        if (stopEventName != "") Audio.Post(stopEventName, Owner);
    }
}
