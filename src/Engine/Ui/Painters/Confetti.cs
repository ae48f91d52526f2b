/*
 * Draws a fixed set of scraps whose places follow from the painter's time alone, so nothing is
 * updated between frames. Throw picks their starts, speeds and looks once, from a fixed seed, when
 * the class is initialised. Show then works out fall, sway, tumble and spin for each scrap and
 * adds it to the painter as a tinted quad.
 */
using System.Numerics;
using Knockabout.Engine.Drawing;
using SkiaSharp;

namespace Knockabout.Engine.Ui;

/// <summary>Scraps of paper that flutter down, for something to celebrate.</summary>
static class Confetti
{
    const int Count = 110;
    /// <summary>
    /// Margin above and below the area where scraps wrap unseen. The largest, 40 by 20, reaches
    /// about 22.4 from its centre, so a larger Size needs a larger Reach.
    /// </summary>
    const float Reach = 24;

    static readonly Tone[] tones = [Style.Sun, Style.Coral, Style.Mint, Style.Sky, Style.Grape, Style.Rose];
    static readonly UITexture slip = MakeScrap(4), disc = MakeScrap(9);
    /// <summary>
    /// Must stay below tones, slip and disc: static fields are initialised in textual order, and
    /// Throw reads all three.
    /// </summary>
    static readonly Scrap[] scraps = Throw(new Random(11));

    /// <summary>Its place is a part of the screen; speeds are in units and in turns a second.</summary>
    readonly record struct Scrap(Vector2 Place, float Fall, float Size, float Turn, float Spin, float Tumble, Colour Colour, UITexture Shape);

    public static void Show(UIGraphic it, UIPainter painter, float alpha)
    {
        var (size, space) = (it.Rect.CurrentSize, painter.SpaceOf(it.Owner));
        foreach (var scrap in scraps)
        {
            float time = painter.Time;
            // With a height of 1000 the fall repeats every 1048 units: a start of 0.5 at speed 100
            // gives 1100 after 6 seconds, which wraps to 52 and ends at 28.
            float y = (scrap.Place.Y * size.Y + scrap.Fall * time) % (size.Y + 2 * Reach) - Reach;
            float x = scrap.Place.X * size.X + 22 * Wave(scrap.Tumble * time / 2 + scrap.Turn);
            var place = it.FromCorner(x, y);
            // Seen from the edge it is thin.
            var matrix = Matrix4x4.CreateScale(1, 0.2f + 0.8f * MathF.Abs(Wave(scrap.Tumble * time + scrap.Place.X)), 1)
                * Matrix4x4.CreateRotationZ((scrap.Turn + scrap.Spin * time) * MathF.Tau)
                * Matrix4x4.CreateTranslation(place.X, place.Y, 0);
            var half = new Vector2(scrap.Size, scrap.Size / 2);
            painter.Add(scrap.Shape, matrix * space, new(-half.X, half.Y), 2 * half, scrap.Colour, alpha);
        }
    }

    static float Wave(float turns) => MathF.Sin(turns * MathF.Tau);

    static Scrap[] Throw(Random chance)
    {
        var thrown = new Scrap[Count];
        for (int i = 0; i < Count; i++)
        {
            float Between(float low, float high) => low + (high - low) * chance.NextSingle();
            // Three in four scraps from the middle third move half a width aside: 0.4 becomes 0.9,
            // and 0.6 becomes 0.1.
            float x = chance.NextSingle();
            // The middle belongs to whoever is celebrated.
            if (MathF.Abs(x - 0.5f) < 0.16f && chance.Next(4) > 0) x = (x + 0.5f) % 1;
            // Six tones and every third scrap a disc: Sun and Sky are always discs, the other
            // tones always slips.
            var tone = tones[i % tones.Length].Light;
            thrown[i] = new(new(x, chance.NextSingle()), Between(70, 150), Between(9, 20), chance.NextSingle(), Between(-0.2f, 0.2f), Between(0.2f, 0.6f),
                new(tone.Red, tone.Green, tone.Blue), i % 3 == 0 ? disc : slip);
        }
        return thrown;
    }

    static UITexture MakeScrap(float radius)
    {
        var texture = new UITexture(42, 22);
        texture.Paint(canvas => canvas.Round(SKRect.Create(1, 1, 40, 20), radius, SKColors.White, new(215, 215, 215)));
        return texture;
    }
}
