using System.Collections;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Setup;

namespace Knockabout.Match.Actor;

public sealed partial class HumanController
{
    /// <summary>How long a killer stays as big as its kills have made it.</summary>
    public const float ForGood = float.PositiveInfinity;

    const float SecondsBeforeShrinking = 2, SecondsToShrink = 0.15f;

    /// <summary>Each with the time of its end, the latest last: when one is over, the size before comes back.</summary>
    readonly List<(float Size, double End)> growths = [];

    float usualSize = 1;

    /// <summary>Towards which it may still be growing or shrinking.</summary>
    internal float Size => growths is [.., var latest] ? latest.Size : usualSize;

    /// <summary>Grows, and nobody acts meanwhile.</summary>
    public void ExecuteEnlargeEffect(float targetScale, float inputEnlargeTime, float enlargeDuration)
    {
        if (enlargeDuration == ForGood) usualSize = targetScale;
        else growths.Add((targetScale, Clock.Time + enlargeDuration + SecondsBeforeShrinking));
        AddStatus(BaseStatus.nsEnlarge);
        FrameScheduler.Run(Stretch());
        EnlargePlayer(Size, inputEnlargeTime, enlargeDuration);
    }

    /// <summary>While it grows, if it feels it and has no dance to dance.</summary>
    IEnumerator Stretch()
    {
        var moves = _humanAnimation.DoEnlarge();
        while (ContainStatus(BaseStatus.nsEnlarge) && !ContainStatus(BaseStatus.bsDancing) && !_puppet.IsLimp && !IsStiff && moves.MoveNext()) yield return null;
    }

    /// <summary>Here, and on the devices of all who watch.</summary>
    public void EnlargePlayer(float targetScale, float inputEnlargeTime, float enlargeDuration)
    {
        _puppet.DoEnlarge(targetScale, inputEnlargeTime, () => RemoveStatus(BaseStatus.nsEnlarge));
        if (UIFightData.IsServerOrLocalGame) _onCharacterEnlarge?.Invoke(inputEnlargeTime, targetScale, enlargeDuration);
    }

    internal void DelayedRestoreToNormalSize()
    {
        for (int i = 0; i < growths.Count; i++) growths[i] = growths[i] with { End = Math.Min(growths[i].End, Clock.Time + SecondsBeforeShrinking) };
    }

    void UpdateSize()
    {
        float before = Size;
        if (growths.RemoveAll(growth => growth.End <= Clock.Time) > 0 && Size != before) EnlargePlayer(Size, SecondsToShrink, ForGood);
    }
}
