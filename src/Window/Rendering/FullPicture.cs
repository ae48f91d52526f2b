using Raylib_cs;

namespace Knockabout.Window.Rendering;

static class FullPicture
{
    static readonly uint noVertices = Rlgl.LoadVertexArray();

    /// <summary>Runs the present shader on every pixel.</summary>
    public static void Fill()
    {
        Rlgl.EnableVertexArray(noVertices);
        Rlgl.DrawVertexArray(0, 3);
    }
}
