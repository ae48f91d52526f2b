/*
 * Keeps a list of the status rows in force for one character and shows the expression of the
 * heaviest. Statuses come in through OnExpressionStart and OnExpressionEnd, moments through game
 * events that put a row in for 1.2 seconds; each change of the list ends in PlayAExpression. In a
 * local game or tutorial that goes straight on to ForcePlayExpression and the face's driver,
 * otherwise the choice goes out as an event. InitializeHumanBlendshapeController has to run before
 * an expression is played, since it sets whose events count and which driver plays.
 */
using System.Collections;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Events;
using Knockabout.Match.Setup;
using RoleStatus = Knockabout.Match.Actor.TestRoleStatusData.RoleStatus;

namespace Knockabout.Match.Actor;

/// <summary>Makes a character's face fit what happens to it: the weightiest of its statuses, and short moments such as a blow.</summary>
public sealed class HumanBlendshapeController : Component
{
    const float SecondsOfAMoment = 1.2f;

    readonly List<RoleStatus> _roleGameStatusCached = [];
    ExpressionDriver _expressionDriver = null!;
    uint _groupID;
    string _actorUID = "";
    /// <summary>
    /// The last choice, whether played here or announced; IsNew alone writes it.
    /// </summary>
    int _currentExpressionID;

    public void InitializeHumanBlendshapeController(uint groupID, string actorUID)
    {
        (_groupID, _actorUID) = (groupID, actorUID);
        _expressionDriver = Owner.GetOrAdd<ExpressionDriver>();
    }

    public void OnExpressionStart(BaseStatus status) => StartExpression(status.ToString());

    /// <param name="cause">A status, or what the match's end means for the character.</param>
    public void StartExpression(string cause)
    {
        if (TestRoleStatusData.Instance.GetGameRoleStatus(cause) is not { } row) return;
        _roleGameStatusCached.Add(row);
        PlayAExpression();
    }

    public void OnExpressionEnd(BaseStatus status)
    {
        if (TestRoleStatusData.Instance.GetGameRoleStatus(status.ToString()) is not { } row) return;
        // Takes out all copies of the row, because a status may have been started more than once;
        // if there was none, the face is left alone.
        bool wasFelt = false;
        while (_roleGameStatusCached.Remove(row)) wasFelt = true;
        if (wasFelt) PlayAExpression();
    }

    public void ForcePlayExpression(int expressionID)
    {
        // The lookup comes before IsNew, which remembers the ID: an unknown one must not count as
        // the current expression.
        if (TestRoleStatusData.Instance.GetGameExpressionStatus(expressionID) is not { } expression || !IsNew(expression)) return;
        _expressionDriver.PlayExpression(expression.expression, expression.expressionMode, expression.fadeTime);
    }

    protected override void OnEnable() => Listen(true);

    protected override void OnDisable() => Listen(false);

    void Listen(bool isOn)
    {
        HubExtensions.Hook(ref GameEvents.onPlayerUseProp, OnUseProp, isOn);
        HubExtensions.Hook(ref GameEvents.onPlayerPunch, OnPunch, isOn);
        HubExtensions.Hook(ref GameEvents.onPlayerGetThump, OnGetThump, isOn);
        HubExtensions.Hook(ref GameEvents.onPlayerBeenHitByPlayer, OnBeenHit, isOn);
        HubExtensions.Hook(ref GameEvents.onPlayerCastingSkill, OnCastingSkill, isOn);
    }

    void OnUseProp(uint group, string uid, int prop) => ExpressionOnce(group, uid, "useProp");

    void OnPunch(uint group, string uid) => ExpressionOnce(group, uid, nameof(BaseStatus.bsPunching));

    void OnGetThump(uint group, string uid) => ExpressionOnce(group, uid, "getThump");

    void OnBeenHit(uint group, string uid, float knockOutValue) => OnGetThump(group, uid);

    void OnCastingSkill(uint group, string uid, int skill) => ExpressionOnce(group, uid, "castingSkill");

    void ExpressionOnce(uint group, string uid, string moment)
    {
        if (group != _groupID || uid != _actorUID || TestRoleStatusData.Instance.GetGameRoleStatus(moment) is not { } row) return;
        _roleGameStatusCached.Add(row);
        PlayAExpression();
        StartRoutine(Forget(row));
    }

    IEnumerator Forget(RoleStatus moment)
    {
        yield return Wait.Seconds(SecondsOfAMoment);
        // Takes out one copy only, so that a later blow keeps its own time: after blows at 0 and
        // 0.5 seconds the row stays until 1.7.
        _roleGameStatusCached.Remove(moment);
        PlayAExpression();
    }

    /// <summary>Of two that weigh the same the earlier one stays.</summary>
    void PlayAExpression()
    {
        TestRoleStatusData.RoleExpression? strongest = null;
        foreach (var row in _roleGameStatusCached)
            if (TestRoleStatusData.Instance.GetGameExpressionStatus(row.expressionID) is { } felt && (strongest is null || felt.weight > strongest.weight)) strongest = felt;
        // With nothing left to show, the driver is not called, and the last expression runs on by
        // its wrap mode.
        if (strongest is null) return;
        // ForcePlayExpression asks IsNew itself; asking here as well would make a looping
        // expression look current already, and it would not start.
        if (UIFightData.IsLocalGameOrTutorial) ForcePlayExpression(strongest.expressionID);
        else if (IsNew(strongest)) EffectEvents.onPlayActorRoleExpression?.Invoke(_groupID, _actorUID, strongest.expressionID);
    }

    /// <summary>What goes on goes on; what happens once may happen again.</summary>
    bool IsNew(TestRoleStatusData.RoleExpression expression)
    {
        if (expression.expressionID == _currentExpressionID && expression.expressionMode != WrapMode.Once) return false;
        _currentExpressionID = expression.expressionID;
        return true;
    }
}
