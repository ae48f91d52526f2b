using Knockabout.Client.Stores;
using Knockabout.Data.Tables;

namespace Knockabout.Client.Screens;

/// <summary>Puts the best puppet of a match on the winner's stand, left of the lists.</summary>
static class UIFightMVP
{
    const string Stand = "Stage/resultSet";
    const float ToTheLeft = -0.287f, Down = -0.006f, Distance = 50.5f;

    public static void ShowMVP(Role role, IReadOnlyDictionary<SkinSubTypes, int>? skins)
    {
        UIEvents.OnChange2DBgAndPuppetPos?.Invoke(Stand, true, new(ToTheLeft, Down, 1, 1), Distance, false);
        StagePlaces.Call(role, skins, "mvp");
    }
}
