/*
 * Sets up a bare world for puppets and moves it on tick by tick. The constructor resets the global
 * loop, the random seed and the bout, so only one yard can be in use at a time; after that come
 * Enter, Steer and Run, as often as needed.
 */
using System.Numerics;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Rules;
using Knockabout.Match.Setup;

namespace Knockabout.Bench;

/// <summary>A floor with puppets on it, steered by their buttons as players do.</summary>
sealed class PuppetYard
{
    int players;

    public PuppetYard(int seed)
    {
        Loop.IsStrict = true;
        Loop.Reset();
        // Seeded before anything is built, so that whatever draws from Chance repeats for the same
        // seed.
        Chance.Seed(seed);
        Bout.Begin(MatchKind.Party);
        UIFightData.SetInfo(1, 0, GameSettings.EFFECTIVE_KILL_TIME_THRESHOLD);
        // One metre thick with its middle at -0.5, so the floor's surface lies at Y = 0.
        Block(new(0, -0.5f, 0), new(200, 1, 200));
    }

    public List<HumanController> Puppets { get; } = [];

    public static void Block(Vector3 middle, Vector3 size)
    {
        var block = SceneTree.Create("block");
        (block.Position, block.Layer) = (middle, Layers.Ground);
        block.Add<BoxCollider>(b => (b.size, b.friction) = (size, 0.6f));
    }

    public HumanController Enter(Vector3 place, float yaw = 0, int role = 10009)
    {
        string uid = "player" + ++players;
        var actor = new HumanActor(1, uid, uid, role, 0, (int)GameManager.GameType.Life);
        HumanData.AddPlayerData(actor, 1);
        var puppet = Templates.Create("Puppets/Puppet").GetInChildren<HumanController>()!;
        puppet.Initialize(actor);
        puppet._puppet.Stand(place, yaw);
        Puppets.Add(puppet);
        return puppet;
    }

    /// <summary>
    /// X and Z become the two axes of the stick; a zero vector lets go of it.
    /// </summary>
    public static void Steer(HumanController puppet, Vector3 way) => puppet.Inputindex = DirectionHelper.GetIndex(new(way.X, way.Z));

    /// <summary>Up to so much more or less, by the seed.</summary>
    public float Spread(float most) => Chance.Between(-most, most);

    public void Run(double seconds, Action? eachTick = null)
    {
        // The margin absorbs rounding: a sum of steps that ends a hair below the wanted time would
        // otherwise add a tick. Run(Clock.Step) thus makes exactly one.
        for (double time = 0; time < seconds - 0.001; time += Clock.Step)
        {
            Loop.Tick();
            // Called after the tick, so it sees the new positions, and buttons pressed in it take
            // effect in the next one.
            eachTick?.Invoke();
        }
    }
}
