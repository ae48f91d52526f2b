/*
 * Turns one kill event into a row of the feed. SetInformation decides who stands on which side of
 * the icon, Show fills one side from the player's data, and IconOf picks the picture. Of several
 * killers, the first in the list alone gives the name, the head and the icon.
 */
using System.Globalization;
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;
using Knockabout.Match.Setup;

namespace Knockabout.Client.Screens;

/// <summary>One row of the kill feed: who, with what, whom.</summary>
public sealed class UIFightNormalKillEventInfo : Component
{
    const string Skull = "Dizzy";

    public UIText killerUIDText = null!;
    public UIImage killIcon = null!;
    public UIText killedUIDText = null!;
    public SceneObject bountyStarRoot = null!;
    public UIText bountyValueText = null!;
    public UIImage killerHead = null!;
    public UIImage killedHead = null!;

    /// <summary>Whoever fell without help stands alone before the skull, and without the star they wore, or they would seem to have won it.</summary>
    public void SetInformation(GameEvents.SpecialKillEventInfo info)
    {
        bool hasKiller = info.killerInfoList.Count > 0;
        Show(killerUIDText, killerHead, hasKiller ? info.killerInfoList[0].killerUID : info.killedPlayerUID, info.groupID);
        Show(killedUIDText, killedHead, hasKiller ? info.killedPlayerUID : "", info.groupID);
        killIcon.Sprite = hasKiller ? IconOf(info.killerInfoList[0]) : Skull;
        // A killer and a bounty of 3 light the star; a bounty of 0, or a fall without a killer,
        // hides it, though the number is still written.
        bountyStarRoot.Active = hasKiller && info.bountyValue > 0;
        bountyValueText.Text = info.bountyValue.ToString(CultureInfo.InvariantCulture);
    }

    /// <summary>Who has left since has no name any more.</summary>
    static void Show(UIText name, UIImage head, string uid, uint groupID)
    {
        // Without an actor the head is hidden and the name falls back to UNKNOWN; tone and sprite
        // are skipped, as they are worked out from the actor.
        var actor = HumanData.GetPlayerData(uid, groupID);
        (name.Owner.Active, head.Owner.Active) = (uid != "", actor is not null);
        name.Text = UIUtilities.NameOf(actor?.GetUserName() ?? "UNKNOWN");
        if (actor is null) return;
        name["tone"] = FightColours.InkOf(actor);
        head.Sprite = FightColours.HeadOf(actor);
        head["tone"] = FightColours.ToneOf(actor);
    }

    static string IconOf(ActorEvents.KillerInfo killer)
    {
        // The parameter is text, so null, empty, non-numeric or overflowing input gives the skull
        // before the kill type is even looked at.
        if (!int.TryParse(killer.killParam, CultureInfo.InvariantCulture, out int id)) return Skull;
        // The type decides which table the number belongs to; a skill without data or icon ends at
        // the skull, too.
        return killer.killType switch
        {
            GameSettings.KILL_TYPE_PROP => FightIcons.OfProp(id),
            GameSettings.KILL_TYPE_SKILL => SkillStaticData.S_GetSkillData(id)?.skillIcon ?? Skull,
            _ => Skull,
        };
    }
}
