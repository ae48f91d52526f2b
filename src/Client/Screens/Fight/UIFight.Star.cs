using Knockabout.Client.Views;
using Knockabout.Engine.Ui;
using Knockabout.Match.Actor;

namespace Knockabout.Client.Screens;

/// <summary>In a star hunt the stars move on every half minute, and small ones beside names are soon overlooked.</summary>
partial class UIFight
{
    bool hasStar, knowsOfStar, isOwnStarWorn;

    /// <summary>Nobody has it while it moves on.</summary>
    string? rivalWithStar, lastRivalWithStar;

    /// <summary>What the player read of them.</summary>
    string? toldOfRival;

    /// <summary>Whoever is out just then can't take care before they are back.</summary>
    void NoteStar(bool isOn)
    {
        const string text = "Fight_StarIsYours";
        bool hasMovedOn = knowsOfStar && !isOn && !HasSomebodyFallen;
        hasStar = isOn;
        if (isOn && returnObject.Active) return;
        if (hasMovedOn || isOn && !knowsOfStar) Notice(isOn ? text : "Fight_StarMovedOn", SecondsToReadWhy);
        else if (!isOn && _notice.Text == UITexts.Say(text)) noticeObject.Active = false; // too late to take care
        knowsOfStar = isOn;
    }

    /// <summary>For some seconds nobody has it, and friends would look in vain for whom to guard.</summary>
    void NoteOwnSidesStar(bool isWorn)
    {
        bool isLost = isOwnStarWorn && !isWorn;
        isOwnStarWorn = isWorn;
        if (isLost) AfterNews(() =>
        {
            if (!isOwnStarWorn) Notice("Fight_StarOnItsWay");
        });
    }

    /// <summary>Whoever hunts it would throw off the wrong one.</summary>
    void NoteRivalsStar(HumanActor.MatchScore? wearer)
    {
        if (wearer?.playerUID != rivalWithStar && _notice.Text == toldOfRival) noticeObject.Active = false; // thrown off, there is nobody to hunt
        rivalWithStar = wearer?.playerUID;
        if (wearer is null || rivalWithStar == lastRivalWithStar) return;
        bool hasMovedOn = lastRivalWithStar is not null;
        lastRivalWithStar = rivalWithStar;
        if (hasMovedOn) AfterNews(() =>
        {
            if (rivalWithStar != wearer.playerUID) return; // it has moved on again
            Notice($"Fight_RivalsStar|{UIUtilities.NameOf(wearer.userName)}");
            toldOfRival = _notice.Text;
        });
    }
}
