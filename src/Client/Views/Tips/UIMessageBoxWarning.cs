/*
 * Shows a ribbon message that closes itself after Usual seconds, because Show passes null where
 * the toast passes its duration.
 */
using System.Collections;
using Knockabout.Engine.Scenes;

namespace Knockabout.Client.Views;

/// <summary>A ribbon across the stage, for what concerns everybody.</summary>
public sealed class UIMessageBoxWarning : UIPassingMessage
{
    protected override int Usual => 4;

    public static UIMessageBoxWarning? Show(string mMessage) => Show<UIMessageBoxWarning>(mMessage, null, null, null, MessageBoxButtons.None);

    protected override IEnumerator Pass()
    {
        // Gives up one tick, because duration can be read only after it.
        yield return null;
        yield return Wait.Seconds(duration);
        CloseSelf();
    }
}
