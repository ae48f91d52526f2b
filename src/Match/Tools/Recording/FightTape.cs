using System.Numerics;
using System.Text.Json;
using Knockabout.Engine.Scenes;
using Knockabout.Engine;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;
using Knockabout.Match.Rules;
using Knockabout.Match.Setup;
using Knockabout.Match.Skills;

namespace Knockabout.Match.Tools;

/// <summary>
/// Records a match on this machine, or plays a recorded one again: the same seed and the same hands make the same fight,
/// to the last bit. A replay that goes another way says so.
/// </summary>
public sealed partial class FightTape
{
    const int TicksBetweenPlaces = 250;

    readonly string file;
    readonly TapeHead? head;
    readonly TapeLine[] lines = [];
    readonly List<IDisposable> steps = [];
    StreamWriter? writer;
    int tick, next, way;
    double time;
    bool isFeeding, hasDrifted;

    /// <summary>In this tick the player's turn is over.</summary>
    bool hasHadTurn = true;

    FightTape(string file) => this.file = file;

    FightTape(string file, TapeHead head, TapeLine[] lines) : this(file) => (this.head, this.lines) = (head, lines);

    public static FightTape? Current { get; private set; }

    /// <summary>The scene in which the recorded match is played.</summary>
    public string Scene => head is { IsPractice: true } ? "practice" : "match";

    public bool IsReplay => head is not null;

    /// <summary>A replay that went another way than the recorded fight.</summary>
    public bool HasDrifted => hasDrifted;

    /// <summary>The last tick of which the recording tells, as it says now and then where everybody is.</summary>
    int End => lines.LastOrDefault().Tick + TicksBetweenPlaces;

    /// <summary>The next match on this machine goes into the file.</summary>
    /// <exception cref="FormatException">The file can't be written. Better said now than when the match is to begin.</exception>
    public static void Record(string file)
    {
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(file))!);
            File.OpenWrite(file).Dispose();
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or ArgumentException)
        {
            throw new FormatException($"{file} can't be written: {e.Message}");
        }
        Current = new(file);
    }

    /// <summary>The next match on this machine is the one in the file.</summary>
    public static void Replay(string file) => Current = Read(file);

    public static void Eject()
    {
        Current?.Stop();
        Current = null;
    }

    static FightTape Read(string file)
    {
        // The end of a line is written last: one without it was cut off, and is left out.
        var text = File.ReadAllText(file).Split('\n')[..^1];
        int number = 0;
        try
        {
            var head = TapeHead.Read(text.ElementAtOrDefault(0) ?? throw new FormatException("is empty"));
            var lines = new List<TapeLine>();
            for (number = 1; number < text.Length; number++) lines.Add(TapeLine.Read(text[number]));
            return new(file, head, [.. lines]);
        }
        catch (Exception e) when (e is FormatException or JsonException or ArgumentException or OverflowException)
        {
            throw new FormatException($"{file}:{number + 1}: {e.Message}");
        }
    }

    /// <summary>The match is about to be set up. One that was left early begins anew.</summary>
    internal void Begin()
    {
        Stop();
        var match = head ?? TapeHead.OfThisMatch();
        if (head is null)
        {
            writer = new StreamWriter(file) { NewLine = "\n", AutoFlush = true };
            Write(match.Write());
        }
        else match.Apply();
        (tick, next, way, time, hasDrifted) = (0, 0, 0, Clock.RealTime, false);
        Chance.Seed(match.Seed);
        // What has moved there already would move on differently.
        SceneTree.Unload(UISinglePlayerData.mapID);
        steps.AddRange([Loop.Add(Phase.Input, BeginTick), Loop.Add(Phase.End, EndTick)]);
        GameEvents.onGamePreResult += Finish;
        if (writer is not null) Listen(isOn: true);
    }

    /// <summary>Whether the match begins now. How long the arena takes to build differs each time.</summary>
    internal bool OpensCurtain(bool isReady)
    {
        if (head is not null) return Array.Find(lines, line => line.Act == TapeAct.Curtain) is var curtain && tick >= curtain.Tick;
        if (isReady) Write(TapeAct.Curtain);
        return isReady;
    }

    void BeginTick()
    {
        if (Loop.IsHeld) return;
        if (writer is not null) FollowClock();
        else PlayLines(isTurn: false);
        tick++;
        hasHadTurn = false;
        if (head is null) return;
        SetClock();
        if (tick == End + 1) LetGo();
    }

    void EndTick()
    {
        if (Loop.IsHeld || tick % TicksBetweenPlaces != 0) return;
        var sum = HumanData.GetAllHumanControllerInGroupID(UISinglePlayerData.Group).Aggregate(Vector3.Zero, (sum, human) => sum + human.HipsPoint());
        if (writer is not null) Write(TapeAct.Places, sum.X, sum.Y, sum.Z);
        else Compare(sum);
    }

    /// <summary>Whoever recorded it has left here.</summary>
    void LetGo()
    {
        way = 0;
        Log.Info($"{file} ends here: nobody steers any more");
    }

    void Compare(Vector3 sum)
    {
        var then = Array.Find(lines, line => line.Act == TapeAct.Places && line.Tick == tick);
        if (hasDrifted || then.Act != TapeAct.Places || new Vector3((float)then.First, (float)then.Second, (float)then.Third) == sum) return;
        hasDrifted = true;
        Log.Error($"{file}: from second {(tick - TicksBetweenPlaces) * Clock.Step:0} to {tick * Clock.Step:0} the fight went another way than the recorded one");
    }

    void FollowClock()
    {
        time += Clock.StepExactly;
        if (time == Clock.RealTime) return;
        time = Clock.RealTime;
        Write(TapeAct.Clock, time);
    }

    void SetClock()
    {
        time += Clock.StepExactly;
        if (Array.Find(lines, line => line.Act == TapeAct.Clock && line.Tick == tick - 1) is { Act: TapeAct.Clock } jump) time = jump.First;
        if (time != Clock.RealTime) Clock.Set(Clock.Time, time, Clock.Frame);
    }

    void Finish(uint group)
    {
        if (writer is not null) Log.Info($"Wrote {file}: play it again by --replay");
        else if (head is not null && tick <= End) Log.Info($"{file}: over, {(hasDrifted ? "but not " : "")}as it was");
        Eject();
    }

    void Stop()
    {
        foreach (var step in steps) step.Dispose();
        steps.Clear();
        GameEvents.onGamePreResult -= Finish;
        Listen(isOn: false);
        writer?.Dispose();
        writer = null;
    }

    void Write(TapeAct act, double first = 0, double second = 0, double third = 0)
    {
        if (writer is not null) Write(new TapeLine(tick, hasHadTurn, act, first, second, third).ToString());
    }

    /// <summary>The fight goes on when the disk is full.</summary>
    void Write(string line)
    {
        try
        {
            writer!.WriteLine(line);
        }
        catch (IOException e)
        {
            writer = null;
            Log.Error($"{file} is cut off here: {e.Message}");
        }
    }
}
