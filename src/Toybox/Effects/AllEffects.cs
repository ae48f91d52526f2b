/*
 * Describes the game's particle effects as data: each is a list of emitters, built once when the
 * class is initialised and kept in a public field for callers to share. The private helpers at the
 * end build recurring parts, which an effect takes as they are, adjusts using with, or combines
 * with emitters of its own. Find looks a field up by reflection, so the field names serve as keys:
 * case counts, only public fields are seen, and a name that leads to no Effect throws
 * KeyNotFoundException. Renaming a field therefore breaks callers that ask for it by text, without
 * a compile error.
 */
using System.Numerics;
using static Knockabout.Toybox.Effects.Particles;

namespace Knockabout.Toybox.Effects;

/// <summary>Every effect of the game. Place them where the comment says; +y is up.</summary>
public static class AllEffects
{
    /// <summary>
    /// Written as 0xRRGGBB. Being constants, they can be used anywhere in the class, whereas the
    /// arrays and vectors below depend on the order of initialisation.
    /// </summary>
    const uint White = 0xFFFFFF, Gold = 0xFFC93C, Red = 0xFF5A4F, Green = 0x3DDC97, Blue = 0x56C1FF, Violet = 0x8B6CFF, Pink = 0xFF8FB4;
    /// <summary>
    /// Static fields are initialised from top to bottom. These tables and vectors must stay above
    /// the effects, because an effect moved before them would be built with a null array or with
    /// vectors of zeros. The same holds for effects that reach them through Punch, Blast or Shock.
    /// This table colours the paper of Blast and of ConfettiRain.
    /// </summary>
    static readonly uint[] party = [Gold, Red, Green, Blue, Violet, Pink];
    /// <summary>
    /// Three warm tones, from light to darker, for what is whirled up from the floor. PunchHuge,
    /// Landing, FloorWave, Running and Jet use them, so a change here recolours all five.
    /// </summary>
    static readonly uint[] dust = [0xFFF3DF, 0xF6E2C4, 0xEAD0AC];
    /// <summary>
    /// Four stages over a particle's life. As Sizes, pop starts at 0.35, overshoots to 1.05,
    /// settles at 1 and vanishes, while shrink starts full and only gets smaller. As Opacity, fade
    /// stays full for two stages, then drops to 0.6 and 0. Sizes are factors of an emitter's Size:
    /// a star of 0.75 with pop is largest at about 0.79.
    /// </summary>
    static readonly Vector4 pop = new(0.35f, 1.05f, 1, 0), fade = new(1, 1, 0.6f, 0), shrink = new(1, 0.8f, 0.45f, 0);

    // Hits, at the point that was hit.

    public static readonly Effect PunchLight = Punch(0.55f, 3, 0.28f);
    /// <summary>
    /// Traced through Punch: a flash of 0.95, six stars of about 0.21 that live for 0.61, and
    /// twelve streaks of 0.57 that live for 0.25.
    /// </summary>
    public static readonly Effect PunchHard = Punch(0.95f, 6, 0.36f);
    /// <summary>
    /// Takes the three emitters out of a Punch and adds two more, five in all. Only the emitters
    /// are carried over into the new Effect, so a setting of the Effect itself, such as Loops,
    /// would have to be given again here. The stars outlast the rest with 0.46 * 1.7 = 0.78,
    /// against 0.4 for the ring and 0.6 for the puffs.
    /// </summary>
    public static readonly Effect PunchHuge = new([.. Punch(1.5f, 10, 0.46f).Emitters, Shock(2.4f, White, 0.4f), Puffs(8, 0.32f, 2.2f, dust)]);

    /// <summary>
    /// The lives are staggered: 0.28 for the halos, 0.35 for the star and 0.55 for the bolts, so
    /// the bolts are the last to be seen. The halos grow from 0.2 to their full 1.35 while fade
    /// takes them out, and so seem to spread from the blow, whereas the star pops up and shrinks
    /// away in place.
    /// </summary>
    public static readonly Effect HeadButt = new(
        new Emitter(Halo, 3, 0.28f) { During = 0.14f, Size = 1.35f, Sizes = new(0.2f, 0.65f, 0.9f, 1), Vary = 0, Facing = Facing.Viewer, Colours = [Gold, White, Red],
            Opacity = fade },
        new Emitter(Star, 1, 0.35f) { Size = 0.75f, Sizes = pop, Facing = Facing.Viewer, Vary = 0, Spin = 0.25f, Colours = [Gold] },
        new Emitter(Bolt, 7, 0.55f) { Size = 0.3f, Scatter = 3.2f, Drag = 4, Facing = Facing.Flight, Colours = [Red, White, Violet] });

