namespace Knockabout.Engine.Scenes;

/// <summary>What a routine can yield to go on later.</summary>
public interface IWait
{
    bool IsOver { get; }
}
