using System.Drawing;
using System.Numerics;
using Knockabout.Client.Stores;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;

namespace Knockabout.Client.Screens;

/// <summary>
/// From where each screen of the lobby looks at the stage: how far the picture is moved to the right and up, as parts of the screen's width, and a
/// distance of which a larger one shows things larger.
/// </summary>
public static class StagePlaces
{
    public const float Usual = 49.1f;

    public static readonly (RectangleF Part, float Distance) Wardrobe = (new(0.12f, 0, 1, 1), Usual);

    /// <summary>Left of what is told of its skills.</summary>
    public static readonly (RectangleF Part, float Distance) Choice = (new(-0.06f, 0, 1, 1), Usual);

    public static readonly (RectangleF Part, float Distance) ShopPuppet = (new(0.185f, 0.045f, 1, 1), 45);
    public static readonly (RectangleF Part, float Distance) NewPuppet = (new(-0.13f, 0, 1, 1), 70);

    public static readonly (RectangleF Part, float Distance) AfterMatch = (new(-0.21f, 0, 1, 1), 60);

    /// <summary>Beside what is told of it, and alone in the middle.</summary>
    public static readonly (RectangleF Part, float Distance) Chest = (new(-0.28f, 0.06f, 1, 1), 54);
    public static readonly (RectangleF Part, float Distance) ChestAlone = (new(-0.125f, 0.06f, 1, 1), 54);

    /// <summary>Nobody in sight: beyond the screen's edge, and beyond the curtains that hang there for wide windows.</summary>
    public static readonly (RectangleF Part, float Distance) Away = (new(2.6f, 0, 1, 1), Usual);

    /// <summary>Empties the stage and looks at it from there.</summary>
    public static void Show((RectangleF Part, float Distance) place, bool chest = false) =>
        SetUp("", place, chest);

    /// <summary>In the theatre, where puppets are made much of.</summary>
    public static void ShowInTheatre((RectangleF Part, float Distance) place) =>
        SetUp("Stage/welcomeSet", place, chest: false);

    /// <param name="middle">Of the leader's place, from the screen's, in parts of its width.</param>
    public static void LookAtTeam(Vector3 middle)
    {
        const float rise = 0.022f;
        LookFrom((new(middle.X, middle.Y + rise, 1, 1), Usual));
    }

    /// <summary>Calls a puppet on the stage.</summary>
    /// <param name="status">How it comes, by a name of the lobby's statuses.</param>
    public static void Call(Role role, IReadOnlyDictionary<SkinSubTypes, int>? skins, string status)
    {
        UIEvents.OnChangePuppet.RaiseAll(role.lobbyModelPath, role.ID);
        Loop.Guard(() => CostumeDummyPoints.EquipAllSkins(UIEvents.OnGetCurrentPuppet?.Invoke(), skins, role.ID));
        UIEvents.OnNpcStatusChanged.RaiseAll(status);
    }

    /// <summary>Looks from there at whoever stands there.</summary>
    public static void LookFrom((RectangleF Part, float Distance) place) => UIEvents.OnChange2DCameraPos.RaiseAll(place.Part, place.Distance);

    static void SetUp(string background, (RectangleF Part, float Distance) place, bool chest) =>
        UIEvents.OnChange2DBgAndPuppetPos.RaiseAll(listener => listener(background, true, place.Part, place.Distance, chest));
}
