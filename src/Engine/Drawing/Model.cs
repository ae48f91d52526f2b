using Knockabout.Engine.Assets;

namespace Knockabout.Engine.Drawing;

/// <summary>A mesh that a worker makes when it is asked for. What nobody looks at for a while goes, and is made again.</summary>
public class Model(Func<Mesh> make)
{
    readonly Perishable<Mesh> made = new(() => Make(make));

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
