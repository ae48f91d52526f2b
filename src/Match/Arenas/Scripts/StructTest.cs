using Knockabout.Engine.Scenes;

namespace Knockabout.Match.Arenas;

/// <summary>What a call of a script is about. Scripts know only its number; the object itself would lead them to all others.</summary>
readonly record struct StructTest(SceneObject? go)
{
    /// <param name="a">The number by which the script knows it.</param>
    /// <param name="b">What it wants of it.</param>
    public SceneObject? GetGo(int a, object b) => go;
}
