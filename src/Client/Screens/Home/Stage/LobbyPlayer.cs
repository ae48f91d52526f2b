/*
 * Animates a lobby puppet frame by frame according to the status last asked for. SetNpcStatus
 * looks the status up, hands its expression to the face and its dance to Play; every OnUpdate then
 * moves the dance on, or draws an idle one from a shuffled queue if none is running. Go blends
 * from and to into shown, the pose that the view holds, and goes on to the next step until Rest
 * ends the dance.
 */
using System.Numerics;
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Drawing;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Puppet;
using PuppetView = Knockabout.Engine.Drawing.PuppetView;

namespace Knockabout.Client.Screens;

/// <summary>Brings a puppet on the lobby's stage to life: it breathes, fidgets, and plays the statuses that screens ask for.</summary>
public sealed class LobbyPlayer : Component
{
    const int IdleDances = 5;
    const string Won = "mvp", Lost = "lost";
    const float Breath = 0.012f, BreathsPerSecond = 0.35f;

    readonly PoseMaker shown = new(), from = new();
    readonly Queue<string> idles = [];

    PuppetView view = null!;
    ExpressionDriver face = null!;
    Dance? playing;
    /// <summary>
    /// Replaced by what PoseOf returns and only read, while shown and from are overwritten in
    /// place.
    /// </summary>
    PoseMaker to = new();
    string _lastStatus = "";
    int _roleID, step;
    float time, turn, lastTurn;

    public void SetRoleID(int roleID)
    {
        _roleID = roleID;
        to = PoseOf(HumanAnimation.OwnStand);
        shown.Blend(to, to, 0);
    }

    public int GetRoleID() => _roleID;

    /// <summary>The same again changes nothing.</summary>
    public void SetNpcStatus(string status)
    {
        if (status == _lastStatus) return;
        _lastStatus = status;
        // Names still queued belong to the old status: a loser's dances must not go on after it,
        // nor plain idles after a loss.
        idles.Clear();
        var book = TestRoleStatusData.Instance;
        if (book.GetLobbyRoleStatus(status) is not { } row)
        {
            PlayNewIdleAnim();
            return;
        }
        if (book.GetLobbyExpressionStatus(row.expressionID) is { } expression) face.PlayExpression(expression.expression, expression.expressionMode, expression.fadeTime);
        if (book.GetAnimationStatus(row.animID) is { } animation) PlayAnimation(animation);
    }

    protected override void OnCreate()
    {
        (view, face) = (Get<PuppetView>()!, Get<ExpressionDriver>()!);
        // Handed over once, so shown must be changed in place: another object wouldn't reach the
        // view.
        view.Stance = shown;
        Owner.Smooth = true;
    }

    protected override void OnUpdate()
    {
        view.Mood = face.Mood;
        // A name that Dance.Find doesn't know leaves playing null, so the next one is tried a
        // frame later.
        if (playing is null) PlayNewIdleAnim();
        if (playing is not null) Go(playing.steps[step]);
        BreatheIn();
    }

    void Go(Dance.Step next)
    {
        time += Clock.FrameTime;
        // Eased is slow at both ends: a quarter of the way gives 0.0625 * 2.5, about 0.16.
        float part = Math.Min(1, time / next.seconds), eased = part * part * (3 - 2 * part);
        // The pose is complete once eased reaches about 0.87, before the turn is.
        shown.Blend(from, to, MathF.Min(1, eased * 1.15f));
        turn = lastTurn + (next.turn - lastTurn) * eased;
        // Zero at both ends and next.up half-way, so a hop lands where it began.
        Owner.LocalPosition = new Vector3(0, 4 * next.up * part * (1 - part), 0);
        Owner.LocalAngles = new Vector3(0, turn, 0);
        if (part < 1) return;
        if (step + 1 < playing!.steps.Length) Begin(step + 1);
        else Rest();
    }

    /// <summary>Sleepers wake and the dizzy come round when their dance is over. Winners go on beaming, and losers sulking.</summary>
    void Rest()
    {
        playing = null;
        // Where the status stays as it is, playing remains null and the next OnUpdate draws
        // another dance.
        if (_lastStatus is not (Won or Lost)) SetNpcStatus("idle");
    }

    void BreatheIn()
    {
        // The role's ID shifts the phase, so different puppets don't breathe in step.
        float breath = Breath * MathF.Sin(Clock.Beat * BreathsPerSecond * MathF.Tau + _roleID);
        Owner.LocalScale = new Vector3(1 - breath / 2, 1 + breath, 1 - breath / 2);
    }

    void PlayAnimation(TestRoleStatusData.RoleAnimation animation)
    {
        if (animation.animName == "") PlayNewIdleAnim();
        else Play(animation.animName);
        var prop = RoleSkinStaticData.GetRoleSkinByID(animation.otherLoadGameID);
        bool isForIt = prop is not null && RoleSkinStaticData.CheckCanUseThisBody(prop, RoleStaticData.GetRoleByID(_roleID));
        CostumeDummyPoints.EquipSkin(Owner, SkinSubTypes.Special_Extra, isForIt ? prop : null);
    }

    /// <summary>All of them in an order of their own, then again in another.</summary>
    void PlayNewIdleAnim()
    {
        if (idles.Count == 0)
        {
            string[] order = _lastStatus == Lost ? [.. Dance.ForTheEnd(hasWon: false).Select(sulk => sulk.dance)] : [.. Enumerable.Range(0, IdleDances).Select(idle => $"idle{idle}")];
            Luck.Source.Shuffle(order);
            foreach (var idle in order) idles.Enqueue(idle);
        }
        Play(idles.Dequeue());
    }

    void Play(string dance)
    {
        playing = Dance.Find(dance);
        if (playing is not null) Begin(0);
    }

    /// <summary>
    /// Dropping whole turns keeps a spin from unwinding: after 370 degrees the next step sets out
    /// from 10.
    /// </summary>
    void Begin(int next)
    {
        (step, time, lastTurn) = (next, 0, turn % 360);
        from.Blend(shown, shown, 0);
        to = PoseOf(playing!.steps[next].pose);
    }

    PoseMaker PoseOf(string pose)
    {
        if (pose != HumanAnimation.OwnStand) return PoseBook.Find(pose);
        var model = RoleStaticData.GetRoleByID(_roleID)?.roleModel ?? "Stand";
        // Only what follows the last slash names the pose; without a slash the index is -1 + 1 =
        // 0, which takes it all.
        return PoseBook.Find(model[(model.LastIndexOf('/') + 1)..]);
    }
}
