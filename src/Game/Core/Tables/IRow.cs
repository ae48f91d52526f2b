namespace Knockabout.Game.Core;

/// <summary>A row of a design table.</summary>
public interface IRow
{
    int ID { get; }
}
