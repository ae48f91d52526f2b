using System.Runtime.InteropServices;
using System.Text.RegularExpressions;
using KeraLua;
using Knockabout.Engine.Scenes;
using Log = Knockabout.Engine.Log;

namespace Knockabout.Match.Arenas;

/// <summary>
/// The one Lua interpreter. Scripts come with packs, from outside: they get texts, numbers and a few functions, never an object of
/// the game, and neither many steps nor much memory. An error may pass through Lua's own calls only, never through one of ours: so
/// Cage.lua counts the steps, and only scripts can run out of memory.
/// </summary>
static partial class ScriptCage
{
    /// <summary>Letters of a text that scripts make. Wherever the interpreter wants a number it also reads a text, all of it in one step.</summary>
    public const int LongestText = 200;

    /// <summary>Bytes of all scripts together, and of one table, through which a single step may have to look.</summary>
    const int MostMemory = 32 << 20, LargestTable = 128 << 10;

    /// <summary>What the interpreter asks memory for, where it hasn't any yet; and the bytes around a text's letters.</summary>
    const int TextKind = 4, TextFrame = 25;

    /// <summary>The interpreter's own words for whatever <see cref="Allocate"/> refuses.</summary>
    const string NoMemory = "not enough memory";

    // The interpreter keeps only their addresses.
    static readonly LuaAlloc allocate = Allocate;
    static readonly LuaFunction[] given = [Guard(Act), Guard(Say), Guard(Source), Guard(Write), Guard(CountLetters), Guard(FindOpenList)];

    static readonly Dictionary<long, ScriptBehaviour> hosts = [];
    static readonly Lua lua = new(allocate, 0);
    static readonly int open = Open();

    static long memory, letters, lastNumber;
    static int calls;
    static bool isInScript;
    static double lastGCTime;

    /// <summary>Runs the script and returns its hooks in the order of <see cref="ScriptHook"/>; null, after a line in the log, for one that fails.</summary>
    public static int[]? Run(ScriptBehaviour host, string text, string name, string[] things)
    {
        lua.CheckStack(things.Length + 6);
        lua.RawGetInteger(LuaRegistry.Index, open);
        lua.PushBoolean(hosts.Count == 0);
        hosts[++lastNumber] = host;
        lua.PushBoolean(calls == 0);
        lua.PushInteger(lastNumber);
        lua.PushString(text);
        lua.PushString(name);
        foreach (var thing in things) lua.PushString(thing);
        int count = Enum.GetValues<ScriptHook>().Length;
        if (!Call(things.Length + 5, count, name)) return null;
        var hooks = new int[count];
        for (int i = count - 1; i >= 0; i--) hooks[i] = lua.IsFunction(-1) ? lua.Ref(LuaRegistry.Index) : Drop();
        return hooks;
    }

    /// <summary>False, after a line in the log, when the hook has failed.</summary>
    public static bool Call(int hook, string name)
    {
        lua.RawGetInteger(LuaRegistry.Index, hook);
        lua.PushBoolean(calls == 0);
        return Call(1, 0, name);
    }

    public static void Forget(IEnumerable<int> hooks)
    {
        foreach (int hook in hooks.Where(hook => hook != 0)) lua.Unref(LuaRegistry.Index, hook);
    }

    /// <summary>Not before its object is gone: while one is there that has failed, the others get no more steps.</summary>
    public static void Forget(ScriptBehaviour host)
    {
        foreach (var (number, _) in hosts.Where(known => known.Value == host).ToList()) hosts.Remove(number);
    }

    /// <summary>Once a second for all scripts together.</summary>
    public static void CollectGarbage()
    {
        if (Math.Abs(Clock.Time - lastGCTime) <= ScriptBehaviour.GCInterval) return;
        lastGCTime = Clock.Time;
        lua.GarbageCollector(LuaGC.Step, 0);
    }

    static int Open()
    {
        lua.OpenLibs();
        using var cage = typeof(ScriptCage).Assembly.GetManifestResourceStream("Cage.lua")!;
        if (lua.LoadString(new StreamReader(cage).ReadToEnd(), "Cage.lua") != LuaStatus.OK) throw new InvalidOperationException(lua.ToString(-1));
        foreach (var function in given) lua.PushCFunction(function);
        lua.PushInteger(LongestText);
        if (!Call(given.Length + 1, 1, "Cage.lua")) throw new InvalidOperationException("Scripts have no cage");
        return lua.Ref(LuaRegistry.Index);
    }

