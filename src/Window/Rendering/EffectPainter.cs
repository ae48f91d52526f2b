/*
 * Turns the emitters of one show into instanced draws, one for each emitter that passes the
 * filters. Draw is meant to run twice over the same show, once for solid particles and once for
 * clear ones, with a different shader each time. The caller has that shader in use and its light
 * and camera set beforehand; Describe adds only what belongs to the show and the emitter. No
 * particle is kept on this side, so time, seed and count are what the shader gets to place them.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using Knockabout.Engine.Drawing;

namespace Knockabout.Window.Rendering;

/// <summary>Draws an effect with one call for each emitter; the shader does the rest.</summary>
static class EffectPainter
{
    public static void Draw(DrawList list, in DrawList.Show show, ShaderProgram shader, Depot depot, bool clear)
    {
        foreach (var emitter in show.Effect.Emitters)
        {
            // An emitter without opacities belongs to the solid pass, one with them to the clear
            // pass, so two passes draw it once. Unless the effect loops, it is left out as soon as
            // the time is past its end.
            if (emitter.Opacity.HasValue != clear || (!show.Effect.Loops && show.Time > emitter.End)) continue;
            if (list.Take(emitter.Shape) is not { } shape) continue;
            if (emitter.OnSkin && show.FirstSkinRow < 0) continue;
            // A show without skin has a negative first row and was skipped above, since slicing
            // there would throw. Each place takes two rows.
            if (emitter.OnSkin) shader.Set("skin", CollectionsMarshal.AsSpan(list.SkinRows).Slice(show.FirstSkinRow, DrawList.SkinPlaces * 2));
            Describe(show, emitter, shader);
            depot.Of(shape).DrawMany(emitter.Count);
        }
    }

    static void Describe(in DrawList.Show show, Emitter e, ShaderProgram shader)
    {
        var m = show.Place;
        // Each vector holds one column of the matrix, so its dot product with (x, y, z, 1) gives
        // one world coordinate. The minus at the first number mirrors the shape's own x.
        shader.Set("place", [new(-m.M11, m.M21, m.M31, m.M41), new(-m.M12, m.M22, m.M32, m.M42), new(-m.M13, m.M23, m.M33, m.M43)]);
        shader.Set("velocity", show.Velocity);
        shader.Set("time", show.Time);
        shader.Set("seed", show.Seed);
        shader.Set("loops", show.Effect.Loops ? 1 : 0);
        shader.Set("count", e.Count);
        shader.Set("life", e.Life);
        shader.Set("during", e.During);
        shader.Set("vary", e.Vary);
        shader.Set("from", e.From);
        shader.Set("room", e.Room);
        shader.Set("ring", e.Ring);
        shader.Set("nozzles", e.Nozzles);
        shader.Set("speed", e.Speed);
        shader.Set("outward", e.Outward);
        shader.Set("scatter", e.Scatter);
        shader.Set("gravity", e.Gravity);
        shader.Set("drag", e.Drag);
        shader.Set("sway", e.Sway);
        shader.Set("whirl", e.Whirl);
        shader.Set("orbit", e.Orbit);
        shader.Set("ground", e.Lands ? 1 : 0);
        shader.Set("size", new Vector3(e.Size * e.Width, e.Size, e.Size * e.Width));
        shader.Set("sizes", [e.Sizes]);
        shader.Set("facing", (float)e.Facing);
        shader.Set("spin", e.Spin);
        shader.Set("fades", e.Fades ? 1 : 0);
        shader.Set("opacities", [e.Opacity ?? Vector4.One]);
        shader.Set("hollow", e.Hollow);
        shader.Set("additive", e.Additive ? 1 : 0);
        shader.Set("depth", e.Depth);
        shader.Set("ahead", e.Ahead);
        shader.Set("wake", (float)e.Wake);
        shader.Set("onSkin", e.OnSkin ? 1 : 0);
        shader.Set("colourCount", e.Colours.Length);
        // Room for six colours; a seventh would throw. Red is not masked, so the bits above it
        // must be zero: 0xFF8000 becomes (255, 128, 0, 255), then about (1, 0.5, 0, 1).
        Span<Vector4> colours = stackalloc Vector4[6];
        for (int i = 0; i < e.Colours.Length; i++)
            colours[i] = new(e.Colours[i] >> 16, e.Colours[i] >> 8 & 255, e.Colours[i] & 255, 255);
        foreach (ref Vector4 colour in colours) colour /= 255;
        shader.Set("colours", colours);
    }
}