    /// <summary>Above the head.</summary>
    public static readonly Effect KnockedOut = new(
        new Emitter(Star, 4, 0) { Vary = 0, Ring = 0.36f, Orbit = 0.55f, Size = 0.22f, Sizes = Vector4.One, Facing = Facing.Viewer, Colours = [Gold] },
        new Emitter(Twinkle, 6, 0.7f) { Ring = 0.36f, Orbit = 0.5f, Size = 0.10f, Speed = new(0, 0.15f, 0), Facing = Facing.Viewer,
            Colours = [White, Pink] }) { Loops = true };

    // Blasts.

    public static readonly Effect BlastSmall = Blast(0.8f, 12, 18);
    /// <summary>
    /// Twice the size of BlastSmall, so its flash of 2.88, puffs of 1.28 and ring of 4.8 are
    /// doubled too. The puffs go from 12 to 22 and the papers from 18 to 60, as the counts are
    /// given separately. It lasts no longer, because Blast keeps its times fixed.
    /// </summary>
    public static readonly Effect BlastBig = Blast(1.6f, 22, 60);

    // Dust, on the ground.

    public static readonly Effect Landing = new(
        Haze(12, 0.6f) with { Ring = 0.25f, Outward = 2.4f, Speed = new(0, 0.5f, 0), Drag = 4, Gravity = -0.4f, Lands = true, Size = 0.36f, Colours = dust },
        Shock(1.7f, White, 0.35f));

    /// <summary>A metre in radius.</summary>
    public static readonly Effect FloorWave = new(
        Haze(20, 0.5f) with { Ring = 0.15f, Outward = 2.6f, Drag = 2.5f, Speed = new(0, 0.15f, 0), Lands = true, Size = 0.13f, Colours = dust },
        Shock(2, White, 0.4f));

    /// <summary>
    /// Starts from Haze and replaces only what is named, so Vary, Whirl, Opacity and Hollow still
    /// come from there, and a change in Haze shows here as well. Loops belongs to the Effect and
    /// therefore stands outside the emitter's brackets. The Wake is the one that Jet's dust uses;
    /// ThrownTrail has Wake.Flying instead.
    /// </summary>
    public static readonly Effect Running = new(
        Haze(9, 0.55f) with { Room = new(0.08f, 0, 0.08f), Speed = new(0, 0.6f, 0), Lands = true, Size = 0.30f, Sizes = new(0.5f, 1, 0.7f, 0), Colours = dust,
            Wake = Wake.Running }) { Loops = true };

    // Arrivals, on the ground.

    public static readonly Effect BoxArrives = Arrival(1.3f, 2.6f, Gold, [White, 0xFFF0A8]);
    /// <summary>
    /// The largest of the three arrivals: the inner column is 1.9 * 0.6 = 1.14 wide, the sparks
    /// start at 0.855 from the middle and the ring runs out to 3.23. The tone reaches both columns
    /// and the ring, while the sparks have their own colours.
    /// </summary>
    public static readonly Effect PowerBoxArrives = Arrival(1.9f, 3.4f, 0xFF04C4, [White, Pink]); // in the colour of an unhurt one
    /// <summary>
    /// Lies between the two boxes in size: an inner column of 0.9, sparks at 0.675 and a ring of
    /// 2.55.
    /// </summary>
    public static readonly Effect PuppetArrives = Arrival(1.5f, 3.0f, Blue, [White, Pink]);

    // Round a puppet, at its feet.

    public static readonly Effect Healing = new(
        new Emitter(Plus, 14, 0.9f) { During = 0.5f, Ring = 0.5f, Speed = new(0, 1.6f, 0), Size = 0.24f, Sizes = pop, Orbit = 0.2f, Facing = Facing.Viewer,
            Colours = [0x25C983, 0x8FF0C4] },
        Column(1.4f, 1.5f, Green, 1.1f),
        Shock(1.6f, Green, 0.7f));

    /// <summary>
    /// Built like Healing, from signs that rise, a column and a ring on the ground, but its bolts
    /// circle much faster, with an Orbit of 0.9 against 0.2. A bolt that climbs at 1.6 for 0.8 gets
    /// about 1.28 high and so goes out below the top of the column at 1.5.
    /// </summary>
    public static readonly Effect FullEnergy = new(
        new Emitter(Bolt, 10, 0.8f) { During = 0.4f, Ring = 0.56f, Speed = new(0, 1.6f, 0), Orbit = 0.9f, Size = 0.34f, Sizes = pop, Facing = Facing.Viewer,
            Colours = [Gold, 0xFFE88A] },
        Column(1.5f, 1.5f, Gold, 1.0f),
        Shock(2.0f, Gold, 0.5f));

