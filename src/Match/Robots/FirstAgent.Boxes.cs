using System.Numerics;
using Knockabout.Data.Tables;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Arenas;
using Knockabout.Match.Net;

namespace Knockabout.Match.Robots;

/// <summary>Boxes with props, the treasure, and the power box, which has to be struck.</summary>
public sealed partial class FirstAgent
{
    /// <summary>Metres from which a fist still reaches a power box, and how far behind its middle one may stand beside it.</summary>
    const float FistsLength = 0.6f, AroundTheCorner = 0.3f;

    /// <summary>Metres a second at which nobody runs past it.</summary>
    const float Strolling = 4.5f;

    /// <summary>Metres within which a rival stands beside somebody, and seconds after a blow in which one strikes back.</summary>
    const float Beside = 1.5f, StillSmarts = 1.5f;

    SceneObject? PowerBoxHere => GameNetworkManager.Instance.PropsOf(_groupID)?.ActivePropPowerBox is { IsActive: true } box && box.Exists() ? box : null;

    void FindPowerBox(float radius)
    {
        if (HasBetterToDoThan(PowerBox) || PowerBoxHere is not { } box || IsFriendAt(box) || IsBesieged(box)) return;
        var beside = InSightAt(box.Position);
        if (Vector3.Distance(beside, Spine) < radius) Consider(box, beside);
    }

    void FindPropBoxes(float radius)
    {
        if (HasBetterToDoThan(PropBox) || GameNetworkManager.Instance.PropsOf(_groupID) is not { } props) return;
        float far = Math.Min(radius, NearestFight);
        foreach (var box in props.GetRegularActiveBoxes()) ConsiderBox(box.Owner, far);
        if (props.Treasure.Exists()) ConsiderBox(props.Treasure!, far);
    }

    bool HasBetterToDoThan(int box) =>
        IsRiding() == TreeStatus.Success || _humanControl.ContainStatus(BaseStatus.ssEnlarge) || !AreRivalsAwake || IsNeededMoreThan(box);

    void ConsiderBox(SceneObject box, float radius)
    {
        if (!HasGivenUp(box) && Vector3.Distance(box.Position, Spine) < radius && !IsFriendNearerTo(box)) Consider(box, box.Position);
    }

    /// <summary>Metres to it: whoever runs past it for a box seems to desert.</summary>
    float NearestFight
    {
        get
        {
            float nearest = float.PositiveInfinity;
            foreach (var rival in Rivals)
                if (CanFight(rival) && !IsDown(rival)) nearest = MathF.Min(nearest, Vector3.Distance(PlaceOf(rival), Spine));
            return nearest;
        }
    }

    /// <summary>Nobody turns his back on the last rival for it, nor leaves somebody beside him to go there, nor lets himself be beaten up at it.</summary>
    bool IsBesieged(SceneObject box)
    {
        if (IsFinal) return NearestFight < Near;
        bool hasToGoThere = Vector3.Distance(Spine, box.Position) > 2 * BoxInReach;
        return (hasToGoThere || _humanControl._humanActor.WasHit(StillSmarts)) && NearestFight < Beside;
    }

    /// <summary>Two would only push each other away from it.</summary>
    bool IsFriendAt(SceneObject box) => Friends.Exists(friend => IsAwake(friend) && friend.Owner.Get<FirstAgent>() is { targetType: PowerBox }
        && Vector3.Distance(PlaceOf(friend), box.Position) < Math.Min(2 * BoxInReach, Vector3.Distance(Spine, box.Position)));

    /// <summary>As near to the robot as can be, but before the box or beside it: behind it nobody would see who strikes.</summary>
    Vector3 InSightAt(Vector3 box)
    {
        var (front, way) = (FrontOf(box), (Spine - box).Flat.Unit);
        if (Vector3.Dot(way, front) < 0) way = Vector3.Cross(Vector3.UnitY, front) * (Vector3.Cross(front, way).Y < 0 ? -1 : 1);
        return box + way * BoxInReach;
    }

    static Vector3 FrontOf(Vector3 box) => ((ArenaStage.Current?.Plan.Camera.Eye ?? Vector3.Zero) - box).Flat.Unit;

    /// <summary>Near enough to strike it, and in sight.</summary>
    public TreeStatus IsAtTheBox() => If(TargetPlace is { } box && _humanControl.IsGrounded() && Speed.Length() < Strolling
        && (box - Spine).Flat.Length() < BoxInReach + FistsLength && Vector3.Dot((Spine - box).Flat.Unit, FrontOf(box)) > -AroundTheCorner);

    /// <summary>Whoever has climbed up to one takes it.</summary>
    bool IsBoxBeside
    {
        get
        {
            bool hasRoom = _humanControl.GetInvetoryAIPropType() == 0 && _humanControl.GetRecentAIPropType() == 0;
            if (!hasRoom || GameNetworkManager.Instance.PropsOf(_groupID) is not { } props) return false;
            foreach (var box in props.GetRegularActiveBoxes())
                if (Vector3.Distance(box.Position, Spine) < Tempting && MathF.Abs(box.Position.Y - Spine.Y) < HighAbove && !HasGivenUp(box.Owner)) return true;
            return false;
        }
    }
}
