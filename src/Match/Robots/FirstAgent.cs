/*
 * Runs a behaviour tree for one character, with fixed steps before and after it. InitializeAI has
 * to come first, as it binds the character and the navigation; then RunAI(true), without which
 * OnUpdate does nothing. Each run measures Elapsed, which the timers of the moves add up, and then
 * lets the tree act. Tree and steps share plan and memory, which ResetAI replaces together.
 */
using Knockabout.Data.Tables;
using Knockabout.Engine.Navigation;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;
using Knockabout.Match.Setup;

namespace Knockabout.Match.Robots;

/// <summary>
/// Plays a character by the behaviour tree content/Ai/NavTestBT.xml, with exactly the moves that a player has. The public
/// properties and the methods that give a status are what the tree can use.
/// </summary>
public sealed partial class FirstAgent : Component, IRobotBrain
{
    const int FramesPerStep = 3;

    HumanController _humanControl = null!;
    NavmeshAgent _navmeshAgent = null!;
    ThrowPointManager? _throwPointManager;
    Plan plan = new();
    Memory memory = new();
    uint _groupID;
    string _UID = "";
    bool enableRunningAI;
    int counter;
    double initTime, lastStep;

    public float loopTime { get; set; }

    /// <summary>Game time since the tree ran last.</summary>
    float Elapsed { get; set; }

    public void InitializeAI(HumanController humanControl, uint groupID, string UID, int aiStage, float mloopTime)
    {
        _humanControl = humanControl;
        (_groupID, _UID, loopTime, initTime) = (groupID, UID, mloopTime, Clock.Time);
        SetAILevelData(aiStage);
        smallSkillStartTime = Chance.Source.Next(8, 18);
        // A repeated call keeps the agent it has, but agentType follows the new group.
        _navmeshAgent ??= Owner.GetOrAdd<NavmeshAgent>();
        _navmeshAgent.agentType = (int)groupID;
        _throwPointManager ??= SceneTree.FindAny<ThrowPointManager>();
    }

    public void RunAI(bool running) => enableRunningAI = running;

    public bool IsAIEnabled() => enableRunningAI;

    public bool WantsToSprint => plan.IsBoosting;

    /// <summary>
    /// Leaves enableRunningAI alone, so a running robot goes on with a fresh plan, without target
    /// or path.
    /// </summary>
    public void ResetAI()
    {
        (plan, memory, _navmeshLayerMask) = (new(), new(), Areas.All);
        if (_humanControl.Exists()) _humanControl._interactionSystem.propDirection = default;
    }

    protected override void OnDisable()
    {
        RunAI(false);
        ResetAI();
        NetworkEventManager.onAgentRemoved?.Invoke(_groupID, this);
    }

    protected override void OnUpdate()
    {
        if (!enableRunningAI || !_humanControl.Exists() || plan.Tree is null) return;
        if (_humanControl.ContainStatus(BaseStatus.ssCrazy)) Steer(plan.Stick); // they turn a little with each frame in which they are steered
        // Only these kinds count frames, and run the tree on every third; in others it runs each
        // frame.
        if (UIFightData.Kind is MatchKind.Party or MatchKind.Robots or MatchKind.Served && ++counter < FramesPerStep) return;
        counter = 0;
        // Capped, or a pause would use up the timers at once: with a Step of 0.02, ten seconds
        // count as 0.06.
        Elapsed = Math.Min((float)(Clock.Time - lastStep), FramesPerStep * Clock.Step);
        lastStep = Clock.Time;
        if (plan.IsCatching)
        {
            CatchTheEdge();
            return;
        }
        // Pushed ahead as long as it lasts. In the air, Max keeps a longer wait from being cut
        // short.
        if (!IsAwake(_humanControl) || IsDown(_humanControl)) memory.SteadyFrom = Clock.Time + Groggy;
        else if (!_humanControl.IsGrounded()) memory.SteadyFrom = Math.Max(memory.SteadyFrom, Clock.Time + Landed);
        DropScenery();
        LiftAgain();
        StopPointing();
        EndDodge();
        // Read before the tree runs, as Move clears the flag: EndLeg stops only if it was set and
        // still is.
        bool wasPassing = plan.IsPassing;
        plan.Tree.Run(this);
        EndLeg(wasPassing);
        FreeItself();
        MakeWay();
        KeepOffTheEdge();
        FlyBack();
        CatchTheEdge();
    }
}
