using Knockabout.Engine.Navigation;

namespace Knockabout.Match.Robots;

/// <summary>What several of a robot's habits go by, in metres, seconds and metres a second. Each habit has its own numbers above it.</summary>
public sealed partial class FirstAgent
{
    // A body
    const float ArmsLength = 1.4f, Elbow = 0.6f;

    /// <summary>Down, from the spine of who stands to that of who lies there. Whoever has grown reaches further.</summary>
    const float ReachDown = 0.95f;

    const float JumpHeight = 1, Gravity = 9.81f;
    const float RunningSpeed = 4, EasySpeed = 3;

    /// <summary>Metres a second squared by which a running puppet slows down.</summary>
    const float Braking = 5;

    // The ground
    /// <summary>From here on a step over the edge is a fall, and from there on somebody is on another floor.</summary>
    const float HighEnough = WalkGrid.HighEnough, HighAbove = 1;

    /// <summary>How far below there may still be ground, and how wide a gap is that nobody overlooks.</summary>
    const float Deep = 12, WidthOfGaps = 0.7f;

    /// <summary>From the edge: for whoever goes along it, and for whoever has just come up.</summary>
    const float KeepAway = 0.35f, FarFromTheBrink = 2;

    /// <summary>For so far a way has to be free, and within so much nobody has got anywhere.</summary>
    const float FreeFor = 0.9f, Progress = 0.6f;

    /// <summary>From a corner within which it counts as passed, at once and from its far side.</summary>
    const float OnTheSpot = 0.3f, AlmostThere = 0.8f;

    /// <summary>Whoever has got nowhere for so long does something else.</summary>
    const float Hesitation = 0.8f;

    // The others
    /// <summary>So near is somebody right behind one, beside one, or worth going to on the same floor.</summary>
    const float AtOnesHeels = 2.2f, Near = 2.5f, Tempting = 3;

    /// <summary>From the middle of a power box.</summary>
    const float BoxInReach = 1.2f;

    /// <summary>Whoever was thrown has woken up again, whoever was down is fast again, or whoever was in the air.</summary>
    const float OneSleep = 8, Groggy = 1, Landed = 0.5f;

    // Directions
    const int Eighths = 8;
    const float Eighth = MathF.Tau / Eighths;

    /// <summary>How exactly one has to look there.</summary>
    const float Straight = 0.95f, Ahead = 0.7f;
}
