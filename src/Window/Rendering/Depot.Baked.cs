using Knockabout.Engine.Drawing;
using Raylib_cs;

namespace Knockabout.Window.Rendering;

/// <summary>The corners' light of the arena that was drawn last.</summary>
sealed partial class Depot
{
    BakedLight? baked;
    uint bakedTexture;

    /// <summary>0 while it isn't known.</summary>
    public unsafe uint TextureOf(BakedLight light, bool waits)
    {
        if (light == baked) return bakedTexture;
        if ((waits ? light.Distances : light.Ready) is not { } distances) return 0;
        DisposeBaked();
        fixed (byte* data = distances) bakedTexture = Target.LoadTexture(data, light.Width, light.Height, PixelFormat.UncompressedGrayscale);
        baked = light;
        return bakedTexture;
    }

    void DisposeBaked()
    {
        if (bakedTexture != 0) Rlgl.UnloadTexture(bakedTexture);
        (baked, bakedTexture) = (null, 0);
    }
}