    /// <summary>Round a statue of ice; the ground is at the origin.</summary>
    public static readonly Effect Ice = new(
        new Emitter(IceBlock, 1, 0) { Vary = 0, Size = 1, Sizes = Vector4.One, Facing = Facing.Still, Colours = [0x9FE4FF], Opacity = new(0.8f, 0.8f, 0.8f, 0.8f),
            Hollow = 0.5f },
        new Emitter(Puff, 9, 0) { From = new(0, 1.62f, 0), Room = new(0.34f, 0.02f, 0.26f), Size = 0.36f, Sizes = Vector4.One, Facing = Facing.Still },
        new Emitter(Puff, 10, 0) { Ring = 0.52f, Size = 0.26f, Sizes = Vector4.One, Facing = Facing.Still },
        new Emitter(Twinkle, 7, 1.0f) { From = new(0, 0.9f, 0.45f), Room = new(0.5f, 0.7f, 0.05f), Size = 0.16f, Facing = Facing.Viewer,
            Sizes = new(0, 1, 0.6f, 0) }) { Loops = true };

    /// <summary>
    /// Has the ground at its origin like Ice, so it can be placed where the statue stood; From
    /// lifts the shards and puffs to the height of the body, while the ring stays on the floor. It
    /// has no Loops, unlike Ice. The first shard colour is that of the ice block, and has to be
    /// changed together with it. The shards keep their full size for two stages and shrink to
    /// nothing only at the end.
    /// </summary>
    public static readonly Effect IceBreaks = new(
        new Emitter(Shard, 30, 1.0f) { From = new(0, 0.8f, 0), Room = new(0.35f, 0.7f, 0.3f), Outward = 2.4f, Speed = new(0, 2.4f, 0), Gravity = 9, Lands = true,
            Spin = 1.2f, Size = 0.27f, Vary = 0.45f, Sizes = new(1, 1, 0.8f, 0), Colours = [0x9FE4FF, 0xD6F5FF, 0x5FC4F5] },
        Puffs(8, 0.4f, 1.8f, [White, 0xE3F7FF]) with { From = new(0, 0.6f, 0) },
        Shock(2.2f, White, 0.4f));

    /// <summary>
    /// The drops go up at 1.7 against a gravity of 6, so they are highest after about 0.28, some
    /// 0.24 above their start. After their life of 0.5 they are still about 0.1 above it, and
    /// vanish on the way down without reaching the ground.
    /// </summary>
    public static readonly Effect Sweat = new(
        new Emitter(Drop, 7, 0.5f) { Vary = 0.2f, Ring = 0.36f, Outward = 1.3f, Speed = new(0, 1.7f, 0), Gravity = 6, Size = 0.2f, Facing = Facing.Flight,
            Colours = [0x8FDCFF, 0xC8EEFF] }) { Loops = true };

    /// <summary>Above the head of somebody who sleeps for a moment.</summary>
    public static readonly Effect Nap = new(
        new Emitter(Zed, 3, 1.1f) { During = 0.9f, Vary = 0, Speed = new(0.6f, 1.5f, 0), Size = 0.3f, Sizes = pop, Facing = Facing.Viewer,
            Colours = [Blue, 0xBFE6FF, White] });

    /// <summary>
    /// Has no Loops, so it is a single shower of eight. At 0.85 for a life of 1.2 a heart climbs
    /// about 1, swaying a little, and pop makes it swell quickly and then shrink to nothing.
    /// </summary>
    public static readonly Effect Hearts = new(
        new Emitter(Heart, 8, 1.2f) { During = 0.7f, Ring = 0.3f, Speed = new(0, 0.85f, 0), Sway = 0.06f, Size = 0.32f, Sizes = pop, Facing = Facing.Viewer,
            Colours = [0xFF5C86, Pink, Red] });

    /// <summary>On somebody who burns, from the belt up.</summary>
    public static readonly Effect Burning = new(
        new Emitter(Flame, 22, 0.5f) { Ring = 0.42f, Room = new(0.06f, 0.5f, 0.06f), Speed = new(0, 1.7f, 0), Outward = -0.35f, Size = 0.55f, Sizes = new(0.6f, 1, 0.7f, 0),
            Facing = Facing.Flight, Colours = [Gold, 0xFF9420, 0xF4511E, 0xB3200E], Fades = true },
        new Emitter(Spark, 12, 0.9f) { Ring = 0.25f, Room = new(0.1f, 0.4f, 0.1f), Speed = new(0, 2.1f, 0), Sway = 0.12f, Size = 0.05f, Colours = [Gold, 0xFF8A2A] },
        Haze(4, 1.0f) with { Room = new(0.15f, 0, 0.15f), From = new(0, 1.0f, 0), Speed = new(0, 1.2f, 0), Size = 0.3f, Colours = [0x5A4A60, 0x9A88A8], Fades = true }) { Loops = true };

    // Out of a puppet's skin.

    public static readonly Effect SkinFlames = new(
        new Emitter(Flame, 60, 0.42f) { OnSkin = true, Speed = new(0, 1.1f, 0), Outward = 0.25f, Size = 0.3f, Sizes = new(0.5f, 1, 0.7f, 0), Facing = Facing.Flight,
            Colours = [Gold, 0xFF9420, 0xF4511E, 0xB3200E], Fades = true }) { Loops = true };

