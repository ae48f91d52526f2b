using System.Numerics;
using System.Runtime.InteropServices;
using Knockabout.Engine.Drawing;
using Raylib_cs;

namespace Knockabout.Window.Rendering;

/// <summary>Draws a scene: shadows, lit things, sky, effects, and what a lens makes of it.</summary>
sealed class Renderer : IDisposable
{
    readonly int width, height;
    readonly Quality quality;
    readonly Depot depot;
    readonly ShadowMap shadows;
    readonly Target lit;
    readonly Target? samples;
    readonly Lens? lens;
    readonly ShaderProgram toy, sky;
    readonly ShaderProgram? pile;
    readonly Lazy<ShaderProgram> tinted, particles, clearParticles;
    LinePainter? lines;

    public Renderer(int width, int height, Quality quality, Depot depot)
    {
        (this.width, this.height, this.quality, this.depot) = (width, height, quality, depot);
        shadows = new ShadowMap(quality.ShadowSize, depot);
        lit = new Target(width * quality.Side, height * quality.Side, quality.Plain ? PixelFormat.UncompressedR8G8B8A8 : PixelFormat.UncompressedR16G16B16A16, depth: true);
        if (quality.Samples > 1) samples = new Target(width, height, quality.Samples);
        if (!quality.Plain) lens = new Lens(width, height, quality, depot);

        string[] words = quality.Plain ? ["PLAIN", "SIDE 1"] : [$"SIDE {quality.Side}"];
        toy = depot.Shader("toy.vs", "toy.fs", words);
        tinted = new(() => depot.Shader("toy.vs", "toy.fs", [.. words, "TINTED"]));
        particles = new(() => depot.Shader("swarm.vs", "toy.fs", words));
        clearParticles = new(() => depot.Shader("swarm.vs", "toy.fs", [.. words, "CLEAR"]));
        sky = depot.Shader("screen.vs", "sky.fs", words);
        if (quality.Hair > 0) pile = depot.Shader("toy.vs", "toy.fs", [.. words, "PILE"]);
    }

    /// <summary>The finished picture; screens may be painted over it.</summary>
    public Target Picture => lens?.Picture ?? lit;

    public void Draw(DrawList list, View view, Light light, bool background = true)
    {
        Rlgl.DisableColorBlend();
        Rlgl.EnableDepthTest();
        Rlgl.EnableDepthMask();
        shadows.Draw(list, light);
        (samples ?? lit).Begin();
        Rlgl.ClearColor(0, 0, 0, 0);
        Rlgl.ClearScreenBuffers();
        DrawThings(list, view, light);
        if (background) DrawSky(view, light);
        if (list.Shows.Count > 0) DrawEffects(list, view, light);
        if (DebugLines.All.Length > 0) (lines ??= new LinePainter(depot)).Draw(DebugLines.All, view, width, height);
        samples?.CopyTo(lit);
        lens?.Develop(lit, view, light, background);
        Rlgl.DisableDepthTest();
        depot.Tidy();
    }

    public void Dispose()
    {
        foreach (IDisposable? item in new IDisposable?[] { shadows, lit, samples, lens, lines })
            item?.Dispose();
    }

    void DrawThings(DrawList list, View view, Light light)
    {
        UseToy(toy, view, light);
        depot.Draw(list, toy);
        if (list.HasTints)
        {
            UseToy(tinted.Value, view, light);
            depot.DrawTinted(list, tinted.Value, light);
        }
        if (pile is null) return;
        UseToy(pile, view, light);
        for (int i = 1; i <= quality.Hair; i++)
        {
            pile.Set("layer", (float)i / quality.Hair);
            depot.Draw(list, pile, onlyPlush: true);
        }
    }

    /// <summary>Solid particles, then clear ones over everything.</summary>
    void DrawEffects(DrawList list, View view, Light light)
    {
        const int One = 1, OneMinusAlpha = 0x0303, Add = 0x8006;
        UseToy(particles.Value, view, light);
        foreach (ref readonly var show in CollectionsMarshal.AsSpan(list.Shows)) EffectPainter.Draw(list, show, particles.Value, depot, clear: false);

        // Colours come multiplied by their opacity. What is half clear adds to the alpha, which keeps it sharp and gives it a halo.
        Rlgl.SetBlendFactorsSeparate(One, OneMinusAlpha, OneMinusAlpha, One, Add, Add);
        Rlgl.SetBlendMode(BlendMode.CustomSeparate);
        Rlgl.EnableColorBlend();
        Rlgl.DisableDepthMask();
        UseToy(clearParticles.Value, view, light);
        foreach (ref readonly var show in CollectionsMarshal.AsSpan(list.Shows)) EffectPainter.Draw(list, show, clearParticles.Value, depot, clear: true);
        Rlgl.EnableDepthMask();
        Rlgl.SetBlendMode(BlendMode.Alpha);
        Rlgl.DisableColorBlend();
    }

    void UseToy(ShaderProgram shader, View view, Light light)
    {
        shader.Use();
        shader.Set("camera", view.Matrix((float)width / height));
        shader.Set("sun", shadows.Sun);
        shader.Set("eye", view.Eye);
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
    }

    /// <summary>Only where nothing stands in front of it.</summary>
    void DrawSky(View view, Light light)
    {
        Rlgl.DisableDepthMask();
        sky.Use();
        float aspect = (float)width / height;
        sky.Set("forward", view.Forward);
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
}
