using System.Text.Json;
using AssetFiles = Knockabout.Engine.Assets.Assets;

namespace Knockabout.Match.Puppet;

/// <summary>
/// How the four kinds of puppets fight: content/Puppets/Builds.json. A role's roleBody is the number of a row, from 1.
/// </summary>
/// <param name="FistSpeed">Metres a second that a fist gains in each tick of the strike; so does a head.</param>
/// <param name="PunchPause">Seconds from one punch to the next, with the other hand.</param>
/// <param name="HighestPunch">How steeply a fist goes up to a target, as the height of a direction.</param>
/// <param name="FacesTarget">Turns chest and hips to whom it strikes.</param>
/// <param name="LooksBelow">Metres below the middle of a rival.</param>
public sealed record Build(string Name, string Punch, float FistSpeed, float PunchSeconds, float PunchPause, float HighestPunch, bool FacesTarget,
    float HeadSpeed, float HeadSpeedInAir, float LooksBelow, string RaiseHands, string AirLegs, float AimingHaste)
{
    const string File = "Puppets/Builds";

    static readonly Build[] all = AssetFiles.Json<Build[]>(File, JsonSerializerOptions.Web) ?? throw new InvalidDataException($"Puppets can't do without {File}.json.");

    internal Pose PunchPose { get; } = Pose.Named(Punch);
    internal Pose RaiseHandsPose { get; } = Pose.Named(RaiseHands);
    internal Pose AirLegsPose { get; } = Pose.Named(AirLegs);

    public static Build Of(int roleBody) => all[Math.Clamp(roleBody, 1, all.Length) - 1];
}
