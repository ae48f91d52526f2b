namespace Knockabout.Engine.Drawing;

/// <summary>A mesh that a worker makes when it is first asked for.</summary>
public class Model(Func<Mesh> make)
{
    readonly Lazy<Task<Mesh>> work = new(() => Task.Run(() => Make(make)));

    /// <summary>Waits until it is made.</summary>
    public Mesh Mesh => work.Value.Result;

    /// <summary>Null while it is still being made.</summary>
    public Mesh? Ready => work.Value is { IsCompleted: true } done ? done.Result : null;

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
