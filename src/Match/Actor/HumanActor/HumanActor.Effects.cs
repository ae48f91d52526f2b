using Knockabout.Match.Presentation;

namespace Knockabout.Match.Actor;

/// <summary>What hangs on the character, or lies around it: it ends with the body that it was made for.</summary>
public sealed partial class HumanActor
{
    readonly List<uint> effects = [];

    public void AddEffect(uint effectUID) => effects.Add(effectUID);

    public void ClearEffect()
    {
        if (EffectManager.Exists) effects.ForEach(EffectManager.Instance.DestroyEffect);
        effects.Clear();
    }
}
