using System.Drawing;
using Knockabout.Client.Stores;

namespace Knockabout.Client.Screens;

/// <summary>
/// From where each screen of the lobby looks at the stage: how far the picture is moved to the right and up, as parts of the screen's width, and a
/// distance of which a larger one shows things larger.
/// </summary>
public static class StagePlaces
{
    public const float Usual = 49.1f;

    public static readonly (RectangleF Part, float Distance) Wardrobe = (new(0.12f, 0, 1, 1), Usual);
    public static readonly (RectangleF Part, float Distance) ShopPuppet = (new(0.185f, 0.045f, 1, 1), 45);
    public static readonly (RectangleF Part, float Distance) NewPuppet = (new(-0.13f, 0, 1, 1), 70);

    /// <summary>Beside what is told of it, and alone in the middle.</summary>
    public static readonly (RectangleF Part, float Distance) Chest = (new(-0.28f, 0.06f, 1, 1), 54);
    public static readonly (RectangleF Part, float Distance) ChestAlone = (new(-0.093f, 0.06f, 1, 1), 54);

    /// <summary>Nobody in sight: beyond the screen's edge.</summary>
    public static readonly (RectangleF Part, float Distance) Away = (new(2, 0, 1, 1), Usual);

    /// <summary>Empties the stage and looks at it from there.</summary>
    public static void Show((RectangleF Part, float Distance) place, bool chest = false) =>
        UIEvents.OnChange2DBgAndPuppetPos?.Invoke("", true, place.Part, place.Distance, chest);

    /// <summary>Looks from there at whoever stands there.</summary>
    public static void LookFrom((RectangleF Part, float Distance) place) => UIEvents.OnChange2DCameraPos?.Invoke(place.Part, place.Distance);
}
