using Knockabout.Data.Tables;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;
using Knockabout.Match.Rules;
using Knockabout.Match.Setup;
using static Knockabout.Match.Events.HubExtensions;

namespace Knockabout.Match.Net;

/// <summary>Props and skills that a developer orders out of thin air: done here, or asked of the host.</summary>
public sealed partial class GameNetworkManager
{
    void ListenToOrders(bool isOn)
    {
        Hook(ref GameEvents.onRequestServerGenerateProp, OnRequestServerSpawnProp, isOn);
        Hook(ref GameEvents.onRequestServerCastSkill, OnRequestServerCastSkill, isOn);
    }

    void OnRequestServerSpawnProp(int propID)
    {
        if (UIFightData.Role == MatchRole.Client) SendToHost(new C2SRequestServerManuallySpawnProp { propID = propID });
        else if (PropStaticData.GetProp(propID) is not null) multiSessionModel.GetGameSession(groupID)?.GameManager?.GenerateProp(propID);
    }

    void OnRequestServerCastSkill(int skillID)
    {
        if (UIFightData.Role == MatchRole.Client) SendToHost(new C2SRequestServerCastSkill { skillID = (uint)skillID });
        else multiSessionModel.GetGameSession(groupID)?.GameManager?.ExternalCastSkill(HumanData.currentPlayerUID, (uint)skillID);
    }
}