    /// <summary>
    /// As in the other effects with OnSkin, neither From, Ring nor Room is set. The small Outward
    /// of 0.06 and the slow sinking, about 0.1 in a whole life, keep the twinkles close to the
    /// body. Their size begins and ends at 0, so that none appears or goes out with a jump while
    /// the effect loops.
    /// </summary>
    public static readonly Effect SkinFrost = new(
        new Emitter(Twinkle, 36, 1.2f) { OnSkin = true, Outward = 0.06f, Speed = new(0, -0.08f, 0), Size = 0.13f, Sizes = new(0, 1, 0.9f, 0), Facing = Facing.Viewer,
            Colours = [White, 0xBFEFFF] }) { Loops = true };

    /// <summary>In the fur's own colours; it trembles.</summary>
    public static readonly Effect HairOnEnd = new(
        new Emitter(Flame, 150, 0.16f) { OnSkin = true, Outward = 0.5f, Size = 0.27f, Width = 0.45f, Sizes = new(0.8f, 1, 1, 0.8f), Facing = Facing.Flight, Colours = [] }) { Loops = true };

    /// <summary>Round somebody who freezes; their belt is its middle.</summary>
    public static readonly Effect Chill = new(
        new Emitter(Twinkle, 12, 1.1f) { Ring = 0.38f, Room = new(0.1f, 0.6f, 0.1f), Speed = new(0, -0.45f, 0), Sway = 0.06f, Size = 0.17f, Facing = Facing.Viewer, Spin = 0.2f,
            Sizes = new(0, 1, 0.8f, 0), Colours = [White, 0xBFEFFF] },
        Haze(7, 1.2f) with { Ring = 0.3f, Room = new(0.05f, 0.5f, 0.05f), Speed = new(0, -0.25f, 0), Size = 0.24f, Colours = [White, 0xD9F5FF, 0xB5E8FF] }) { Loops = true };

    /// <summary>What a statue of stone stands on; the ground is at the origin.</summary>
    public static readonly Effect StoneSlab = new(
        new Emitter(Slab, 1, 0) { Vary = 0, Size = 0.8f, Sizes = Vector4.One, Facing = Facing.Still, Colours = [0x7C7684] }) { Loops = true };

    /// <summary>
    /// A heavier counterpart of IceBreaks: 18 shards instead of 30, thrown up at 1.6 instead of 2.4
    /// under the same gravity of 9. They rise only about 0.14, where those of ice reach 0.32. There
    /// is no ring. The first shard colour is that of StoneSlab and belongs together with it.
    /// </summary>
    public static readonly Effect StoneBreaks = new(
        new Emitter(Shard, 18, 0.9f) { From = new(0, 0.7f, 0), Room = new(0.3f, 0.6f, 0.25f), Outward = 1.6f, Speed = new(0, 1.6f, 0), Gravity = 9, Lands = true,
            Spin = 1.2f, Size = 0.2f, Vary = 0.5f, Sizes = new(1, 1, 0.8f, 0), Colours = [0x7C7684, 0x9C96A4, 0x5A5562] },
        Puffs(9, 0.4f, 1.5f, [0xB9B4C0, 0xD8D4DC]) with { From = new(0, 0.5f, 0) });

    /// <summary>All over somebody under current; their belt is its middle.</summary>
    public static readonly Effect Electrified = new(
        new Emitter(Bolt, 9, 0.18f) { Ring = 0.34f, Room = new(0.05f, 0.6f, 0.05f), Outward = 0.8f, Size = 0.42f, Facing = Facing.Flight, Sizes = new(0.5f, 1, 1, 0.4f),
            Colours = [0x7FE3FF, Gold, White] },
        new Emitter(Spark, 16, 0.35f) { Room = new(0.2f, 0.6f, 0.2f), Scatter = 2.4f, Gravity = 4, Size = 0.05f, Colours = [Gold, 0x9AD8FF] },
        new Emitter(Flash, 2, 0.12f) { During = 0.3f, Room = new(0.2f, 0.4f, 0.1f), Size = 0.5f, Sizes = pop, Facing = Facing.Viewer }) { Loops = true };

    /// <summary>Out of the ears of somebody who is stronger than usual; the middle of his head is its middle.</summary>
    public static readonly Effect Steaming = new(
        Puffs(16, 0.3f, 1, [White, 0xFFE3DC]) with { Ring = 0.38f, Outward = 1.2f, Speed = new(0, 1.6f, 0) },
        new Emitter(Twinkle, 14, 0.7f) { From = new(0, -0.75f, 0), Ring = 0.5f, Speed = new(0, 1.5f, 0), Size = 0.26f, Facing = Facing.Viewer, Colours = [Red, Gold] }) { Loops = true };

