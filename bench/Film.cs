using System.Globalization;
using Knockabout.Client.Screens;
using Knockabout.Engine.Assets;
using Knockabout.Engine.Drawing;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Presentation;
using Knockabout.Match.Rules;
using Knockabout.Toybox;
using Knockabout.Window;
using Raylib_cs;

namespace Knockabout.Bench;

/// <summary>
/// A ranked match of robots to look at: <c>bench -- film Sky 7 FOLDER</c> keeps it there on sheets of pictures, five a second, and in
/// log.txt what each robot did meanwhile. Without a folder only that is written, ten times a second, to the standard output.
/// <c>bench -- film Sky 7 FOLDER MashesButtons TeamFootBallMatch</c> lets a newcomer of that kind play, also in another kind of match;
/// what they see is kept picture by picture, so that everything on the screen can be read.
/// </summary>
static class Film
{
    public const string Switch = "film", Usage = $"{Switch} ARENA SEED FOLDER keeps a match of robots there in pictures";

    const int Width = 480, Height = 270, Columns = 4, OnSheet = Columns * Columns, TicksApart = 10, TicksToRead = 25, MostSeconds = 320;

    public static int Run(string[] words)
    {
        Toys.Register();
        var map = RobotMatch.Arenas.GetValueOrDefault(words[1], words[1]);
        if (!Assets.Exists("Scenes/" + map) || !int.TryParse(words[2], CultureInfo.InvariantCulture, out int seed))
        {
            Console.Error.WriteLine($"{Usage}. Arenas are {string.Join(", ", RobotMatch.Arenas.Keys)} and the maps in content/Scenes; the seed is a number");
            return 1;
        }
        var folder = words.Length > 3 ? Directory.CreateDirectory(words[3]).FullName : null;
        using var log = folder is null ? Console.Out : new StreamWriter(Path.Combine(folder, "log.txt"));
        using var window = folder is null ? null : new GameWindow("Film", 2 * Width, 2 * Height, isHidden: true) { Quality = Quality.Low };
        using var sheets = window is null ? null : new Sheets(folder!, window);
        var player = words.Length > 4 ? new Newcomer(Enum.Parse<Newcomers>(words[4]), seed) : null;
        var kind = words.Length > 5 ? Enum.Parse<GameManager.GameType>(words[5]) : GameManager.GameType.TeamLife;
        using var match = new RobotMatch(map, seed, kind, RobotsBench.Ranked, RobotsBench.Players, isMeARobot: player is null);
        if (window is not null) Watch();
        var loiterers = new Dictionary<HumanController, Loiterer>();
        int ticks = 0, apart = folder is null ? TicksApart / 2 : player is null ? TicksApart : TicksToRead;
        double time = 0;
        match.Play(MostSeconds, () =>
        {
            if (SceneTree.FindAny<GameManagerDemo>() is not { RecentGameState: > GameManager.GameState.CountDown }) return;
            time = ticks * Clock.Step;
            foreach (var puppet in HumanData.GetAllHumanControllerInGroupID(1))
            {
                if (player is not null && puppet._humanActor is { IsPlayedInPerson: true, _isDead: false }) player.Play(puppet, time);
                Tell(puppet);
            }
            if (ticks++ % apart != 0) return;
            if (player is null) sheets?.Add();
            else if (window is not null) Keep(window, Path.Combine(folder!, $"{time:000.0}.png"));
        });
        return 0;

        void Tell(HumanController puppet)
        {
            if (!loiterers.TryGetValue(puppet, out var loiterer)) loiterers[puppet] = loiterer = new();
            int before = loiterer.Moments;
            loiterer.Watch(puppet);
            if (loiterer.Moments > before) log.WriteLine($"{time,5:0.0} {puppet._humanActor._userName,-12} HAS STOOD ABOUT FOR 2 S");
            if (ticks % apart == 0 && !puppet._humanActor._isDead) log.WriteLine($"{time,5:0.0} {RobotMind.Tell(puppet)}");
        }
    }

    /// <summary>What a player has before them.</summary>
    static void Watch()
    {
        var camera = SceneTree.Create("Camera");
        camera.Add<Camera>();
        camera.Add<CameraManager>();
        var screens = SceneTree.Create("Screens");
        screens.Add<EffectManager>();
        screens.Add<FightScreens>();
    }

    static void Keep(GameWindow window, string file)
    {
        window.Draw(1, waits: true);
        window.Save(file);
    }

    /// <summary>A sheet is written once it is full; the last one as it is.</summary>
    sealed class Sheets(string folder, GameWindow window) : IDisposable
    {
        Image sheet = Raylib.GenImageColor(Columns * Width, Columns * Height, Color.Black);
        int pictures;

        public void Add()
        {
            var file = Path.Combine(folder, "picture.png");
            Keep(window, file);
            var picture = Raylib.LoadImage(file);
            File.Delete(file);
            int place = pictures++ % OnSheet;
            Raylib.ImageResize(ref picture, Width, Height);
            Raylib.ImageDraw(ref sheet, picture, new Rectangle(0, 0, Width, Height), new Rectangle(place % Columns * Width, place / Columns * Height, Width, Height), Color.White);
            Raylib.UnloadImage(picture);
            if (place == OnSheet - 1) Write();
        }

        public void Dispose()
        {
            if (pictures % OnSheet > 0) Write();
            Raylib.UnloadImage(sheet);
        }

        void Write()
        {
            Raylib.ExportImage(sheet, Path.Combine(folder, $"{(pictures + OnSheet - 1) / OnSheet:00}.png"));
            Raylib.ImageClearBackground(ref sheet, Color.Black);
        }
    }
}
