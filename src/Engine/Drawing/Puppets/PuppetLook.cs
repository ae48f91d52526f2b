using System.Numerics;

namespace Knockabout.Engine.Drawing;

/// <summary>What a puppet is and wears, by asset path. What is left out is the fur's own.</summary>
public sealed record PuppetLook
{
    /// <summary>Such as Puppets/Heads/Rusk.</summary>
    public string Head { get; init; } = "";

    /// <summary>Build and colours of the body, such as Puppets/Fur/Rusk-dyed.</summary>
    public string Fur { get; init; } = "Puppets/Fur/Rusk";

    /// <summary>Clothes, such as Puppets/Tops/sailor and Puppets/Bottoms/chef. They are cut for their wearer.</summary>
    public string Top { get; init; } = "";
    public string Bottom { get; init; } = "";

    public WornThing[] Things { get; init; } = [];

    /// <summary>A puppet in its own clothes.</summary>
    public static PuppetLook Of(string name) => new() { Fur = $"Puppets/Fur/{name}" };
}

/// <summary>A hat, glasses, something to hold or a prop.</summary>
/// <param name="Path">Such as Puppets/Things/crown or props/bomb.</param>
/// <param name="Place">Where it hangs on the bone, from that bone's own origin. Without a place it sits where such things belong on this puppet.</param>
public sealed record WornThing(string Path, Bone Bone = Bone.Head, Matrix4x4? Place = null)
{
    /// <summary>For what is held or stepped in: on the left instead of the right.</summary>
    public bool IsLeft { get; init; }

    /// <summary>Tufts and the like vanish below it. Where nothing is said, hats do that.</summary>
    public bool? PressesDown { get; init; }
}