    /// <summary>Round those who have just arrived and can't be hurt yet; their middle is the middle of it.</summary>
    public static readonly Effect Sheltered = new(
        new Emitter(Particles.Bubble, 1, 0) { Vary = 0, Size = 1.9f, Sizes = Vector4.One, Facing = Facing.Still, Colours = [0xFFE9A8], Opacity = new(0.7f, 0.7f, 0.7f, 0.7f), Hollow = 1 },
        new Emitter(Twinkle, 10, 0.9f) { From = new(0, -0.5f, 0), Ring = 0.85f, Speed = new(0, 1.1f, 0), Orbit = 0.35f, Size = 0.2f, Facing = Facing.Viewer, Colours = [Gold, White] }) { Loops = true };

    /// <summary>At the feet of somebody whom a rope draws away.</summary>
    public static readonly Effect Drawn = new(
        new Emitter(Ring, 3, 0.8f) { Vary = 0, From = new(0, 0.05f, 0), Speed = new(0, 1.4f, 0), Size = 1.3f, Sizes = new(1, 0.9f, 0.7f, 0.4f), Facing = Facing.Still, Colours = [Red, White] }) { Loops = true };

    // Things of the world.

    /// <summary>Around the middle of what it carries.</summary>
    public static readonly Effect Bubble = new(
        new Emitter(Particles.Bubble, 1, 0) { Vary = 0, Size = 1.9f, Sizes = Vector4.One, Facing = Facing.Still, Colours = [0xDDF4FF], Opacity = Vector4.One,
            Hollow = 1 }) { Loops = true };

    /// <summary>
    /// The pearls start fast, but a Drag of 5 holds them back, and they shrink over 0.45. The
    /// streaks live for only half as long and are braked less, so they mark the first moment of the
    /// burst. Inside this class the plain name Bubble means the effect above, not the imported
    /// shape, which is why emitters have to write Particles.Bubble.
    /// </summary>
    public static readonly Effect BubblePops = new(
        new Emitter(Pearl, 20, 0.45f) { Vary = 0.5f, Scatter = 4.2f, Drag = 5, Gravity = 3, Size = 0.15f, Sizes = shrink, Colours = [0xBFEBFF, Pink, 0xD9CCFF] },
        new Emitter(Streak, 14, 0.22f) { Scatter = 5.5f, Drag = 2, Size = 0.7f, Facing = Facing.Flight, Colours = [White] });

    /// <summary>High above the stage.</summary>
    public static readonly Effect ConfettiRain = new(
        new Emitter(Paper, 160, 3.2f) { Room = new(3, 0.6f, 1.5f), Speed = new(0, -1.2f, 0), Sway = 0.25f, Spin = 1.1f, Size = 0.2f, Sizes = new(1, 1, 1, 0.6f),
            Colours = party }) { Loops = true };

    /// <summary>All round a stage.</summary>
    public static readonly Effect Snowfall = new(
        new Emitter(Puff, 800, 6) { Room = new(8, 4, 5), Speed = new(0, -0.6f, 0), Sway = 0.2f, Size = 0.17f, Sizes = Vector4.One, Colours = [White] }) { Loops = true };

    /// <summary>On the water.</summary>
    public static readonly Effect Splash = new(
        new Emitter(Drop, 22, 0.8f) { Ring = 0.22f, Outward = 1.1f, Speed = new(0, 3.6f, 0), Gravity = 9, Size = 0.27f, Facing = Facing.Flight,
            Colours = [0x3FB4F5, 0xA6E4FF, White] },
        new Emitter(Drop, 5, 0.85f) { Room = new(0.08f), Speed = new(0, 4.6f, 0), Gravity = 9, Size = 0.42f, Facing = Facing.Flight, Colours = [0x5FC8FF, White] },
        Shock(1.3f, White, 0.5f), Shock(2.0f, 0xBFEBFF, 0.9f));

    /// <summary>Round somebody who spins; it stands on the ground.</summary>
    public static readonly Effect Spout = new(
        new Emitter(ThickRing, 7, 0.9f) { Vary = 0, Speed = new(0, 2.4f, 0), Size = 1.5f, Sizes = new(0.45f, 0.9f, 1.4f, 2), Facing = Facing.Still,
            Colours = [0x8FDCFF, White, 0x5FC8FF], Opacity = new(0.6f, 0.7f, 0.6f, 0) },
        new Emitter(Drop, 44, 0.9f) { Ring = 0.4f, Outward = 0.9f, Orbit = 1.7f, Speed = new(0, 2.5f, 0), Size = 0.3f, Facing = Facing.Flight,
            Colours = [0x3FB4F5, 0xA6E4FF, White] }) { Loops = true };

    /// <summary>
    /// Haze is largest in its second stage, but these Sizes go 0.25, 0.75, 1 and 0, so a puff
    /// leaves small and swells as it climbs. At 1.1 for 1.6 it would rise 1.76; the Drag of 0.4
    /// takes some of that away. The Whirl is about three times that of Haze.
    /// </summary>
    public static readonly Effect Smoke = new(
        Haze(11, 1.6f) with { Room = new(0.06f, 0, 0.06f), Speed = new(0, 1.1f, 0), Drag = 0.4f, Sway = 0.07f, Whirl = 0.35f, Size = 0.6f, Sizes = new(0.25f, 0.75f, 1, 0),
            Colours = [White, 0xF3EAFB, 0xD9CEF0], Fades = true }) { Loops = true };

