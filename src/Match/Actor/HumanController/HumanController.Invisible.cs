using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;

namespace Knockabout.Match.Actor;

public sealed partial class HumanController
{
    const float SecondsOfBetrayal = 1;

    /// <summary>Since an attack or a grip gave an invisible character away.</summary>
    double betrayedAt = double.MinValue;
    bool isInHalfInvisible, isDoingSomeHarmfulMotion;

    /// <summary>Team mates still see a shimmer.</summary>
    public void SetPlayerToInvisible()
    {
        bool isFriend = ShowLocalEffect && _humanActor.IsOnPlayersSide || IsLocalPlayer;
        ChangeFx(ShowLocalEffect && isFriend ? FxState.HalfInvis : FxState.Invis, true);
        if (ShowLocalEffect && !isFriend) theUIPlayerHUD?.ShowPlayerHud(false);
    }

    public void DoSomeHarmfulMotionWhenInvisible() => isDoingSomeHarmfulMotion = ContainStatus(BaseStatus.ssInvisible);

    void CancelPlayerInvisible()
    {
        isInHalfInvisible = false;
        ChangeFx(FxState.Invis, false);
        if (ShowLocalEffect) theUIPlayerHUD?.ShowPlayerHud(true);
    }

    void UpdateHalfInvisible()
    {
        if (!ContainStatus(BaseStatus.ssInvisible)) return;
        if (isDoingSomeHarmfulMotion || IsGrabbing())
        {
            isDoingSomeHarmfulMotion = false;
            betrayedAt = Clock.RealTime;
            if (!isInHalfInvisible) ChangeFx(FxState.HalfInvis, true);
            isInHalfInvisible = true;
        }
        else if (isInHalfInvisible && Clock.RealTime - betrayedAt > SecondsOfBetrayal)
        {
            isInHalfInvisible = false;
            SetPlayerToInvisible();
        }
    }
}
