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
        fixed (byte* data = WithLayerAbove(distances, light)) bakedTexture = Target.LoadTexture(data, light.Width, light.Height, PixelFormat.UncompressedGrayAlpha);
        baked = light;
        return bakedTexture;
    }

    /// <summary>Each place beside the one above it, so that the shader has both at one look.</summary>
    static byte[] WithLayerAbove(byte[] distances, BakedLight light)
    {
        var pairs = new byte[distances.Length * 2];
        for (int layer = 0; layer < BakedLight.Layers; layer++)
            for (int z = 0; z < light.Side; z++)
            {
                int place = light.PlaceOf(layer, z), above = light.PlaceOf(Math.Min(layer + 1, BakedLight.Layers - 1), z);
                for (int x = 0; x < light.Side; x++) (pairs[(place + x) * 2], pairs[(place + x) * 2 + 1]) = (distances[place + x], distances[above + x]);
            }
        return pairs;
    }

    void DisposeBaked()
    {
        if (bakedTexture != 0) Rlgl.UnloadTexture(bakedTexture);
        (baked, bakedTexture) = (null, 0);
    }
}
