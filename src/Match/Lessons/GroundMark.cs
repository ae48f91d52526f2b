/*
 * Draws a lesson's goal from the positions of the moment: three flat discs stacked over the
 * owner's place and, if the current player's puppet is far enough away, an arrow from it to the
 * gold disc's resting edge.
 */
using System.Numerics;
using Knockabout.Engine.Drawing;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Rules;

namespace Knockabout.Match.Lessons;

/// <summary>A golden ring on the ground that throbs, bolder than any ring of the arena's own, and an arrow to it from the player's feet.</summary>
public sealed class GroundMark : Visual
{
    const uint Gold = 0xFFC400, White = 0xFFFFFF;
    const float Density = 0.95f;
    const float AboveGround = 0.06f, Rim = 0.16f, Heart = 0.45f, AroundPlayer = 0.6f, ShortestArrow = 1, ArrowWidth = 0.32f, Throb = 0.08f;

    public float radius = 1;

    protected override void AddTo(DrawList list, float blend)
    {
        var place = Owner.DrawnMatrix(blend).Translation + Vector3.UnitY * AboveGround;
        // Swings between 0.92 and 1.08, and scales only X and Z, so the discs keep their heights.
        float size = 1 + Throb * MathF.Sin(Clock.Beat * MathF.Tau * 1.2f);
        // Each smaller disc lies 0.01 above the one before, or the larger would hide it.
        foreach (var (part, colour, height) in new[] { (radius + Rim, White, 0), (radius, Gold, 0.01f), (radius * Heart, White, 0.02f) })
            list.Add(GroundShape.Circle(part).In(colour, Density), Matrix4x4.CreateScale(size, 1, size) * Matrix4x4.CreateTranslation(place + Vector3.UnitY * height), 0);
        if (HumanData.GetHumanController(UISinglePlayerData.Group, HumanData.currentPlayerUID) is not { } player) return;

        var feet = player._interactionSystem.ball.Owner.DrawnMatrix(blend).Translation;
        var way = (place - feet).Flat;
        // With radius 1 and 4.03 between them, 2.43 remains and rounds to 2.4.
        float length = MathF.Round(way.Length() - radius - AroundPlayer, 1);
        if (length < ShortestArrow) return;
        var ahead = way.Unit;
        // Takes the mark's height, since the ball's centre may be higher or lower.
        var start = feet with { Y = place.Y } + ahead * AroundPlayer;
        // The yaw counts from +Z: ahead (1, 0, 0) gives a quarter turn.
        list.Add(GroundShape.Arrow(ArrowWidth, length).In(Gold, Density), Matrix4x4.CreateRotationY(MathF.Atan2(ahead.X, ahead.Z)) * Matrix4x4.CreateTranslation(start), 0);
    }
}
