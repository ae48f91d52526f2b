/*
 * Fills a row of the kill feed in one call: SetInformation looks up victim and killer in the
 * group's player data, shows each with name and head, and then sets icon and bounty. Someone who
 * is not found is hidden, and a kill without a known killer gets the skull.
 */
using System.Globalization;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Game.Actor;
using Knockabout.Game.Core;
using Knockabout.Game.Match;

namespace Knockabout.Game.Screens;

/// <summary>One row of the kill feed: who, with what, whom.</summary>
public sealed class UIFightNormalKillEventInfo : Component
{
    /// <summary>
    /// The sprite for each case in which no better icon is found.
    /// </summary>
    const string Skull = "Dizzy";

    public UIText killerUIDText = null!;
    public UIImage killIcon = null!;
    public UIText killedUIDText = null!;
    public SceneObject bountyStarRoot = null!;
    public UIText bountyValueText = null!;
    public UIImage killerHead = null!;
    public UIImage killedHead = null!;

    public void SetInformation(GameEvents.SpecialKillEventInfo info)
    {
        var victim = HumanData.GetPlayerData(info.killedPlayerUID, info.groupID);
        // Only the first killer in the list is shown. A killer found here also proves that the
        // list is not empty, which the icon's line relies on.
        var killer = info.killerInfoList.Count > 0 ? HumanData.GetPlayerData(info.killerInfoList[0].killerUID, info.groupID) : null;
        Show(killerUIDText, killerHead, killer);
        Show(killedUIDText, killedHead, victim);
        killIcon.Sprite = killer is null ? Skull : IconOf(info.killerInfoList[0]);
        bountyStarRoot.Active = info.bountyValue > 0;
        bountyValueText.Text = info.bountyValue.ToString(CultureInfo.InvariantCulture);
    }

    static void Show(UIText name, UIImage head, HumanActor? actor)
    {
        (name.Owner.Active, head.Owner.Active) = (actor is not null, actor is not null);
        // The name and head are already hidden by now, so a row filled again does not show the
        // previous actor.
        if (actor is null) return;
        name.Text = actor.GetUserName();
        name["tone"] = FightColours.InkOf(actor);
        head.Sprite = FightColours.HeadOf(actor);
        head["tone"] = FightColours.ToneOf(actor);
    }

    static string IconOf(ActorEvents.KillerInfo killer)
    {
        // The parameter is text and must be a whole number to serve as an ID: "12" with the prop
        // type gives the icon of prop 12, "abc" gives the skull.
        if (!int.TryParse(killer.killParam, CultureInfo.InvariantCulture, out int id)) return Skull;
        return killer.killType switch
        {
            GameSettings.KILL_TYPE_PROP => FightIcons.OfProp(id),
            GameSettings.KILL_TYPE_SKILL => SkillStaticData.S_GetSkillData(id)?.skillIcon ?? Skull,
            _ => Skull,
        };
    }
}