    /// <summary>In the middle of a thrown puppet; needs its velocity.</summary>
    public static readonly Effect ThrownTrail = new(
        Haze(14, 0.5f) with { Vary = 0.1f, Room = new(0.04f), Size = 0.5f, Sizes = shrink, Colours = [White, 0xFFF0CF, Gold], Fades = true, Wake = Wake.Flying },
        new Emitter(Star, 7, 0.5f) { Room = new(0.3f), Size = 0.24f, Facing = Facing.Viewer, Colours = [Gold, Pink], Wake = Wake.Flying }) { Loops = true };

    /// <summary>One of those that a dash leaves on its way.</summary>
    public static readonly Effect DashPuff = new(
        Haze(4, 0.5f) with { Vary = 0.25f, Room = new(0.1f, 0.3f, 0.1f), Speed = new(0, 0.3f, 0), Size = 0.5f, Sizes = shrink, Colours = [White, 0xFFF0CF, Gold], Fades = true },
        new Emitter(Star, 1, 0.6f) { Room = new(0.25f), Speed = new(0, 0.5f, 0), Size = 0.24f, Facing = Facing.Viewer, Colours = [Gold, Pink] });

    /// <summary>On the ground, 2 m wide, while something dangerous comes.</summary>
    public static readonly Effect Warning = new(
        new Emitter(ThickRing, 1, 0.8f) { Vary = 0, From = new(0, 0.02f, 0), Size = 2, Sizes = new(0.98f, 1.02f, 0.98f, 0.98f), Facing = Facing.Still, Colours = [Red] },
        new Emitter(Ring, 2, 0.8f) { Vary = 0, From = new(0, 0.02f, 0), Size = 2, Sizes = new(1, 0.7f, 0.35f, 0.05f), Facing = Facing.Still, Colours = [Gold] },
        new Emitter(Disc, 1, 0.8f) { Vary = 0, From = new(0, 0.01f, 0), Size = 1.9f, Sizes = Vector4.One, Facing = Facing.Still, Colours = [Red],
            Opacity = new(0.15f, 0.5f, 0.3f, 0.15f) },
        new Emitter(Alarm, 1, 0.8f) { Vary = 0, From = new(0, 0.95f, 0), Size = 1.15f, Sizes = new(0.85f, 1.1f, 0.95f, 0.85f), Facing = Facing.Viewer,
            Colours = [Gold] }) { Loops = true };

    /// <summary>On the end of a burning fuse.</summary>
    public static readonly Effect Fuse = new(
        new Emitter(Twinkle, 2, 0.16f) { Size = 0.26f, Facing = Facing.Viewer, Spin = 1, Sizes = new(0.7f, 1, 0.8f, 0.6f), Colours = [0xFFF3B0, 0xFFB23A] },
        new Emitter(Spark, 12, 0.35f) { Vary = 0.4f, Scatter = 1.3f, Speed = new(0, 0.5f, 0), Drag = 4, Gravity = 4, Size = 0.03f,
            Colours = [Gold, 0xFF8A3A] }) { Loops = true };

    /// <summary>Out of an open box.</summary>
    public static readonly Effect Glitter = new(
        new Emitter(Twinkle, 9, 0.9f) { Room = new(0.22f, 0.02f, 0.15f), Speed = new(0, 0.6f, 0), Sway = 0.04f, Size = 0.13f, Sizes = new(0, 1, 0.6f, 0),
            Facing = Facing.Viewer, Colours = [White, 0xFFF0A8] }) { Loops = true };

    /// <summary>Behind a chest that opens.</summary>
    public static readonly Effect ChestRays = new(
        new Emitter(Sunburst, 1, 0) { Vary = 0, Size = 7, Sizes = Vector4.One, Facing = Facing.Viewer, Spin = 0.03f, Colours = [0xFFE9A0], Opacity = new(0.75f), Depth = 0.45f, Additive = true },
        new Emitter(Twinkle, 16, 1.6f) { Room = new(1.3f, 0.8f, 0.1f), Speed = new(0, 0.3f, 0), Size = 0.14f, Sizes = new(0, 1, 0.6f, 0), Facing = Facing.Viewer,
            Colours = [White, 0xFFF0A8] }) { Loops = true };

    /// <summary>A treasure before it is ripe, and its light when it nearly is.</summary>
    public static readonly Effect TreasureGhost = new(
        new Emitter(Particles.Bubble, 1, 0) { Vary = 0, Size = 0.42f, Sizes = Vector4.One, Facing = Facing.Still, Colours = [Gold], Opacity = new(0.9f), Hollow = 0.6f }) { Loops = true };

