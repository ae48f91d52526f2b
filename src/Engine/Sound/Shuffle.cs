namespace Knockabout.Engine.Sound;

/// <summary>Chooses which variant of an effect comes next: never the same twice running.</summary>
public sealed class Shuffle(int variants)
{
    int last = -1;

    public int Next()
    {
        if (variants == 1) return 0;
        int next = Random.Shared.Next(last < 0 ? variants : variants - 1);
        return last = last >= 0 && next >= last ? next + 1 : next;
    }
}
