namespace Knockabout.Match.Actor;

/// <summary>Plays a character in place of a person. A component on the character.</summary>
public interface IRobotBrain
{
    bool IsAIEnabled();

    /// <summary>For which people hold the jump button.</summary>
    bool WantsToSprint { get; }

    void RunAI(bool running);

    /// <summary>Forgets whom it was after.</summary>
    void ResetAI();

    /// <summary>Whether it is after that one, and not only happens to reach him.</summary>
    bool Means(HumanController rival);
}