    /// <summary>
    /// Column on its own ends with an Opacity of 0, which would make the light go dark at each turn
    /// of the loop. The values given here begin and end at 0.25, so one column takes over from the
    /// last at the same strength. The twinkles climb about 1.5 * 0.9 = 1.35 and stay within the
    /// column's height of 2.2.
    /// </summary>
    public static readonly Effect TreasureShines = new(
        Column(1.1f, 2.2f, Gold, 1.4f) with { Additive = true, Opacity = new(0.25f, 0.5f, 0.5f, 0.25f) },
        new Emitter(Twinkle, 14, 0.9f) { Ring = 0.5f, Speed = new(0, 1.5f, 0), Orbit = 0.4f, Size = 0.22f, Facing = Facing.Viewer, Colours = [White, 0xFFF0A8] }) { Loops = true };

    /// <summary>Beams around a stage 6 m wide.</summary>
    public static readonly Effect StageLights = new(
        new Emitter(Beam, 7, 0) { Vary = 0, Ring = 2.5f, Size = 6, Width = 0.14f, Sizes = Vector4.One, Facing = Facing.Still, Colours = [0xFFF3C0, 0xFFC6D8, 0xBFE6FF],
            Opacity = new(0.32f), Hollow = -1, Additive = true }) { Loops = true };

    /// <summary>
    /// A life of 0 goes with pieces that stay. Each emitter here that has one stands in a looping
    /// effect and has Sizes of one throughout, as there is no course of life along which to grow or
    /// shrink. Unlike most of those, the bees keep some Vary, so that the five aren't all alike.
    /// </summary>
    public static readonly Effect Bees = new(
        new Emitter(Bee, 5, 0) { Vary = 0.25f, Ring = 0.42f, Room = new(0, 0.25f, 0), Sway = 0.06f, Whirl = 0.2f, Orbit = 0.5f, Size = 0.15f, Sizes = Vector4.One,
            Facing = Facing.Viewer }) { Loops = true };

    // Out of nozzles, toward +z.

    public static readonly Effect Frost = new(
        Haze(14, 0.5f) with { Speed = new(0, 0, 3.2f), Scatter = 0.35f, Drag = 1.5f, Size = 0.26f, Sizes = new(0.2f, 0.7f, 1, 0), Colours = [White, 0xD9F5FF, 0x9FE0FF] },
        new Emitter(Twinkle, 8, 0.5f) { Speed = new(0, 0, 3.6f), Scatter = 0.7f, Size = 0.14f, Facing = Facing.Viewer }) { Loops = true };

    /// <summary>
    /// The bolts drift along +z at 1.0 for just 0.22, so they stay within about a quarter of the
    /// nozzle, where Frost at 3.2 for 0.5 reaches much further. The sparks have no Speed and spray
    /// to all sides. Whoever places it has to turn +z to the way the nozzle points.
    /// </summary>
    public static readonly Effect Arcs = new(
        new Emitter(Bolt, 5, 0.22f) { Scatter = 0.6f, Speed = new(0, 0, 1.0f), Size = 0.20f, Facing = Facing.Flight, Sizes = new(0.4f, 1, 1, 0.3f),
            Colours = [Blue, Gold, Violet] },
        new Emitter(Spark, 8, 0.3f) { Scatter = 1.2f, Size = 0.03f, Colours = [0x9AD8FF] }) { Loops = true };

    /// <summary>Under the two nozzles of the jet pack.</summary>
    public static readonly Effect Jet = new(
        new Emitter(Flame, 12, 0.2f) { Ring = 0.13f, Nozzles = 2, Speed = new(0, -1.9f, 0), Size = 0.34f, Sizes = new(0.6f, 1, 0.6f, 0), Facing = Facing.Flight,
            Colours = [0xFFF3B0, Gold, 0xFF7A45], Fades = true },
        Haze(12, 0.6f) with { Ring = 0.13f, Nozzles = 2, Speed = new(0, -2.4f, 0), Scatter = 0.3f, Size = 0.36f, Sizes = new(0.2f, 0.6f, 1, 0), Colours = dust,
            Wake = Wake.Running }) { Loops = true };

    /// <summary>By its name here.</summary>
    public static Effect Find(string name) =>
        typeof(AllEffects).GetField(name)?.GetValue(null) as Effect ?? throw new KeyNotFoundException($"No effect is called {name}.");

