using System.Numerics;
using Knockabout.Engine.Input;
using Knockabout.Engine.Scenes;

namespace Knockabout.Match.Presentation;

/// <summary>Whoever follows one fighter sees the others, too.</summary>
public sealed partial class CameraManager
{
    /// <summary>Metres beside a fighter's middle, and the part of the picture's right half that the buttons leave free.</summary>
    const float Elbow = 1, BesideButtons = 0.76f;

    /// <summary>Metres it steps back at most: farther away nobody knows their puppet any more.</summary>
    const float MostRoom = 6;

    IReadOnlyList<SceneObject> company = [];

    /// <summary>Who has to stay in the picture, beside the one in its middle.</summary>
    public void Keep(IReadOnlyList<SceneObject> fighters) => company = fighters;

    /// <summary>Goes aside as far as they need it, and back where that isn't enough.</summary>
    Vector3 MakeRoom(Vector3 place)
    {
        var ahead = Vector3.Transform(Vector3.UnitZ, Turns.FromAngles(angleOffset, 0, 0));
        float halfWidth = HalfHeight * Devices.ScreenSize.X / Devices.ScreenSize.Y, least = float.MinValue, most = float.MaxValue;
        foreach (var one in company)
        {
            if (!one.Exists() || !IsOnStage(one)) continue;
            float width = Vector3.Dot(one.Position - place, ahead) * halfWidth;
            least = MathF.Max(least, one.Position.X + Elbow - width * BesideButtons);
            most = MathF.Min(most, one.Position.X - Elbow + width);
        }
        float back = Math.Clamp((least - most) / (halfWidth * (1 + BesideButtons)), 0, MostRoom);
        place.X = least < most ? Math.Clamp(place.X, least, most) : (least + most + back * halfWidth * (1 - BesideButtons)) / 2;
        return place - ahead * back;
    }
}
