using System.Text.Json;
using System.Text.Json.Serialization;
using Knockabout.Engine.Drawing;
using AssetFiles = Knockabout.Engine.Assets.Assets;

namespace Knockabout.Match.Puppet;

/// <summary>What the parts of a puppet weigh, how they collide and how far their joints bend: content/Puppets/Muscles.json.</summary>
public sealed record MuscleTable(MuscleTable.BallRow Ball, float JointDamping, MuscleTable.Row[] Muscles)
{
    const string File = "Puppets/Muscles";

    /// <param name="Highest">Metres below the hips at which the ball stops on its way up, and so the height at which the puppet stands.</param>
    public sealed record BallRow(float Radius, float Mass, float Inertia, float Friction, float Highest, float Lowest);

    /// <param name="Inertia">Kilogram square metres, the same about every axis.</param>
    /// <param name="Bend">Degrees to every side.</param>
    /// <param name="Twist">Degrees each way.</param>
    /// <param name="MassWhileHolding">While a hand of that side holds something; 0 changes nothing.</param>
    /// <param name="Radius">Of a ball, or with a length of a capsule along the limb.</param>
    public sealed record Row(DetailGroup Part, Bone Bone, float Mass, float Inertia, float TopSpin, float Friction, float Bend, float Twist,
        float Radius, float Length = 0, float[]? Offset = null, float MassWhileHolding = 0);

    static readonly JsonSerializerOptions options = new(JsonSerializerDefaults.Web) { Converters = { new JsonStringEnumConverter() } };

    /// <summary>In the order of the muscles, whose numbers rules and messages name.</summary>
    public static MuscleTable All { get; } =
        AssetFiles.Json<MuscleTable>(File, options) ?? throw new InvalidDataException($"Puppets can't do without {File}.json.");
}
