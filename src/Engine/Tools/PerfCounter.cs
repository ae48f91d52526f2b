/*
 * Measures the frame rate with an endless routine, started on enabling: it notes the picture count
 * and the real time, waits, and turns the differences into a rate for FramesPerSec and, if there
 * is one, the text.
 */
using System.Collections;
using System.Globalization;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Engine.Tools;

/// <summary>Shows how many pictures a second are drawn.</summary>
public sealed class PerfCounter : Component
{
    /// <summary>Seconds for each reading.</summary>
    public float frequency = 4;

    public UIText? uiText;

    public int FramesPerSec { get; private set; }

    protected override void OnEnable()
    {
        uiText ??= Owner.GetInChildren<UIText>();
        StartRoutine(Read());
    }

    IEnumerator Read()
    {
        while (true)
        {
            var (pictures, start) = (UIScreen.Pictures, Clock.RealTime);
            yield return Wait.RealSeconds(frequency);
            // Divided by the time that has passed, not by frequency: 240 pictures in 4.1 s give
            // 59.
            FramesPerSec = (int)Math.Round((UIScreen.Pictures - pictures) / (Clock.RealTime - start));
            uiText?.Text = string.Create(CultureInfo.InvariantCulture, $"fixedDeltaTime {Clock.Step} fps {FramesPerSec}");
        }
    }
}
