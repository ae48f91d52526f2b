namespace Knockabout.Toybox.Sounds;

/// <summary>A sound as written: layers that are mixed, then the steps that the mix goes through.</summary>
sealed record Recipe(string Name, Line Head, List<Layer> Layers, List<Line> Mix)
{
    public IEnumerable<string> Unread => Layers.SelectMany(layer => layer.Steps.Prepend(layer.Head)).Concat(Mix).Prepend(Head).SelectMany(line => line.Unread);
}

/// <summary>A chain of blocks: the first ones make samples, the rest shape them.</summary>
sealed record Layer(Line Head, List<Line> Steps);
