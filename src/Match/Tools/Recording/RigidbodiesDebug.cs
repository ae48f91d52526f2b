using System.Globalization;
using Knockabout.Match.Actor;
using Knockabout.Match.Rules;
using Knockabout.Match.Skills;

namespace Knockabout.Match.Tools;

/// <summary>
/// Says now and then where everybody in a recorded match is, to a tenth of a millimetre. The replay says the same at the
/// same count, up to where it goes another way: there stands who was the first to do so.
/// </summary>
public sealed class RigidbodiesDebug : LockStepFrame
{
    const int StepsBetween = 20;

    int counter;

    /// <summary>Empty until there is something to compare.</summary>
    public static string Text { get; private set; } = "";

    protected override void FixedGameUpdate()
    {
        if (++counter % StepsBetween != 0) return;
        var lines = HumanData.GetAllHumanControllerInGroupID(UISinglePlayerData.Group).Select(human =>
            string.Create(CultureInfo.InvariantCulture, $"{human._humanActor.GetUserName()}: {human.HipsPoint().X:.0000} {human.HipsPoint().Y:.0000} {human.HipsPoint().Z:.0000}"));
        Text = string.Join('\n', lines.Prepend($"counter: {counter}"));
    }

    protected override void OnDestroy() => Text = "";
}
