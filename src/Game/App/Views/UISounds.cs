/*
 * Posts a sound under its enum member's name; without a listener nothing happens.
 */
using Knockabout.Game.Match;

namespace Knockabout.Game.App;

/// <summary>What screens sound like.</summary>
static class UISounds
{
    public static void Play(SoundEvents.UISoundType sound) => SoundEvents.onPostLocalSoundEvent?.Invoke($"{sound}");

    public static void Play(SoundEvents.UISoundTypeEx sound) => SoundEvents.onPostLocalSoundEvent?.Invoke($"{sound}");
}
