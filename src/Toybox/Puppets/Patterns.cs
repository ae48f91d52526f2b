/*
 * Cuts garments to fit a wearer. The garment methods return a Garment whose Cut runs later, when
 * Dressmaker passes it the Build, so the clothes follow that body's shapes and girth. Cut must put
 * the trunk or seat first, because Dressmaker shaves and decorates lumps[0]; legs, boots and
 * extras come after. From and To are heights on the standing puppet at which lumps are cut off,
 * and lower garments call Feet to fill in what shows below their hem.
 */
using System.Numerics;
using static Knockabout.Toybox.Making.Shape;

namespace Knockabout.Toybox.Puppets;

/// <summary>Patterns from which species' own clothes and all outfits are cut.</summary>
public static class Patterns
{
    /// <summary>
    /// Uppers begin 0.03 below this height and lowers end on it, so any top overlaps any bottom.
    /// Moving one side alone could open a gap.
    /// </summary>
    const float Waist = Build.Waist;

    /// <summary>Bare skin with a stitched patch on the belly.</summary>
    public static Garment Bare(uint belly, uint thread, params Lump[] more) =>
        new(b => [new(b.Skin, [.. b.Trunk, .. b.Arm]) { From = Waist - 0.03f }, .. more], sewn => BellyPatch(sewn, belly, thread));

    /// <param name="sleeve">Height where the sleeve of a hanging arm ends: 0.67 at the wrist, 0.87 above the elbow.</param>
    public static Garment Shirt(Surface cloth, float sleeve, Action<Applique>? badge = null, Patch[]? pattern = null, params Lump[] more) =>
        new(b =>
        [
            new(cloth, [.. b.Trunk, .. b.Arm]) { Grow = 0.013f, From = Waist - 0.03f, ArmFrom = sleeve, Borders = [new(cloth, Bone.ForearmLeft, new(0.277f, sleeve + 0.025f, 0), 0.15f)], Patches = pattern ?? [], Cell = 0.047f },
            new(b.Skin, [.. b.Arm.Where(shape => shape.Bone > Bone.UpperArmRight)]) { ArmTo = sleeve + 0.03f, Cell = 0.046f },
            .. more
        ], badge);

    /// <param name="hem">Height where the legs end: 0.27 at the knee, 0.14 at the ankle.</param>
    /// <param name="boots">Covers the feet.</param>
    public static Garment Trousers(Surface cloth, Surface belt, float hem = 0.27f, Surface? boots = null, Patch[]? pattern = null, params Lump[] more) =>
        new(b =>
        [
            new(cloth, [.. b.Seat, .. b.Leg]) { Grow = 0.013f, From = hem, To = Waist, Borders = boots is null || hem > 0.24f ? [Belt(belt), Hem(cloth, hem)] : [Belt(belt)], Patches = pattern ?? [] },
            .. Feet(b, hem, boots),
            .. more
        ]);

    /// <summary>The lower half of a coat: it follows the thighs.</summary>
    /// <param name="wide">Radius at the hem.</param>
    public static Garment Coat(Surface cloth, float hem, float wide, Surface belt, Surface boots) =>
        new(b =>
        [
            new(cloth, [.. b.Trunk, Cone(Bone.ThighLeft, new(0.05f, 0.51f, 0), 0.205f * b.Girth, new(0.085f, hem, 0), wide * 0.78f).Soft(0.06f).Twin])
                { Grow = 0.013f, From = hem, To = Waist, Borders = [Belt(belt)] },
            .. Feet(b, hem + 0.06f, boots)
        ]);

    /// <summary>A wide round thing that hangs from the hips.</summary>
    public static Garment Bell(Surface cloth, float hem, float wide, Surface? belt = null, Surface? boots = null, int folds = 0, Patch[]? pattern = null, params Lump[] more) =>
        new(b =>
        [
            new(cloth, [.. b.Trunk, Cone(Bone.Hips, new(0, 0.58f, 0), 0.250f * b.Girth, new(0, hem, 0), wide), .. Folds(folds, hem, wide)])
            {
                // From also trims the folds, which reach 0.05 below the hem, so they end level
                // with the cloth.
                Grow = 0.013f, From = hem, To = Waist, Patches = pattern ?? [],
                Borders = [new(cloth, Bone.Hips, new(0, hem + 0.025f, 0), 0.6f), .. belt is { } around ? [Belt(around)] : Array.Empty<Border>()]
            },
            .. Feet(b, hem + 0.06f, boots),
            .. more
        ]);

