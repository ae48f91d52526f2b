using Knockabout.Game.Protocol;

namespace Knockabout.Game.App;

/// <summary>The match that is being prepared or played: who takes part, and where.</summary>
public static partial class UIFightPrepareData
{
    public static List<RoleBattleInitView> Players { get; } = [];

    /// <summary>Row of the scene table.</summary>
    public static int SceneID { get; set; }
}
