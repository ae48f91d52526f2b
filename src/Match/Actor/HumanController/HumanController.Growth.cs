using Knockabout.Data.Tables;
using Knockabout.Match.Rules;
using Knockabout.Match.Setup;

namespace Knockabout.Match.Actor;

public sealed partial class HumanController
{
    /// <summary>Grows; nobody acts meanwhile. The end of <see cref="BaseStatus.ssEnlarge"/> shrinks it again.</summary>
    public void ExecuteEnlargeEffect(float targetScale, float inputEnlargeTime, float enlargeDuration)
    {
        AddStatus(BaseStatus.nsEnlarge);
        _puppet.DoEnlarge(targetScale, inputEnlargeTime, enlargeDuration, () => RemoveStatus(BaseStatus.nsEnlarge));
        if (UIFightData.IsServerOrLocalGame) _onCharacterEnlarge?.Invoke(inputEnlargeTime, targetScale, enlargeDuration);
    }
}
