using System.Globalization;
using Knockabout.Match.Events;

namespace Knockabout.Match.Actor;

public sealed partial class HumanController
{
    HumanFxController _humanFxController = null!;
    HumanBlendshapeController? _humanBlendshapeController;

    /// <summary>The match network brings a face that the authority has chosen.</summary>
    public void PlayRoleExpression(int expressionID) => _humanBlendshapeController?.ForcePlayExpression(expressionID);

    /// <summary>Of 100, which is how far fire, frost or stone can come. What lies between two steps is blended.</summary>
    const int VisibleStep = 4;

    /// <summary>Shows it here, or tells those devices that do.</summary>
    internal void ChangeFx(FxState state, bool isOn, float? amount = null)
    {
        int step = state == FxState.Blind ? 1 : VisibleStep;
        string text = amount is { } number ? ((int)(number / step) * step).ToString(CultureInfo.InvariantCulture) : "";
        if (ShowLocalEffect) _humanFxController.ChangeToFxState((uint)state, isOn, text, 0);
        else EffectEvents.onChangePlayerFx?.Invoke(new(GetActorGroupID(), GetActorUID(), (uint)state, isOn, text, 0));
    }
}
