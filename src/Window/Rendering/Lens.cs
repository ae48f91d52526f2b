/*
 * Takes a lit scene with its depths and makes the finished picture from it in full-screen passes.
 * Develop first draws contact darkness if the quality has it, then blurs the scene twice, once for
 * distance and once for glow, and Finish puts all of them together. The blurs share one scratch
 * target, so they must run one after the other. Every pass reads textures that an earlier one has
 * filled, which fixes their order.
 */
using System.Numerics;
using Knockabout.Engine.Drawing;
using Raylib_cs;

namespace Knockabout.Window.Rendering;

/// <summary>What happens to a picture after it is drawn: contact darkness, soft distance, halos, film look.</summary>
sealed class Lens : IDisposable
{
    readonly Target between, soft, glow, picture;
    readonly Target? contact;
    readonly ShaderProgram contactShader, distant, glowing, soften, finish;

    public Lens(int width, int height, Quality quality, Depot depot)
    {
        contactShader = depot.Shader("screen.vs", "contact.fs");
        distant = depot.Shader("screen.vs", "soften.fs", $"TAPS {quality.BlurTaps}", "DISTANT");
        glowing = depot.Shader("screen.vs", "soften.fs", $"TAPS {quality.BlurTaps}", "GLOWING");
        soften = depot.Shader("screen.vs", "soften.fs", $"TAPS {quality.BlurTaps}");
        // CONTACT is given under the same condition that creates the contact target, so the shader
        // and the texture set in Finish agree.
        finish = depot.Shader("screen.vs", "finish.fs", [$"SIDE {quality.Side}", .. quality.ContactPart > 0 ? ["CONTACT"] : Array.Empty<string>()]);
        if (quality.ContactPart > 0) contact = new Target(width / quality.ContactPart, height / quality.ContactPart, PixelFormat.UncompressedGrayscale, depth: false);
        // Blurs work at a quarter of the width and height: 1920 by 1080 becomes 480 by 270, a
        // sixteenth of the pixels.
        between = new Target(width / 4, height / 4, PixelFormat.UncompressedR16G16B16A16, depth: false);
        soft = new Target(width / 4, height / 4, PixelFormat.UncompressedR16G16B16A16, depth: false);
        glow = new Target(width / 4, height / 4, PixelFormat.UncompressedR16G16B16A16, depth: false);
        picture = new Target(width, height, PixelFormat.UncompressedR8G8B8A8, depth: false);
    }

    /// <summary>
    /// Filled by Develop; before that it holds nothing of the present scene.
    /// </summary>
    public Target Picture => picture;

    public void Develop(Target lit, View view, Light light, bool background)
    {
        // Stays off when Develop returns, so whoever draws solid things next has to turn it on.
        Rlgl.DisableDepthTest();
        if (contact is not null) DrawContact(contact, lit, view);
        Soften(lit, soft, light, onlyGlow: false);
        Soften(lit, glow, light, onlyGlow: true);
        Finish(lit, light, background);
    }

    public void Dispose()
    {
        foreach (IDisposable item in new IDisposable[] { between, soft, glow, picture })
            item.Dispose();
        contact?.Dispose();
    }

    void DrawContact(Target contact, Target lit, View view)
    {
        contact.Begin();
        contactShader.Use();
        // The slope is that of the view's height; times the aspect it gives the slope across.
        contactShader.Set("slope", new Vector2(view.Slope * picture.Width / picture.Height, view.Slope));
        contactShader.Set("range", new Vector2(View.Near, View.Far));
        contactShader.SetTexture("depths", lit.Depth);
        FullPicture.Fill();
    }

    /// <summary>Blurs what is far, or what glows, in two rounds across and down.</summary>
    void Soften(Target lit, Target result, Light light, bool onlyGlow)
    {
        // The source moves on with each pass: lit to between, between to result, result to
        // between, between to result. No pass reads the target it draws into, and the last one
        // ends in the result.
        uint source = lit.Colour;
        for (int pass = 0; pass < 4; pass++)
        {
            bool across = pass % 2 == 0;
            Target target = across ? between : result;
            // The second round steps wider over what the first has smoothed, and widest for glow.
            float reach = pass < 2 ? 1 : onlyGlow ? 2.8f : 1.8f;
            // Only the first pass reads the lit scene and picks out what is far or glows; the
            // others just blur what it left.
            var shader = pass > 0 ? soften : onlyGlow ? glowing : distant;
            target.Begin();
            shader.Use();
            shader.Set("range", new Vector2(View.Near, View.Far));
            shader.Set("blur", light.Blur);
            // Steps are in parts of the picture: a reach of 1 on a target 480 wide is 1/480, one
            // of its pixels.
            shader.Set("stride", across ? new Vector2(reach / target.Width, 0) : new Vector2(0, reach / target.Height));
            shader.SetTexture("colours", source);
            shader.SetTexture("depths", lit.Depth);
            FullPicture.Fill();
            source = target.Colour;
        }
    }

    void Finish(Target lit, Light light, bool background)
    {
        picture.Begin();
        finish.Use();
        finish.Set("range", new Vector2(View.Near, View.Far));
        finish.Set("blur", light.Blur);
        finish.Set("exposure", light.Exposure);
        finish.Set("background", background ? 1 : 0);
        finish.SetTexture("colours", lit.Colour);
        finish.SetTexture("depths", lit.Depth);
        finish.SetTexture("soft", soft.Colour);
        finish.SetTexture("glow", glow.Colour);
        if (contact is not null) finish.SetTexture("contact", contact.Colour);
        FullPicture.Fill();
    }
}
