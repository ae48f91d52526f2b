/*
 * Keeps one area mask for a match's robots and passes it to every registered agent whenever an
 * agent joins or the mask changes, so all of them share the same limits. Initialize separately
 * sets up the map's throw points and navmesh surface.
 */
using Knockabout.Engine;
using Knockabout.Engine.Navigation;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Arenas;

namespace Knockabout.Match.Robots;

/// <summary>The robots of one match, the ground that they walk on, and which kinds of it they may use.</summary>
public sealed class AINavigationManager : Component
{
    readonly List<FirstAgent> _agents = [];
    int _navmeshLayerMask = Areas.All;

    public void Initialize(string mapName, uint groupID)
    {
        if (LevelDataRuntTime.GetMap(mapName) is { } level)
            (SceneTree.FindAny<ThrowPointManager>() ?? Owner.Add<ThrowPointManager>()).InitializeThrowPointManager(level.throwAIPoints);
        // A template that can't be created, or one without a NavmeshSurface, ends up in the log
        // and doesn't stop the caller; throw points set above remain.
        try
        {
            var surface = Templates.Create($"Navmesh/{mapName}/NavmeshSurface", Owner);
            surface.Get<NavmeshSurface>()!.agentType = (int)groupID;
        }
        catch (Exception e)
        {
            Log.Error(e.Message);
        }
    }

    public void AddAgent(FirstAgent agent)
    {
        _agents.Add(agent);
        // Brings the newcomer up to date with earlier mask changes; the others get the same value
        // again.
        HandOutMask();
    }

    public void RemoveAgent(FirstAgent agent) => _agents.Remove(agent);

    public void AddAINavigationMask(string mask) => AddToMask([mask]);

    public void RemoveAILayerMask(string mask) => RemoveFromMask([mask]);

    public void AddToMask(string[] layerNames)
    {
        foreach (var name in layerNames) _navmeshLayerMask |= 1 << Areas.Number(name);
        HandOutMask();
    }

    public void RemoveFromMask(string[] layerNames)
    {
        // Area number 3 clears bit 8 and leaves the rest; clearing it twice changes nothing.
        foreach (var name in layerNames) _navmeshLayerMask &= ~(1 << Areas.Number(name));
        HandOutMask();
    }

    void HandOutMask()
    {
        foreach (var agent in _agents) agent.SetAILayer(_navmeshLayerMask);
    }
}