    public static Lump Collar(uint colour) =>
        new(Surface.Felt(colour), Egg(Bone.UpperTrunk, 0, 1.055f, 0, 0.225f, 0.055f, 0.205f)) { Cell = 0.038f };

    static Border Hem(Surface surface, float height) => new(surface, Bone.LegLeft, new(0.105f, height + 0.025f, 0), 0.17f);

    /// <summary>
    /// Centred 0.03 below the waist, since the cloth it borders stops at the waist.
    /// </summary>
    static Border Belt(Surface surface) => new(surface, Bone.Hips, new(0, Waist - 0.03f, 0), 0.6f, 0.038f, 0.03f);

    /// <summary>
    /// Ridges spread evenly around the skirt, leaning out from 0.7 to 1.12 of its radius. They
    /// start a quarter step round: four folds begin at 22.5 degrees. A count of 0 gives none.
    /// </summary>
    static IEnumerable<Shape> Folds(int count, float hem, float wide) =>
        from i in Enumerable.Range(0, count)
        let side = Solids.Around((i + 0.25f) * MathF.Tau / count) * wide
        select Cone(Bone.Hips, new(side.X * 0.7f, 0.56f, side.Y * 0.7f), 0.08f, new(side.X * 1.12f, hem - 0.05f, side.Y * 1.12f), 0.095f).Soft(0.03f);

    static IEnumerable<Lump> Feet(Build b, float hem, Surface? boots)
    {
        // No hair under cloth.
        Patch covered = new(0, Box(default, 0, hem + 0.5f, 0, 2, 0.5f, 2, 0.01f));
        // Bare legs are left out when boots meet a low hem, as nothing of them would show. With
        // boots and a higher hem they start at 0.18, inside the boots that end at 0.235; without
        // boots, -9 cuts nothing off.
        if (boots is null || hem > 0.24f)
            yield return new(b.Skin, b.Leg)
            {
                Cell = 0.048f,
                From = boots is null ? -9 : 0.18f,
                To = hem + 0.05f,
                Shaved = [covered],
                Patches = b.Feet is { } colour ? [new(colour, new(0, 0.02f, 0.05f), new(0.6f, 0.13f, 0.5f))] : []
            };
        if (boots is { } surface)
            yield return new(surface,
                Cone(Bone.LegLeft, new(0.105f, 0.235f, 0), 0.118f, new(0.105f, 0.12f, 0), 0.108f).Twin,
                Egg(Bone.FootLeft, 0.122f, 0.080f, 0.068f, 0.130f, 0.086f, 0.195f).Soft(0.05f).Twin) { Cell = 0.047f, To = 0.235f, Borders = [Hem(surface, 0.18f)] };
    }

    /// <summary>
    /// Centre and size repeat the area that Dressmaker.SewBody shaves for a badge. Change them
    /// together, or hair will come through the patch or a bald rim will show around it.
    /// </summary>
    static void BellyPatch(Applique sewn, uint belly, uint thread)
    {
        const int Stitches = 22;
        Vector2 centre = new(0, 0.845f);
        Vector2 Edge(float angle, float size) => centre + Solids.Around(angle) * new Vector2(0.155f, 0.135f) * size;
        sewn.Fill(centre, angle => Edge(angle, 1), 0.004f, Surface.Felt(belly));
        for (int i = 0; i < Stitches; i++)
        {
            float angle = i * MathF.Tau / Stitches;
            // Stitches start 0.286 radians apart and cover 0.17, so gaps remain between them. At
            // 0.86 of the size they run just inside the patch's edge.
            sewn.Stitch(0.009f, new(Colour.Rgb(thread), Fuzz: 0.5f), Edge(angle, 0.86f), Edge(angle + 0.17f, 0.86f));
        }
    }
}
