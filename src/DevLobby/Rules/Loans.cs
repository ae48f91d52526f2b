using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;

namespace Knockabout.DevLobby.Rules;

sealed partial class Player
{
    /// <summary>In UTC, like <see cref="SetBackFrom"/>.</summary>
    public DateTime LastVisit { get; set; }

    /// <summary>What the clock said before it was set back, until it says so again.</summary>
    public DateTime SetBackFrom { get; set; }

    /// <summary>The last visit before this evening, and when all ends that was lent by then: that stays, should this evening's clock turn out to have been ahead.</summary>
    public DateTime EveningBefore { get; set; }
    public HashSet<string> LentBefore { get; init; } = [];
}

/// <summary>What is lent or works for a while keeps the rest of its time when this machine's clock is set, be it wrong or right again.</summary>
sealed class Loans
{
    /// <summary>Whoever was away for longer begins a new evening. Clocks that another system has set are often ahead by more.</summary>
    static readonly TimeSpan longestBreak = TimeSpan.FromHours(5);

    public Loans(LobbyRules lobby)
    {
        lobby.Entered += Visit;
        lobby.ClockSet += player =>
        {
            Visit(player);
            foreach (var puppet in player.Role.Puppets.Where(puppet => puppet.ExpireTime != "")) player.Changes.Puppets[puppet.TemplateId] = puppet;
            player.TellBuffs();
            player.TellChanges();
        };
    }

    static void Visit(Player player)
    {
        var (last, now) = (player.LastVisit, Clock.UtcNow);
        bool isSetBack = now < last, isSetRight = player.SetBackFrom != default && now >= player.SetBackFrom;
        if (isSetBack && (player.EveningBefore == default || now < player.EveningBefore)) player.LentBefore.Clear(); // it is wrong now
        if (isSetBack || isSetRight) Move(player, last.ToLocalTime(), now - last);
        if (isSetBack) player.SetBackFrom = last;
        if (isSetRight) player.SetBackFrom = default;
        if (now - last > longestBreak && player.SetBackFrom == default) BeginEvening(player);
        SayGoodbye(player, isSetBack ? now : last);
        player.LastVisit = now;
    }

    static void BeginEvening(Player player)
    {
        player.EveningBefore = player.LastVisit;
        player.LentBefore.Clear();
        player.LentBefore.UnionWith(player.Role.Puppets.Select(puppet => puppet.ExpireTime).Concat(player.Role.BuffMap.Values));
    }

    /// <summary>Whoever has gone home since then writes a letter: a puppet that is locked again looks like a fault.</summary>
    static void SayGoodbye(Player player, DateTime since)
    {
        foreach (var puppet in player.Role.Puppets)
            if (Stamp.Read(puppet.ExpireTime) is { } end && end > since.ToLocalTime() && end <= Clock.Now && RoleStaticData.GetRoleByID(puppet.TemplateId) is { } visitor)
                Mails.Write(player, visitor.roleName, "Letter_VisitOver");
    }

    static void Move(Player player, DateTime last, TimeSpan by)
    {
        foreach (var (item, end) in player.Role.BuffMap.ToList()) player.Role.BuffMap[item] = Moved(end);
        foreach (var puppet in player.Role.Puppets) puppet.ExpireTime = Moved(puppet.ExpireTime);

        string Moved(string end) => !player.LentBefore.Contains(end) && Stamp.Read(end) is { } time && time > last ? Stamp.Of(time + by) : end;
    }
}
