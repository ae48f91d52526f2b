using System.Numerics;
using static Knockabout.Toybox.Making.Shape;

namespace Knockabout.Toybox.Puppets;

/// <summary>Trunk, arms and legs of one species. Clothes are cut from the same shapes, so all clothes fit all.</summary>
public sealed record Build(Surface Skin, float Girth = 1)
{
    /// <summary>Where upper and lower body meet, under the belt.</summary>
    public const float Waist = 0.665f;

    /// <summary>Colour of the feet, if they differ.</summary>
    public uint? Feet { get; init; }

    /// <summary>The left hand, when it is no mitten.</summary>
    public Shape[] Hand { get; init; } =
    [
        Egg(Bone.HandLeft, 0.285f, 0.575f, 0.005f, 0.092f, 0.104f, 0.098f),
        Cone(Bone.HandLeft, new(0.255f, 0.62f, 0.055f), 0.040f, new(0.205f, 0.60f, 0.115f), 0.037f).Soft(0.02f)
    ];

    /// <summary>A stout puppet grows more to the front than to the sides, where its arms hang.</summary>
    float Breadth => (1 + Girth) / 2;

    public Shape[] Trunk =>
    [
        Egg(Bone.LowerTrunk, 0, 0.75f, 0.015f, 0.248f * Breadth, 0.215f, 0.240f * Girth),
        Egg(Bone.UpperTrunk, 0, 0.95f, 0, 0.180f * Breadth, 0.16f, 0.17f * Girth)
    ];

    /// <summary>Hangs a little outside its bodies, so that it never sinks into the belly.</summary>
    public Shape[] Arm
    {
        get
        {
            Vector3 shoulder = new(0.165f * Breadth, 0.99f, 0), elbow = new(0.262f, 0.84f, 0), wrist = new(0.280f, 0.66f, 0);
            return
            [
                Cone(Bone.UpperArmLeft, shoulder, 0.072f, elbow, 0.064f).Twin,
                Cone(Bone.ForearmLeft, elbow, 0.064f, wrist, 0.056f).Soft(0.02f).Twin,
                .. Hand.Select(shape => shape.Twin)
            ];
        }
    }

    public Shape[] Leg =>
    [
        Cone(Bone.ThighLeft, new(0.105f, 0.50f, 0), 0.118f * Breadth, new(0.105f, 0.35f, 0), 0.106f * Breadth).Soft(0.04f).Twin,
        Cone(Bone.LegLeft, new(0.105f, 0.35f, 0), 0.106f * Breadth, new(0.105f, 0.14f, 0), 0.090f).Soft(0.02f).Twin,
        Egg(Bone.FootLeft, 0.120f, 0.078f, 0.060f, 0.122f, 0.082f, 0.180f).Soft(0.04f).Twin
    ];

    public Shape[] Seat => [.. Trunk, Egg(Bone.Hips, 0, 0.560f, 0, 0.259f * Breadth, 0.208f, 0.240f * Girth)];
}
