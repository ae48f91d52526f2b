using Knockabout.Engine.Scenes;

namespace Knockabout.Match.Net;

/// <summary>
/// What one player has to hear again after a lost line: how their buttons look by now, and what they have missed. Their
/// device confirms from time to time how much of that has come.
/// </summary>
sealed class CustomMessagePlayerInfo
{
    /// <summary>Seconds after which nobody wants to hear of it any more.</summary>
    const double StaleAfter = 10;

    readonly List<CustomMessageCacheInfo> customMessgeCacheInfoList = [];

    /// <summary>By the kind of message and the button.</summary>
    readonly Dictionary<(short Type, int Button), CustomMessageCacheInfo> buttons = [];

    /// <summary>The number of the last one that was kept.</summary>
    public int sequenceID { get; private set; }

    public void Add(CustomMessageBase message)
    {
        customMessgeCacheInfoList.RemoveAll(old => Clock.RealTime - old.Time > StaleAfter);
        customMessgeCacheInfoList.Add(new(++sequenceID, Clock.RealTime, message));
    }

    /// <summary>It is over, and whoever heard of it now would see it for ever.</summary>
    public void ForgetEffect(uint effectUID) =>
        customMessgeCacheInfoList.RemoveAll(kept => kept.Message is S2CCreateEffectAtPosition made && made.effectUID == effectUID);

    /// <param name="lasts">Seconds after which the button looks as usual; 0 for as long as nobody says otherwise.</param>
    public void SetButton(int button, CustomMessageBase message, float lasts) =>
        buttons[(message.msgType, button)] = new(0, lasts > 0 ? Clock.RealTime + lasts : double.PositiveInfinity, message);

    /// <summary>A new life begins with the usual ones.</summary>
    public void ForgetButtons() => buttons.Clear();

    public void ClientResponese(int responseID) => customMessgeCacheInfoList.RemoveAll(kept => kept.SequenceID <= responseID);

    /// <summary>The line was whole until then, confirmed or not.</summary>
    public void ForgetUntil(double time) => customMessgeCacheInfoList.RemoveAll(kept => kept.Time < time);

    public IEnumerable<CustomMessageBase> Missed() =>
    [
        .. customMessgeCacheInfoList.Where(kept => Clock.RealTime - kept.Time <= StaleAfter).Select(kept => kept.Message),
        .. buttons.Values.Where(button => button.Time > Clock.RealTime).Select(AsOfNow),
    ];

    /// <summary>Of a wait only the rest is left.</summary>
    static CustomMessageBase AsOfNow(CustomMessageCacheInfo button)
    {
        float rest = (float)(button.Time - Clock.RealTime);
        if (!float.IsFinite(rest)) return button.Message;
        if (button.Message is S2CSetBtnState state) state.duration = rest;
        if (button.Message is S2CSetItemSlotRefreshCoolDown pocket) pocket.coolDownTime = rest;
        return button.Message;
    }

    /// <param name="Time">When it was said; of a button, until when it counts.</param>
    readonly record struct CustomMessageCacheInfo(int SequenceID, double Time, CustomMessageBase Message);
}
