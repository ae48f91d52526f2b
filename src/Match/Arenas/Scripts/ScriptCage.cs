using System.Diagnostics;
using System.Runtime.InteropServices;
using System.Text;
using KeraLua;
using Knockabout.Engine.Assets;
using Knockabout.Engine.Scenes;
using Log = Knockabout.Engine.Log;

namespace Knockabout.Match.Arenas;

/// <summary>
/// The one Lua interpreter. Scripts come with packs, from outside: they get texts, numbers and a few functions, never an object of
/// the game, and neither much time nor much memory.
/// </summary>
static class ScriptCage
{
    /// <summary>Of one call.</summary>
    static readonly TimeSpan longestCall = TimeSpan.FromMilliseconds(50);

    const int StepsBetweenLooks = 10_000, MostMemory = 32 << 20;

    // The interpreter keeps only their addresses.
    static readonly LuaAlloc allocate = Allocate;
    static readonly LuaHookFunction look = Look;
    static readonly LuaFunction[] given = [Act, Say, Source, Write];

    static readonly Dictionary<long, ScriptBehaviour> hosts = [];
    static readonly Lua lua = new(allocate, 0);
    static readonly int open = Open();

    static long callEnd, memory, lastNumber;
    static double lastGCTime;

    /// <summary>Runs the script and returns its hooks in the order of <see cref="ScriptHook"/>; null, after a line in the log, for one that fails.</summary>
    public static int[]? Run(ScriptBehaviour host, string text, string name, string[] things)
    {
        hosts[++lastNumber] = host;
        lua.RawGetInteger(LuaRegistry.Index, open);
        lua.PushInteger(lastNumber);
        lua.PushString(text);
        lua.PushString(name);
        foreach (var thing in things) lua.PushString(thing);
        int count = Enum.GetValues<ScriptHook>().Length;
        if (!Call(things.Length + 3, count, name)) return null;
        var hooks = new int[count];
        for (int i = count - 1; i >= 0; i--) hooks[i] = lua.IsFunction(-1) ? lua.Ref(LuaRegistry.Index) : Drop();
        return hooks;
    }

    /// <summary>False, after a line in the log, when the hook has failed.</summary>
    public static bool Call(int hook, string name)
    {
        lua.RawGetInteger(LuaRegistry.Index, hook);
        if (Call(0, 0, name)) return true;
        lua.Unref(LuaRegistry.Index, hook);
        return false;
    }

    public static void Forget(ScriptBehaviour host, IEnumerable<int> hooks)
    {
        foreach (int hook in hooks.Where(hook => hook != 0)) lua.Unref(LuaRegistry.Index, hook);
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
        lua.SetHook(look, LuaHookMask.Count, StepsBetweenLooks);
        using var cage = typeof(ScriptCage).Assembly.GetManifestResourceStream("Cage.lua")!;
        if (lua.LoadString(new StreamReader(cage).ReadToEnd(), "Cage.lua") != LuaStatus.OK) throw new InvalidOperationException(lua.ToString(-1));
        foreach (var function in given) lua.PushCFunction(function);
        if (!Call(given.Length, 1, "Cage.lua")) throw new InvalidOperationException("Scripts have no cage");
        return lua.Ref(LuaRegistry.Index);
    }

    static bool Call(int arguments, int results, string name)
    {
        callEnd = Stopwatch.GetTimestamp() + (long)(longestCall.TotalSeconds * Stopwatch.Frequency);
        if (lua.PCall(arguments, results, 0) == LuaStatus.OK) return true;
        Log.Error($"{name} is called no more: {lua.ToString(-1)}");
        lua.Pop(1);
        return false;
    }

    static int Drop()
    {
        lua.Pop(1);
        return 0;
    }

    /// <summary>Now and then in the midst of a script.</summary>
    static void Look(IntPtr state, IntPtr info)
    {
        if (Stopwatch.GetTimestamp() > callEnd) Lua.FromIntPtr(state).Error("it takes too long");
    }

    /// <summary>No memory ends the script with an error, not the game.</summary>
    static IntPtr Allocate(IntPtr data, IntPtr old, UIntPtr oldSize, UIntPtr size)
    {
        long before = old == 0 ? 0 : (long)oldSize, after = (long)size;
        if (after > before && memory + after - before > MostMemory) return 0;
        memory += after - before;
        unsafe
        {
            if (after > 0) return (IntPtr)NativeMemory.Realloc((void*)old, (nuint)after);
            NativeMemory.Free((void*)old);
            return 0;
        }
    }

    /// <summary>What a script does to one of its things; 0 asks for the time.</summary>
    static int Act(IntPtr state)
    {
        var script = Lua.FromIntPtr(state);
        if (script.ToInteger(3) == 0)
        {
            script.PushNumber(Clock.Time);
            return 1;
        }
        float Number(int index) => (float)script.ToNumber(index);
        Loop.Guard(() => hosts.GetValueOrDefault(script.ToInteger(1))?.Act(
            (int)script.ToInteger(2), (ScriptAct)script.ToInteger(3), new(Number(4), Number(5), Number(6)), script.ToString(4, callMetamethod: false) ?? ""));
        return 0;
    }

    static int Say(IntPtr state)
    {
        var script = Lua.FromIntPtr(state);
        script.PushString(ScriptBehaviour.CombineStrings(script.ToString(1, callMetamethod: false) ?? "",
            [.. Enumerable.Range(2, Math.Max(0, script.GetTop() - 1)).Select(index => script.ToString(index, callMetamethod: false) ?? "")]));
        return 1;
    }

    static int Source(IntPtr state)
    {
        var script = Lua.FromIntPtr(state);
        script.PushString(ScriptBehaviour.CustomLoaderFromScriptResourcesPath(script.ToString(1, callMetamethod: false) ?? ""));
        return 1;
    }

    static int Write(IntPtr state)
    {
        Log.Info(Lua.FromIntPtr(state).ToString(1, callMetamethod: false) ?? "");
        return 0;
    }
}

/// <summary>The functions of a script that are called by themselves.</summary>
enum ScriptHook { Awake, Start, Update, OnDestroy, OnEnable, OnDisable }

enum ScriptAct { Time, Show, Move, Turn, Play }
