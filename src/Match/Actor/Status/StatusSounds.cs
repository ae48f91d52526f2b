using Knockabout.Data.Tables;
using static Knockabout.Data.Tables.BaseStatus;

namespace Knockabout.Match.Actor;

/// <summary>What one hears when a state comes over somebody. States with an effect of their own bring their sound with it.</summary>
static class StatusSounds
{
    static readonly Dictionary<BaseStatus, string> all = new()
    {
        [ssBubble] = "Play_Bubble", [ssCold] = "Play_Shiver", [ssBalloon] = "Play_BalloonTied", [ssInvisible] = "Play_Vanish", [ssBlind] = "Play_Dazzled",
        [ssEnlarge] = "Play_Grow", [ssPowerUp] = "Play_Strong", [ssBallet] = "Play_Pirouette",
    };

    public static string? Of(BaseStatus status) => all.GetValueOrDefault(status);
}