    /// <summary>
    /// Everything follows from the size, the number of stars and the life of the flash. Stars live
    /// 1.7 times as long as the flash and streaks 0.7 times. Star size and scatter have a fixed
    /// part, so the stars of a weak blow stay visible, while the streaks scale fully. PunchLight,
    /// with 0.55, 3 and 0.28, gets stars of about 0.17 that scatter at 2.88 and live for 0.48, and
    /// six streaks of 0.33 that scatter at 2.75.
    /// </summary>
    static Effect Punch(float size, int stars, float life) => new(
        new Emitter(Flash, 1, life) { Size = size, Sizes = pop, Facing = Facing.Viewer, Vary = 0, Spin = 0.15f },
        new Emitter(Star, stars, life * 1.7f) { Size = 0.12f + size * 0.09f, Scatter = 2 + size * 1.6f, Drag = 4, Gravity = 2, Facing = Facing.Viewer, Spin = 0.6f,
            Colours = [Gold, 0xFFE08A] },
        new Emitter(Streak, stars * 2, life * 0.7f) { Size = size * 0.6f, Scatter = size * 5, Drag = 3, Facing = Facing.Flight, Colours = [White, Gold] });

    /// <summary>
    /// The size scales lengths and speeds, but the lives are fixed, so blasts of any size keep the
    /// same rhythm: the flash is over after 0.22, the ring after 0.45, the smoke after 0.95 and the
    /// paper after 1.5. For BlastSmall, with 0.8, the flash is 1.44, the puffs are 0.64 and scatter
    /// at 3.12, and the ring is 2.4. The slightly negative Gravity lets the smoke drift upward,
    /// while the paper falls.
    /// </summary>
    static Effect Blast(float size, int puffs, int papers) => new(
        new Emitter(Flash, 1, 0.22f) { Size = size * 1.8f, Sizes = pop, Facing = Facing.Viewer, Vary = 0 },
        Haze(puffs, 0.95f) with { Vary = 0.35f, Scatter = size * 3.9f, Speed = new(0, size * 0.6f, 0), Drag = 5, Gravity = -0.4f, Size = size * 0.8f,
            Sizes = new(0.35f, 1, 0.85f, 0), Colours = [White, 0xFFE27A, 0xFFB08A, 0xFFD7D0, White], Fades = true },
        new Emitter(Paper, papers, 1.5f) { Scatter = 3 + size * 3, Speed = new(0, 2, 0), Drag = 2.2f, Gravity = 3.5f, Sway = 0.05f, Spin = 1.5f,
            Size = 0.16f + size * 0.06f, Sizes = new(1, 1, 1, 0), Colours = party },
        Shock(size * 3, White, 0.45f));

    /// <summary>
    /// Two columns stand in each other: the inner one has 0.6 of the width, is Additive and lives
    /// for 0.8 instead of 1.0, so the middle is brighter and goes out first. The sparks start at
    /// 0.45 of the width, just inside the outer column's edge at 0.5. BoxArrives, with 1.3, gets an
    /// inner column of 0.78, sparks at 0.585 and a ring of 2.21. Column works out Width and Ahead
    /// from its arguments, so a new width has to be passed to it; changing one of them using with
    /// leaves the other as it was.
    /// </summary>
    static Effect Arrival(float width, float height, uint tone, uint[] sparks) => new(
        Column(width, height, tone, 1.0f), Column(width * 0.6f, height, tone, 0.8f) with { Additive = true },
        new Emitter(Twinkle, 18, 0.7f) { During = 0.5f, Ring = width * 0.45f, Speed = new(0, 2.6f, 0), Orbit = 0.4f, Size = 0.3f, Facing = Facing.Viewer,
            Colours = sparks },
        Shock(width * 1.7f, tone, 0.8f));

    /// <summary>A column of light that widens and goes out.</summary>
    static Emitter Column(float width, float height, uint colour, float life) =>
        new(Beam, 1, life) { Vary = 0, Size = height, Width = width / height, Sizes = new(0.85f, 1, 1, 1.05f), Facing = Facing.Still, Colours = [colour], Opacity = new(0.2f, 0.5f, 0.4f, 0), Hollow = -1, Ahead = width / 8 };

    /// <summary>A ring that runs outward on the ground.</summary>
    static Emitter Shock(float size, uint colour, float life) =>
        new(Ring, 1, life) { Vary = 0, From = new(0, 0.03f, 0), Size = size, Sizes = new(0.15f, 0.7f, 0.92f, 1), Facing = Facing.Still, Colours = [colour], Opacity = fade };

    /// <summary>Soft cotton wool: dust and smoke.</summary>
    static Emitter Haze(int count, float life) =>
        new(Puff, count, life) { Vary = 0.2f, Whirl = 0.12f, Size = 0.3f, Sizes = new(0.5f, 1, 0.8f, 0), Opacity = new(0.9f, 0.9f, 0.8f, 0.1f), Hollow = -1 };

    /// <summary>
    /// Haze that is blown outward. Scatter is worked out from the speed here and isn't renewed by a
    /// later with: Steaming passes a speed of 1 and then sets Outward to 1.2, but its Scatter
    /// remains 0.4. The life is 0.6 for all puffs, and the strong Drag makes them stop near where
    /// they started.
    /// </summary>
    static Emitter Puffs(int count, float size, float speed, uint[] colours) =>
        Haze(count, 0.6f) with { Outward = speed, Scatter = speed * 0.4f, Drag = 4, Size = size, Colours = colours };
}
