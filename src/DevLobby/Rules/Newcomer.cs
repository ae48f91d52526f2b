using System.Globalization;
using Knockabout.Data.Tables;

namespace Knockabout.DevLobby.Rules;

/// <summary>What a player has on the first day: all that the tables give away.</summary>
static class Newcomer
{
    /// <summary>All that the lessons and the guide can teach: 10001 to 10012.</summary>
    static readonly string everything = Numbers.Write(Enumerable.Range(10001, 12).Select(step => (long)step));

    /// <summary>Whoever learnt to walk with Mochi finds her on their stage, too. The others differ, or new friends would all look the same.</summary>
    const int Mochi = 10002;

    public static Player Make(string account, string? name = null, bool isInvented = false, bool isTaught = true)
    {
        var player = new Player
        {
            Account = account,
            IsInvented = isInvented,
            Role = new()
            {
                Name = name ?? account, HeadFrame = "1", Sex = Sexes.Untold, Level = 1, PvpLevel = 1, GuideStep = isTaught ? everything : "",
            },
        };
        player.GainFreeThings();
        player.Gain(ItemStaticData.StrengthID, 10);
        player.Role.EmoticonList.Add(player.Role.Emoticons.Take(3).Select(sticker => sticker.Id));
        var own = player.Role.Puppets;
        if (own.Count > 0) player.Show(isTaught ? own[int.Parse(account[2..], CultureInfo.InvariantCulture) % own.Count].TemplateId : Mochi);
        player.TakeChanges();
        return player;
    }
}
