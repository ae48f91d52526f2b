/*
 * Draws one frame from a draw list, a view and a light, and leaves it in Picture. Draw fixes the
 * order: shadows and the water's mirror go first into targets of their own, then solid things,
 * outlines, sky, water, effects and clear things into the scene's target, and last come the lens
 * and the smoothing of edges. UseToy gives nearly all scene shaders the same light and camera, and
 * relies on the shadows and the baked texture that Draw has prepared. Quality decides at
 * construction which targets exist, and the rest are made when first needed.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using Knockabout.Engine.Drawing;
using Raylib_cs;

namespace Knockabout.Window.Rendering;

/// <summary>Draws a scene: shadows, lit things, sky, effects, and what a lens makes of it.</summary>
sealed class Renderer : IDisposable
{
    /// <summary>The thickness of outlines, in metres for each metre before the camera, and their distance behind the puppet. A light one around the coloured one shows it on its own colour, too.</summary>
    static readonly Vector2 line = new(0.0026f, 0.15f), lightLine = new(0.0038f, 0.18f);

    static readonly Vector3 cream = new(1, 0.95f, 0.85f);

    const int One = 1, OneMinusAlpha = 0x0303, Add = 0x8006, Front = 0, Back = 1;

    readonly int width, height;
    readonly Quality quality;
    readonly Depot depot;
    readonly ShadowMap shadows;
    readonly Target lit;
    /// <summary>
    /// Null when the quality has no use for them: samples takes more than one sample a pixel,
    /// smooth a side of exactly 1.
    /// </summary>
    readonly Target? samples, smooth;
    readonly Lens? lens;
    readonly ShaderProgram toy, sky, depthOnly, edges;
    readonly ShaderProgram? pile;
    /// <summary>
    /// Asked of the depot at first use, so a scene without water, tints, outlines or effects never
    /// needs them.
    /// </summary>
    readonly Lazy<ShaderProgram> water, mirrored, tinted, outline, particles, clearParticles;
    LinePainter? lines;
    MobileReflector? reflector;
    /// <summary>
    /// Set anew at each Draw; 0 means that there is nothing baked to read.
    /// </summary>
    uint bakedTexture;
    Target? behind;

    public Renderer(int width, int height, Quality quality, Depot depot)
    {
        (this.width, this.height, this.quality, this.depot) = (width, height, quality, depot);
        shadows = new ShadowMap(quality.ShadowSize, depot);
        // Without a lens this target is shown as it is and eight bits a channel do; with one it
        // keeps half floats, so that light brighter than 1 reaches the lens.
        lit = new Target(SideOf(width), SideOf(height), quality.Plain ? PixelFormat.UncompressedR8G8B8A8 : PixelFormat.UncompressedR16G16B16A16, depth: true);
        if (quality.Samples > 1) samples = new Target(width, height, quality.Samples);
        if (!quality.Plain) lens = new Lens(width, height, quality, depot);
        if (quality.Side == 1) smooth = new Target(width, height, PixelFormat.UncompressedR8G8B8A8, depth: false);

        // Plain quality is always compiled with a side of 1 and without a number of samples,
        // whatever the quality says of them.
        string[] words = quality.Plain ? ["PLAIN", "SIDE 1"] : [$"SIDE {quality.Side}", $"SAMPLES {quality.Samples}"];
        string pixels = quality.Plain ? "plain.fs" : "toy.fs";
        toy = depot.Shader("toy.vs", pixels, words);
        water = new(() => depot.Shader("toy.vs", "toy.fs", [.. words, "BARE", "WATER"]));
        mirrored = new(() => depot.Shader("toy.vs", "toy.fs", [.. words, "BARE"]));
        tinted = new(() => depot.Shader("toy.vs", pixels, [.. words, "TINTED"]));
        outline = new(() => depot.Shader("toy.vs", "outline.fs", [.. words, "OUTLINE"]));
        particles = new(() => depot.Shader("swarm.vs", pixels, words));
        clearParticles = new(() => depot.Shader("swarm.vs", pixels, [.. words, "CLEAR"]));
        sky = depot.Shader("screen.vs", "sky.fs", words);
        depthOnly = depot.Shader("toy.vs", "depth.fs");
        // A stage part below 1 makes the lit target smaller than the picture, unless the side
        // makes up for it.
        edges = depot.Shader("screen.vs", "edges.fs", quality.StagePart < 1 ? ["STRETCHED"] : []);
        if (quality.Hair > 0) pile = depot.Shader("toy.vs", "toy.fs", [.. words, "PILE"]);
    }

    /// <summary>The finished picture; screens may be painted over it.</summary>
    public Target Picture => smooth ?? Sharp;

    /// <summary>
    /// At a width of 1366, a side of 1 and a stage part of 0.75 this gives 1024.5, rounded up to
    /// 1025. A side of 2 and a whole stage give 2732.
    /// </summary>
    int SideOf(int pixels) => (int)MathF.Ceiling(pixels * quality.Side * quality.StagePart);

    /// <summary>
    /// The picture before its edges are smoothed: the lens's, or the lit scene itself where there
    /// is no lens.
    /// </summary>
    Target Sharp => lens?.Picture ?? lit;

    public void Draw(DrawList list, View view, Light light, bool background = true)
    {
        // The last frame ended with the depth test off, and painting screens leaves it off too, so
        // the state is set afresh.
        Rlgl.DisableColorBlend();
        Rlgl.EnableDepthTest();
        Rlgl.EnableDepthMask();
        // Has to come before any UseToy, which hands on the shadows' depths and the sun's matrix.
        shadows.Draw(list, light);
        bakedTexture = list.Baked is { } baked && !quality.Plain ? depot.TextureOf(baked, list.Waits) : 0;
        // The mirror draws into its own target, so it must be done before the scene's target is
        // begun.
        if (list.Mirror is { } water && quality.MirrorSize > 0) DrawMirrored(list, water, view, light);
        (samples ?? lit).Begin();
        Rlgl.ClearColor(0, 0, 0, 0);
        Rlgl.ClearScreenBuffers();
        DrawThings(list, view, light);
        if (list.Outlines.Count > 0) DrawOutlines(list, view, light);
        // After the solid things, whose depths keep the sky from being drawn behind them, and
        // before water, which shows a copy of all this.
        if (background) DrawSky(view, light);
        if (HasWater(list)) DrawWater(list, view, light);
        if (list.Shows.Count > 0) DrawEffects(list, view, light);
        if (list.HasTints) DrawClear(list, view, light);
        if (DebugLines.All.Length > 0) (lines ??= new LinePainter(depot)).Draw(DebugLines.All, view, width, height);
        // The lens and the smoothing read lit, so the samples must be brought together there
        // first.
        samples?.CopyTo(lit);
        lens?.Develop(lit, view, light, background);
        Rlgl.DisableDepthTest();
        if (smooth is not null) SmoothEdges(smooth);
        depot.Tidy();
    }

    public void Dispose()
    {
        foreach (IDisposable? item in new IDisposable?[] { shadows, lit, samples, smooth, lens, lines, reflector, behind })
            item?.Dispose();
    }

    void DrawThings(DrawList list, View view, Light light)
    {
        UseToy(toy, list, view, light);
        // Where water is drawn on its own later, it is left out here; otherwise it goes in with
        // all the rest.
        depot.Draw(list, toy, HasWater(list) ? Depot.Part.Dry : Depot.Part.All);
        if (list.HasTints)
        {
            UseToy(tinted.Value, list, view, light);
            depot.DrawTinted(list, tinted.Value, light);
        }
        if (pile is null) return;
        UseToy(pile, list, view, light);
        // A crowded stage takes its own number of layers. Each of them draws all plush again, so
        // this number weighs heavily on the cost.
        int layers = Stage.IsCrowded ? quality.Hair : quality.HairUpClose;
        // With 8 layers the heights are 1/8 to 7/8. Layer 0 is left out, and 1 is never reached.
        for (int i = 1; i < layers; i++) // hardly a hair reaches the topmost
        {
            pile.Set("layer", (float)i / layers);
            depot.Draw(list, pile, Depot.Part.Plush);
        }
    }

    void DrawOutlines(DrawList list, View view, Light light)
    {
        outline.Value.Use();
        outline.Value.Set("camera", view.Matrix((float)width / height));
        outline.Value.Set("eye", view.Eye);
        outline.Value.Set("exposure", light.Exposure);
        // With front faces culled, only the far side of the widened puppet is drawn, which leaves
        // a rim around it. Culling must go back to Back afterwards.
        Rlgl.SetCullFace(Front);
        // At 10 metres the coloured rim is 2.6 cm thick and the light one 3.8 cm, so 1.2 cm of
        // light shows outside. The light one also lies 3 cm further back and doesn't cover the
        // coloured one.
        outline.Value.Set("rim", line);
        depot.DrawOutlines(list, outline.Value);
        outline.Value.Set("rim", lightLine);
        depot.DrawOutlines(list, outline.Value, cream);
        Rlgl.SetCullFace(Back);
    }

    /// <summary>Water that bends what lies under it.</summary>
    bool HasWater(DrawList list) => list.Mirror is not null && quality.MirrorSize > 0;

    /// <summary>Looks through its waves at a copy of all that was drawn before.</summary>
    void DrawWater(DrawList list, View view, Light light)
    {
        // A target can't be read while it is drawn into, hence the copy of colour and depth. It is
        // kept for later frames, and the scene's target is begun again after copying.
        behind ??= new Target(lit.Width, lit.Height, PixelFormat.UncompressedR16G16B16A16, depth: true);
        (samples ?? lit).CopyTo(behind);
        (samples ?? lit).Begin();
        var shader = water.Value;
        UseToy(shader, list, view, light);
        shader.Set("range", new Vector2(View.Near, View.Far));
        shader.Set("pixel", new Vector2(1f / lit.Width, 1f / lit.Height));
        shader.SetTexture("behind", behind.Colour);
        shader.SetTexture("behindDepths", behind.Depth);
        // Never null here: Draw calls DrawMirrored under the same condition as DrawWater, and
        // earlier in the frame.
        shader.SetTexture("mirror", reflector!.ReflectionTexture);
        depot.Draw(list, shader, Depot.Part.Water);
    }

    /// <summary>Glass and ghosts, over all that one sees through them.</summary>
    void DrawClear(DrawList list, View view, Light light)
    {
        UseToy(tinted.Value, list, view, light);
        // Colours come multiplied by their opacity. A colour of 0.1 with an alpha of 0.25 over 0.8
        // gives 0.1 + 0.75 × 0.8 = 0.7, and alpha is mixed in the same way.
        Rlgl.SetBlendFactorsSeparate(One, OneMinusAlpha, One, OneMinusAlpha, Add, Add);
        Rlgl.SetBlendMode(BlendMode.CustomSeparate);
        Rlgl.EnableColorBlend();
        depot.DrawClear(list, tinted.Value, depthOnly, view.Matrix((float)width / height), light);
        Rlgl.SetBlendMode(BlendMode.Alpha);
        Rlgl.DisableColorBlend();
    }

    /// <summary>Solid particles, then clear ones over everything.</summary>
    void DrawEffects(DrawList list, View view, Light light)
    {
        // Solid particles are drawn without blending and leave depths, so they hide the clear ones
        // behind them.
        UseToy(particles.Value, list, view, light);
        foreach (ref readonly var show in CollectionsMarshal.AsSpan(list.Shows)) EffectPainter.Draw(list, show, particles.Value, depot, clear: false);

        // Colours come multiplied by their opacity. What is half clear adds to the alpha, which keeps it sharp and gives it a halo.
        Rlgl.SetBlendFactorsSeparate(One, OneMinusAlpha, OneMinusAlpha, One, Add, Add);
        // An opacity of 0.5 adds 0.5 × (1 - 0.5) = 0.25 to the alpha, while 0 and 1 add nothing.
        Rlgl.SetBlendMode(BlendMode.CustomSeparate);
        Rlgl.EnableColorBlend();
        // Clear particles are still hidden by solid things, but must not cut holes into each
        // other.
        Rlgl.DisableDepthMask();
        UseToy(clearParticles.Value, list, view, light);
        foreach (ref readonly var show in CollectionsMarshal.AsSpan(list.Shows)) EffectPainter.Draw(list, show, clearParticles.Value, depot, clear: true);
        Rlgl.EnableDepthMask();
        Rlgl.SetBlendMode(BlendMode.Alpha);
        Rlgl.DisableColorBlend();
    }

    /// <summary>Puppets and what swims; water keeps its colour below all that stands. Nothing in a mirror mirrors by itself.</summary>
    void DrawMirrored(DrawList list, Matrix4x4 water, View view, Light light)
    {
        reflector ??= new MobileReflector(quality.MirrorSize);
        var (camera, eye) = reflector.Begin(water, view, (float)width / height);
        // Takes the mirrored camera and eye instead of the view's own, which is why UseToy has a
        // form with both.
        UseToy(mirrored.Value, list, camera, eye, light);
        depot.Draw(list, mirrored.Value, Standing.Moving, Depot.Part.Dry);
        MobileReflector.End();
    }

    void UseToy(ShaderProgram shader, DrawList list, View view, Light light) => UseToy(shader, list, view.Matrix((float)width / height), view.Eye, light);

    /// <summary>
    /// Call it after every change of shader and before the draw. Values of a shader's own, such as
    /// a layer or a rim, are set afterwards.
    /// </summary>
    void UseToy(ShaderProgram shader, DrawList list, Matrix4x4 camera, Vector3 eye, Light light)
    {
        shader.Use();
        shader.Set("camera", camera);
        shader.Set("sun", shadows.Sun);
        shader.Set("eye", eye);
        shader.Set("toSun", light.ToSun);
        shader.Set("sunColour", light.Sun);
        shader.Set("skyFill", light.SkyFill);
        shader.Set("groundFill", light.GroundFill);
        shader.Set("rimColour", light.Rim);
        shader.Set("horizon", light.Horizon);
        shader.Set("fog", light.Fog);
        shader.Set("exposure", light.Exposure);
        shader.Set("shadowArea", [light.ShadowArea]);
        shader.SetTexture("shadows", shadows.Depth);
        if (quality.Plain) return;
        // A texture other than 0 proves that the list has something baked, so Baked is read only
        // then. Otherwise the shader gets zeros.
        shader.Set("baked", [bakedTexture == 0 ? default : new(list.Baked!.Low, list.Baked.Side)]);
        shader.SetTexture("nearness", bakedTexture);
        shader.Set("toBaked", list.ToBaked);
    }

    /// <summary>Only where nothing stands in front of it.</summary>
    void DrawSky(View view, Light light)
    {
        Rlgl.DisableDepthMask();
        sky.Use();
        float aspect = (float)width / height;
        sky.Set("forward", view.Forward);
        // Right and up are stretched to half the picture's extent at a distance of 1. With a slope
        // of 0.5 and an aspect of 2 they are 1 and 0.5 long.
        sky.Set("right", view.Right * view.Slope * aspect);
        sky.Set("up", Vector3.Cross(view.Forward, view.Right) * view.Slope);
        sky.Set("toSun", light.ToSun);
        sky.Set("zenith", light.Zenith);
        sky.Set("horizon", light.Horizon);
        sky.Set("below", light.Below);
        sky.Set("bokeh", light.Bokeh);
        sky.Set("aspect", aspect);
        sky.Set("exposure", light.Exposure);
        FullPicture.Fill();
        Rlgl.EnableDepthMask();
    }

    void SmoothEdges(Target smooth)
    {
        smooth.Begin();
        edges.Use();
        edges.SetTexture("picture", Sharp.Colour);
        FullPicture.Fill();
    }
}
