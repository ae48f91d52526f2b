using Knockabout.Match.Events;

namespace Knockabout.Match.Actor;

public sealed partial class HumanController
{
    /// <summary>The numbers of the marks that a player's device puts on rivals; one less takes the mark off.</summary>
    public enum PunchGrabTargetEnum { PunchTarget = 3, TryGrabTarget = 5, GrabbingTarget = 9 }

    /// <summary>Tells the player's device with whom the character has to do.</summary>
    sealed class TargetMark(HumanController owner, PunchGrabTargetEnum mark)
    {
        string target = "";
        bool isOn;

        public void SetTarget(string uid)
        {
            if (uid == target) return;
            if (isOn) Raise(false);
            target = uid;
            if (isOn) Raise(true);
        }

        public void Update(bool isNowOn)
        {
            if (isNowOn == isOn) return;
            isOn = isNowOn;
            Raise(isOn);
        }

        void Raise(bool show)
        {
            if (target is "") return;
            EffectEvents.onSetPlayerPunchGrabTargetMark?.Invoke(owner.GetActorGroupID(), owner.GetActorUID(), target, (int)mark - (show ? 0 : 1));
        }
    }
}
