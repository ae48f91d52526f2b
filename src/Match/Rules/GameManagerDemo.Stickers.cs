/*
 * Plans at most one robot sticker per reported fall, on the server or in a local game; the time
 * and the count kept here space them out and alternate the roles.
 */
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;
using Knockabout.Match.Setup;

namespace Knockabout.Match.Rules;

/// <summary>Robots have feelings, too: after a fall now and then one of them shows a sticker.</summary>
public sealed partial class GameManagerDemo
{
    const float StickersApart = 10, Moment = 0.7f;

    static readonly int[] proud = [10006, 10003], sorry = [10020, 10018];

    double robotStickersFrom;
    int robotStickers;

    /// <summary>Who did it and who fell take turns.</summary>
    void ShowFeelings(uint groupID, string dead, List<ActorEvents.KillerInfo> killers, bool canRevive)
    {
        if (groupID != GroupID || !UIFightData.IsServerOrLocalGame || Clock.Time < robotStickersFrom || killers.Count == 0) return;
        // With an even count it is the killer's turn, with an odd one that of the fallen, unless
        // they can't revive.
        bool isProud = robotStickers % 2 == 0 || !canRevive;
        // A human's turn ends here, before the pause starts or the count moves.
        if (HumanData.GetHumanController(GroupID, isProud ? killers[0].killerUID : dead)?.IsAIEnabled() != true) return;
        robotStickersFrom = Clock.Time + StickersApart;
        robotStickers++;
        int sticker = RandomGenerator.Pick(RandomGeneratorType.Battle, isProud ? proud : sorry);
        // The fallen wait out the respawn countdown first, so the controller is looked up afresh
        // when the time comes.
        CallAfter(isProud ? Moment : GameSettings.TIME_TO_COUNTDOWN_BEFORE_AUTO_RESPAWN + Moment,
            () => HumanData.GetHumanController(GroupID, isProud ? killers[0].killerUID : dead)?.ShowSticker(sticker));
    }
}
