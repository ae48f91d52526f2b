using System.Runtime.CompilerServices;
using Knockabout.Engine.Assets;

namespace Knockabout.Engine.Drawing;

/// <summary>A mesh that a worker makes when it is asked for. What nobody looks at for a while goes, and is made again.</summary>
/// <param name="name">For lists of what takes memory; whoever gives none is called like the field that it is made for.</param>
public class Model(Func<Mesh> make, [CallerMemberName] string name = "")
{
    protected string Name => name;

    readonly Perishable<Mesh> made = new(name, () => Make(make), mesh => mesh.Size);

    /// <summary>Waits until it is made.</summary>
    public Mesh Mesh => made.Use().Result;

    /// <summary>Null while it is still being made.</summary>
    public Mesh? Ready => made.Use() is { IsCompleted: true } done ? done.Result : null;

    static Mesh Make(Func<Mesh> make)
    {
        try
        {
            return make();
        }
        catch (Exception e)
        {
            Log.Error($"A mesh can't be made: {e}");
            return new Mesh([], []);
        }
    }
}
