using Knockabout.Engine.Drawing;
using Raylib_cs;

namespace Knockabout.Window.Rendering;

/// <summary>The corners' light of the arena that was drawn last: of its ground, and of what floats.</summary>
sealed partial class Depot
{
    readonly (BakedLight? Light, uint Texture)[] baked = new (BakedLight?, uint)[2];

    /// <summary>0 while it isn't known.</summary>
    public unsafe uint TextureOf(BakedLight light, bool isAfloat, bool waits)
    {
        ref var kept = ref baked[isAfloat ? 1 : 0];
        if (light == kept.Light) return kept.Texture;
        if ((waits ? light.Distances : light.Ready) is not { } distances) return 0;
        if (kept.Texture != 0) Rlgl.UnloadTexture(kept.Texture);
        fixed (byte* data = distances) kept = (light, Target.LoadTexture(data, light.Width, light.Height, PixelFormat.UncompressedGrayscale));
        return kept.Texture;
    }

    void DisposeBaked()
    {
        foreach (var (_, texture) in baked)
            if (texture != 0) Rlgl.UnloadTexture(texture);
        Array.Clear(baked);
    }
}
