using Knockabout.Data.Tables;
using Knockabout.Engine.Assets;
using Knockabout.Engine.Ui;
using Knockabout.Match.Setup;
using Portrait = Knockabout.Engine.Drawing.Portrait;

namespace Knockabout.Client.Screens;

/// <summary>Has the next screen's pictures made while players still look at something else, so that it opens with all of them.</summary>
public static class PreloadManager
{
    /// <summary>Over gifts and ranks, which come suddenly on many screens.</summary>
    static readonly string[] cheerers = ["bodies/Plop-glad", "bodies/Rusk-glad"];

    static string[] fight = [];
    static bool areCheerersHeld;

    /// <summary>For good: a drawn face that turned into a puppet before everybody's eyes spoilt the cheer.</summary>
    public static void PreloadCheerers()
    {
        if (areCheerersHeld) return;
        areCheerersHeld = true;
        UIPictures.Cache.Preload(cheerers);
        foreach (var path in cheerers) UIPictures.Cache.Hold(path);
    }

    /// <summary>For the curtain, as soon as somebody thinks of playing this puppet.</summary>
    public static void PreloadCurtain(int puppet) => Preload(role => role.roleBodyIcon, puppet);

    /// <summary>For the fight, behind the curtain. Nobody knows when the first one is knocked out, and with what, so these are held until it is over.</summary>
    public static void PreloadFight()
    {
        GiveBackFight();
        fight = [.. Pictures(role => role.roleIcon, Puppets).Concat(Weapons).Where(Assets.Makes<Portrait>).Distinct()]; // many skills have a drawn icon
        UIPictures.Cache.Preload(fight);
        foreach (var path in fight) UIPictures.Cache.Hold(path);
    }

    public static void GiveBackFight()
    {
        foreach (var path in fight) UIPictures.Cache.GiveBack(path);
        fight = [];
    }

    static IEnumerable<string> Weapons =>
    [
        .. PropStaticData.Instance.Data.Where(prop => prop.AvailableInGame).Select(prop => FightIcons.OfProp(prop.ID)),
        .. Pictures(role => IconOfSkill(role.skillID), Puppets),
        .. Pictures(role => IconOfSkill(role.smallSkillID), Puppets),
    ];

    static string IconOfSkill(int skill) => SkillStaticData.S_GetSkillData(skill)?.skillIcon ?? "";

    static int[] Puppets => [.. UIFightData.Players.Select(player => player.PuppetId)];

    static void Preload(Func<Role, string> picture, params int[] puppets) => UIPictures.Cache.Preload(Pictures(picture, puppets));

    static IEnumerable<string> Pictures(Func<Role, string> picture, int[] puppets) =>
        puppets.Select(RoleStaticData.GetRoleByID).OfType<Role>().Select(picture);
}