    static bool Call(int arguments, int results, string name)
    {
        bool wasInScript = isInScript;
        if (calls == 0) letters = 0;
        (isInScript, calls) = (true, calls + 1);
        bool hasWorked = lua.PCall(arguments, results, 0) == LuaStatus.OK;
        (isInScript, calls) = (wasInScript, calls - 1);
        if (hasWorked) return true;
        string reason = lua.ToString(-1);
        if (reason == NoMemory) reason = $"it takes too much memory, or has a text of over {LongestText} letters";
        Log.Error($"{name} is called no more: {reason}");
        lua.Pop(1);
        return false;
    }

    static int Drop()
    {
        lua.Pop(1);
        return 0;
    }

    /// <summary>No memory ends a script with an error, not the game.</summary>
    static IntPtr Allocate(IntPtr data, IntPtr old, UIntPtr oldSize, UIntPtr size)
    {
        long before = old == 0 ? 0 : (long)oldSize, after = (long)size;
        bool isText = old == 0 && (int)oldSize == TextKind;
        if (isInScript && after > before && (after > (isText ? LongestText + TextFrame : LargestTable) || memory + after - before > MostMemory)) return 0;
        if (isInScript && isText) letters += after;
        memory += after - before;
        unsafe
        {
            if (after > 0) return (IntPtr)NativeMemory.Realloc((void*)old, (nuint)after);
            NativeMemory.Free((void*)old);
            return 0;
        }
    }

    /// <summary>What the game does for a script gets its memory in any case, and its faults stay here.</summary>
    static LuaFunction Guard(Func<Lua, int> act) => state =>
    {
        int results = 0;
        isInScript = false;
        Loop.Guard(() => results = act(Lua.FromIntPtr(state)));
        isInScript = true;
        return results;
    };

    /// <summary>What a script does to one of its things; 0 asks for the time, which in an arena is the same for all who play there.</summary>
    static int Act(Lua script)
    {
        if (script.ToInteger(3) == 0)
        {
            script.PushNumber(ArenaStage.Current?.Seconds ?? Clock.Time);
            return 1;
        }
        float Number(int index) => (float)script.ToNumber(index);
        hosts.GetValueOrDefault(script.ToInteger(1))?.Act(
            (int)script.ToInteger(2), (ScriptAct)script.ToInteger(3), new(Number(4), Number(5), Number(6)), Word(script, 4));
        return 0;
    }

    static int Say(Lua script)
    {
        script.PushString(ScriptBehaviour.CombineStrings(Word(script, 1), [.. Enumerable.Range(2, Math.Max(0, script.GetTop() - 1)).Select(index => Word(script, index))]));
        return 1;
    }

    static int Source(Lua script)
    {
        script.PushString(ScriptBehaviour.CustomLoaderFromScriptResourcesPath(Word(script, 1)));
        return 1;
    }

    static int Write(Lua script)
    {
        Log.Info(Word(script, 1));
        return 0;
    }

    /// <summary>Of all texts that scripts have made since it was asked last.</summary>
    static int CountLetters(Lua script)
    {
        script.PushInteger(letters);
        letters = 0;
        return 1;
    }

    /// <summary>The three dots between texts and comments, which may hold any.</summary>
    static int FindOpenList(Lua script)
    {
        script.PushBoolean(WordsAndDots().Matches(Word(script, 1)).Any(match => match.Value == "..."));
        return 1;
    }

    // What has no end reaches to the end of the script: nobody is made to look for it twice.
    [GeneratedRegex("""
        (?> --\[(=*)\[.*?(\]\1\]|\z) | --[^\r\n]* | \[(=*)\[.*?(\]\3\]|\z) | "(\\.?|[^"\\])*("|\z) | '(\\.?|[^'\\])*('|\z) | \.\.\. )
        """, RegexOptions.Singleline | RegexOptions.IgnorePatternWhitespace)]
    private static partial Regex WordsAndDots();

    static string Word(Lua script, int index) => script.ToString(index, callMetamethod: false) ?? "";
}

/// <summary>The functions of a script that are called by themselves.</summary>
enum ScriptHook { Awake, Start, Update, OnDestroy, OnEnable, OnDisable }

enum ScriptAct { Time, Show, Move, Turn, Play }
