using Knockabout.Game.Core;

namespace Knockabout.DevLobby.Rules;

/// <summary>What a player has on the first day.</summary>
static class Newcomer
{
    /// <summary>All lessons count as done: 10001 to 10012.</summary>
    static readonly string lessons = $"[{string.Join(',', Enumerable.Range(10001, 12))}]";

    public static Player Make(string account, string? name = null, bool isInvented = false)
    {
        var role = new RoleInitView
        {
            Name = name ?? $"Player {account[2..]}",
            HeadImage = "1",
            HeadFrame = "1",
            Level = 1,
            PvpLevel = 1,
            GuideStep = lessons,
            ExtHeadImage = "[1]",
            ExtHeadFrame = "[1]",
        };
        var player = new Player { Account = account, Role = role, IsInvented = isInvented, IsChanged = true };
        foreach (var puppet in RoleStaticData.Instance.Data)
            if (puppet.unlockType == "Default") role.Puppets.Add(new PuppetView { TemplateId = puppet.ID, SkinView = new() });
        role.ShowPuppet = role.Puppets.FirstOrDefault()?.TemplateId ?? 0;
        return player;
    }
}
