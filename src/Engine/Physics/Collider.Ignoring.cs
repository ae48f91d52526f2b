namespace Knockabout.Engine.Physics;

/// <summary>Colliders that pass through each other.</summary>
public abstract partial class Collider
{
    HashSet<Collider>? ignored;

    /// <summary>Colliders of different groups never touch; 0 touches all.</summary>
    public uint Group { get; set; }

    public void IgnoreCollision(Collider other, bool ignore = true)
    {
        Ignore(this, other, ignore);
        Ignore(other, this, ignore);
    }

    internal bool Touches(Collider other) =>
        (Group == other.Group || Group == 0 || other.Group == 0) && ignored?.Contains(other) != true;

    /// <summary>Or each of the fallen would keep the one before it.</summary>
    protected override void OnDestroy()
    {
        foreach (var other in ignored ?? []) other.ignored?.Remove(this);
        ignored = null;
    }

    /// <summary>Whoever was destroyed meanwhile is forgotten: shots and fallen puppets would stay in the floor's memory for ever.</summary>
    static void Ignore(Collider a, Collider b, bool ignore)
    {
        a.ignored?.RemoveWhere(static other => other.IsDestroyed);
        if (ignore) (a.ignored ??= []).Add(b);
        else a.ignored?.Remove(b);
    }
}
