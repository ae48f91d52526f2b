namespace Knockabout.Match.Events;

public static partial class GameEvents
{
    /// <summary>A kill worth announcing, or a power prop picked up: then the id is the prop's.</summary>
    public sealed record SpecialKillEventInfo(
        uint groupID, int specialEventID, List<ActorEvents.KillerInfo> killerInfoList, string killedPlayerUID, int bountyValue);

    public sealed record ShowItemAnalogStickInfo(bool showStick, bool showCancelArea, string indicatorString);

    public sealed record ShowCoolDownInfo(int itemSlotNum, bool showCoolDown, float coolDown);
}
