using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;
using Knockabout.Match.Setup;

namespace Knockabout.Client.Screens;

/// <summary>Says what a fall has cost, or whoever comes back would look for it: the next body has empty pockets and no charge.</summary>
partial class UIFight
{
    /// <summary>Of 100. Less is soon made up for.</summary>
    const float MuchCharge = 25;

    const float SecondsToReadLoss = 3;

    /// <summary>The news of a fall may come before the fall itself.</summary>
    const float SecondsFromNewsToFall = 0.2f;

    /// <summary>Of the great skill, by the last that the player heard of it awake.</summary>
    float charge;

    /// <summary>In this match.</summary>
    bool isMateTold;

    /// <summary>From a goal to the next kick-off, which gives everybody their charge back.</summary>
    bool isBallDead;

    void NoteGoal(GameEvents.SpecialKillEventInfo news) => isBallDead |= UIFightKillEvent.IsGoal(news);

    void TellLosses()
    {
        bool hadProp = LocalPlayer.Character is { } fallen && (IsLost(fallen.PropSlot(1)) || IsLost(fallen.PropSlot(2))), hadCharge = charge >= MuchCharge && !isBallDead;
        charge = 0;
        if (hadProp || hadCharge) Notice(!hadCharge ? "Fight_LostProp" : !hadProp ? "Fight_LostCharge" : "Fight_LostBoth", SecondsToReadLoss);
    }

    /// <summary>Nobody expects it the first time, and the list of K.O.s only names who it was. What the fall has cost is read before.</summary>
    void TellOfMate(GameEvents.SpecialKillEventInfo news)
    {
        if (isMateTold || news.killedPlayerUID != HumanData.currentPlayerUID || news.killerInfoList is not [var killer, ..]) return;
        if (HumanData.GetPlayerData(killer.killerUID, news.groupID) is not { IsOnPlayersSide: true, IsLocalPlayer: false } mate) return;
        isMateTold = true;
        CallAfter(SecondsFromNewsToFall, () =>
        {
            if (returnObject.Active) AfterNews(() => Notice($"Fight_ByMate|{UIUtilities.NameOf(mate.GetUserName())}", SecondsToReadWhy));
        });
    }

    /// <summary>The match tells of both as of a button that does nothing now.</summary>
    void TellWhatFailed(BaseStatus button, ButtonState state, float seconds)
    {
        bool isWaiting = state == ButtonState.Masking;
        if (isWaiting && plight is not null) return; // they read already what holds them
        if (button == BaseStatus.bsInstantProp) Notice(isWaiting ? "Fight_PropWaits" : "Fight_PocketFull", SecondsToReadLoss);
        if (button != BaseStatus.ssCastSkill1) return;
        if (isWaiting)
        {
            Notice("Fight_SkillWaits", SecondsToReadLoss);
            return;
        }
        charge = 0; // a sleeper hears no more of it, and would read of the same loss after a fall
        Notice("Fight_SkillBroken", SecondsToReadLoss);
    }

    /// <summary>In a bomb match the next one comes by itself.</summary>
    static bool IsLost(PackagePropData pocket) =>
        !pocket.IsEmptyOrWaitingRefresh() && !(LocalPlayer.Character!.GetInBombMatch() && PropStaticData.GetProp(pocket.propID) is { propPrefab: "Bomb" });
}
