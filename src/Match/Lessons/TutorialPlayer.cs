using Knockabout.Engine.Scenes;

namespace Knockabout.Match.Lessons;

/// <summary>Tells a lesson which of its two actors this is.</summary>
public sealed class TutorialPlayer : Component
{
    public string actorUID = "";
}
