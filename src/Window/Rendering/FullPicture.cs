using Raylib_cs;

namespace Knockabout.Window.Rendering;

static class FullPicture
{
    /// <summary>Belongs to the window that was opened last.</summary>
    static uint noVertices;

    public static void Open() => noVertices = Rlgl.LoadVertexArray();

    /// <summary>Runs the present shader on every pixel.</summary>
    public static void Fill()
    {
        Rlgl.EnableVertexArray(noVertices);
        Rlgl.DrawVertexArray(0, 3);
    }
}
