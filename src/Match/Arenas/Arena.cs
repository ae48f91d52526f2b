using System.Numerics;
using System.Xml.Linq;
using Knockabout.Engine.Drawing;
using Knockabout.Engine.Scenes;

namespace Knockabout.Match.Arenas;

/// <summary>An arena as its file below content/Arenas describes it: what stands where, what is solid, and the places that a match needs. It needs no window.</summary>
public sealed class Arena
{
    /// <summary>Stands in for an arena whose file can't be read.</summary>
    const string BareFloor = """
        <arena>
          <camera eye="0 4.4 14.2" target="0 1 1.2" angle="31"/>
          <spawns>-6 0 3, -3.6 0 3, -1.2 0 3, 1.2 0 3, 3.6 0 3, 6 0 3, -6 0 -3, -3.6 0 -3, -1.2 0 -3, 1.2 0 -3, 3.6 0 -3, 6 0 -3</spawns>
          <teams>-5 0 0, 5 0 0</teams>
          <dead at="0 -7 0" size="80 6 80"/>
          <box at="0 -0.5 0" size="16 1 10" felt="D05CC0" solid="yes"/>
        </arena>
        """;

    public View Camera { get; internal set; }
    public Light Light { get; internal set; } = new();

    public Vector3[] Spawns { get; internal set; } = [];
    public Vector3[] Teams { get; internal set; } = [];
    public Vector3[] Props { get; internal set; } = [];

    /// <summary>How high the highest place lies on which anything begins or is found.</summary>
    public float Highest => Spawns.Concat(Props).Select(place => place.Y).DefaultIfEmpty().Max();

    /// <summary>Only where ball games are played.</summary>
    public List<Goal> Goals { get; } = [];

    /// <summary>Where the ball lies at kick-off, and where it comes back after it was lost.</summary>
    public Vector3 KickOff { get; internal set; }

    public List<Piece> Pieces { get; } = [];
    public List<Solid> Solids { get; } = [];
    public List<Mover> Movers { get; } = [];

    /// <summary>Who gets into one of these is out.</summary>
    public List<Zone> DeadZones { get; } = [];
    public List<Zone> Pushes { get; } = [];
    public List<Warning> Warnings { get; } = [];
    public List<Ambience> Ambiences { get; } = [];
    public List<Volume> Volumes { get; } = [];

    /// <param name="name">"Yard" for content/Arenas/Yard.xml.</param>
    public Arena(string name) : this(Templates.RootOf($"Arenas/{name}") ?? XElement.Parse(BareFloor), $"Arenas/{name}") { }

    public Arena(XElement file, string path) => new ArenaReader(this, path).Read(file);
}
