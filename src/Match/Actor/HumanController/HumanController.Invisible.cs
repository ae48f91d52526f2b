namespace Knockabout.Match.Actor;

public sealed partial class HumanController
{
    /// <summary>Team mates still see a shimmer.</summary>
    public void SetPlayerToInvisible()
    {
        bool isFriend = ShowLocalEffect && _humanActor.IsOnPlayersSide || IsLocalPlayer;
        ChangeFx(ShowLocalEffect && isFriend ? FxState.HalfInvis : FxState.Invis, true);
    }

    /// <summary>An attack gives it away.</summary>
    public void DoSomeHarmfulMotionWhenInvisible() => Find<InvisibleStatus>()?.Betray();
}
