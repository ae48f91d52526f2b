using System.Numerics;
using System.Xml.Linq;
using Knockabout.Engine.Drawing;
using Knockabout.Engine.Scenes;
using AssetFiles = Knockabout.Engine.Assets.Assets;

namespace Knockabout.Game.Match;

/// <summary>An arena as its file below content/Arenas describes it: what stands where, what is solid, and the places that a match needs. It needs no window.</summary>
public sealed class Arena
{
    public View Camera { get; internal set; }
    public Light Light { get; internal set; } = new();

    public Vector3[] Spawns { get; internal set; } = [];
    public Vector3[] Teams { get; internal set; } = [];
    public Vector3[] Props { get; internal set; } = [];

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

    /// <param name="name">"Yard" for content/Arenas/Yard.xml.</param>
    public Arena(string name) : this(XElement.Parse(AssetFiles.Text($"Arenas/{name}", ".xml") ?? "<arena/>", LoadOptions.SetLineInfo), $"Arenas/{name}") { }

    public Arena(XElement file, string path) => new ArenaReader(this, path).Read(file);
}
