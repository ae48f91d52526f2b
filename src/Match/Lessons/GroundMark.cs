using System.Numerics;
using Knockabout.Engine.Drawing;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Rules;

namespace Knockabout.Match.Lessons;

/// <summary>A glowing ring on the ground that throbs, and an arrow to it from the player's feet.</summary>
public sealed class GroundMark : Visual
{
    const uint Orange = 0xFF8A1F;
    const float Density = 0.6f;
    const float AboveGround = 0.06f, AroundPlayer = 0.6f, ShortestArrow = 1.2f, ArrowWidth = 0.32f, Throb = 0.08f;

    public float radius = 1;

    protected override void AddTo(DrawList list, float blend)
    {
        var place = Owner.DrawnMatrix(blend).Translation + Vector3.UnitY * AboveGround;
        float size = 1 + Throb * MathF.Sin(Clock.Beat * MathF.Tau * 1.2f);
        list.Add(GroundShape.Circle(radius).In(Orange, Density), Matrix4x4.CreateScale(size, 1, size) * Matrix4x4.CreateTranslation(place), 0);
        if (HumanData.GetHumanController(UISinglePlayerData.Group, HumanData.currentPlayerUID) is not { } player) return;

        var feet = player._interactionSystem.ball.Owner.DrawnMatrix(blend).Translation;
        var way = (place - feet).Flat;
        float length = MathF.Round(way.Length() - radius - AroundPlayer, 1);
        if (length < ShortestArrow) return;
        var ahead = way.Unit;
        var start = feet with { Y = place.Y } + ahead * AroundPlayer;
        list.Add(GroundShape.Arrow(ArrowWidth, length).In(Orange, Density), Matrix4x4.CreateRotationY(MathF.Atan2(ahead.X, ahead.Z)) * Matrix4x4.CreateTranslation(start), 0);
    }
}
