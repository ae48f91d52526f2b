using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Events;

namespace Knockabout.Match.Actor;

public sealed partial class HumanController
{
    /// <summary>A little less than the player's own button waits, as the line may have been slow.</summary>
    const float StickerPause = 4.5f;

    float stickersFrom = float.NegativeInfinity;

    /// <summary>Where the match is played: all devices see the picture over this puppet, unless the last one was just now.</summary>
    public void ShowSticker(int sticker)
    {
        if (Clock.Time < stickersFrom || EmoticonStaticData.GetEmoticon(sticker) is null) return;
        stickersFrom = (float)Clock.Time + StickerPause;
        EffectEvents.onPlayEmoticonExpression?.Invoke(GetActorGroupID(), GetActorUID(), sticker);
    }
}
