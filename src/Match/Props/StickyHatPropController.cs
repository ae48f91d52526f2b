using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;

namespace Knockabout.Match.Props;

/// <summary>Sticks to the first puppet that it touches, and works on that one, which wears it as long as it sees nothing.</summary>
public sealed class StickyHatPropController : StickyPropController
{
    HumanController? wearer;

    public override bool OnSticked(HumanController puppet)
    {
        if (wearer is not null) return false;
        wearer = puppet;
        return true;
    }

    /// <summary>Off whoever can't be blinded any more it falls at once: nothing else would end it.</summary>
    protected override void Explosion()
    {
        if (!wearer.Exists() || !wearer.AllowCastingCommand(BaseStatus.ssBlind))
        {
            Root.Destroy();
            return;
        }
        wearer.StickHat(Root);
        GoOff(OwnSkill, extraParam: wearer.GetActorUID());
    }
}
