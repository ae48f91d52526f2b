/*
 * Feeds sound parameters from fields chosen by name. OnStart turns the binding texts into
 * controls, looks up their fields once by reflection and starts a routine, which copies the values
 * until the component is destroyed.
 */
using System.Collections;
using System.Reflection;
using Knockabout.Engine;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Sound;

namespace Knockabout.Match.Presentation;

/// <summary>Lets fields of other components steer the sound: copies them into its parameters again and again.</summary>
public sealed class AudioParameterControlManager : Component
{
    /// <summary>What templates bind, on the same object: "BIKE=Speedometer.shown".</summary>
    public string[] bindings = [];

    public List<AudioParameterControl> rtpcControls = [];

    /// <summary>Seconds between two copies.</summary>
    public float updateTimer;

    Routine? copying;

    protected override void OnStart()
    {
        rtpcControls.AddRange(bindings.Select(Bind));
        // GetField finds public fields only. A wrong name, a property or a missing component
        // leaves null, which Copy logs.
        foreach (var control in rtpcControls) control.fieldInfo = control.targetComponent?.GetType().GetField(control.variableName);
        copying = FrameScheduler.Run(Copy());
    }

    protected override void OnDestroy() => copying?.Stop();

    AudioParameterControl Bind(string binding)
    {
        // "BIKE=Speedometer.shown" becomes BIKE, Speedometer and shown: parameter, component type,
        // field. Words that are missing bind nothing, but don't throw.
        string[] words = binding.Split('=', '.');
        return new()
        {
            rtpcName = words[0], variableName = words.ElementAtOrDefault(2) ?? "",
            targetComponent = Owner.GetAll<Component>().FirstOrDefault(component => component.GetType().Name == words.ElementAtOrDefault(1)),
        };
    }

    IEnumerator Copy()
    {
        while (true)
        {
            foreach (var control in rtpcControls) control.Copy();
            // Read anew each round, so a changed interval holds from the next wait on.
            yield return Wait.Seconds(updateTimer);
        }
    }
}

/// <summary>One field that sets one parameter.</summary>
public sealed class AudioParameterControl
{
    public string rtpcName = "";
    public Component? targetComponent;
    public string variableName = "";
    public FieldInfo? fieldInfo;

    public void Copy()
    {
        // The cast unboxes, so the field must be a float: an int would throw. A component that is
        // gone is passed over silently.
        if (rtpcName == "" || fieldInfo is null) Log.Error($"The audio parameter \"{rtpcName}\" is not bound to a field of a component.");
        else if (targetComponent.Exists()) Audio.SetParameter(rtpcName, (float)fieldInfo.GetValue(targetComponent)!);
    }
}
