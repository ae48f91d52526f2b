using System.Collections;
using System.Diagnostics;
using System.Reflection;
using System.Runtime.CompilerServices;
using System.Text;
using Knockabout.Data.Helpers;
using Knockabout.Engine;
using Knockabout.Engine.Multiplayer;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Settings;

namespace Knockabout.Client.Tools;

/// <summary>
/// Estimates what can be reached from an object and how much memory it takes. Everything counts once, so that a walk ends
/// though objects know each other. The file lists the largest branches.
/// </summary>
public sealed class TestMemoryUsageLog : Singleton<TestMemoryUsageLog>
{
    const int EntriesToTell = 10_000, EntriesBetweenLooks = 20, MostBranches = 200, NamesInABranch = 4;
    const double MillisecondsInATick = 3;

    static readonly Dictionary<Type, FieldInfo[]> fieldsOf = [];

    readonly Dictionary<string, long> branches = [];
    readonly List<(string Name, int Count)> counts = [];
    readonly HashSet<object> seen = new(ReferenceEqualityComparer.Instance);

    public TestMemoryUsageLog() { }

    public TestMemoryUsageLog(string fileName) => filePath = Path.Combine(Folders.Data, "MemoryUsageLog", fileName + ".txt");

    public string filePath { get; } = "";

    /// <summary>At once, however long it takes.</summary>
    public void StartRecord(string objName, object targetObj)
    {
        GetObjectSize(objName, targetObj);
        Write();
    }

    public long GetObjectSize(string objName, object? obj)
    {
        var walk = Sum(new(objName, obj, obj?.GetType() ?? typeof(object)));
        while (walk.MoveNext()) { }
        return branches.Values.Sum();
    }

    /// <summary>Lists how full the collections are.</summary>
    public IEnumerator StartGenericType<T>(string objName, T obj)
    {
        yield return null;
        counts.Clear();
        foreach (var _ in Walk(new(objName, obj, typeof(T)), countsSizes: false)) yield return null;
    }

    /// <summary>Adds up sizes.</summary>
    public IEnumerator StartRecordWithWhile<T>(string objName, T obj)
    {
        Log.Info("StartRecordWithWhile");
        var walk = Sum(new(objName, obj, typeof(T)));
        while (walk.MoveNext()) yield return null;
        Log.Info($"End  totalSize:{branches.Values.Sum()}");
        if (filePath != "") Write();
    }

    public void LogSize(string mName, long mSize)
    {
        var branch = BranchOf(mName);
        branches[branch] = branches.GetValueOrDefault(branch) + mSize;
    }

    public void LogGenericSize(string mName, int count) => counts.Add((mName, count));

    IEnumerator Sum(ParamStruct root)
    {
        branches.Clear();
        foreach (var _ in Walk(root, countsSizes: true)) yield return null;
    }

    /// <summary>Stops whenever it has taken its part of a tick.</summary>
    IEnumerable<int> Walk(ParamStruct root, bool countsSizes)
    {
        seen.Clear();
        long start = Stopwatch.GetTimestamp();
        var stack = new Stack<ParamStruct>([root]);
        for (int depth = 1; stack.TryPop(out var next); depth++)
        {
            if (depth % EntriesToTell == 0) Log.Info($"Depth:{depth} totalSize:{(countsSizes ? branches.Values.Sum() : 0)}");
            if (depth % EntriesBetweenLooks == 0 && Stopwatch.GetElapsedTime(start).TotalMilliseconds > MillisecondsInATick)
            {
                yield return depth;
                start = Stopwatch.GetTimestamp();
            }
            var type = Nullable.GetUnderlyingType(next.objType) ?? next.objType; // what may be missing lies in its box as itself
            if (next.obj is null || IsOfTheSystem(type) || !type.IsValueType && !seen.Add(next.obj)) continue;
            if (type.Namespace == typeof(NetworkTransport).Namespace) Log.Info($"Ignore:{next.obj}:{type}"); // a line's buffers are no part of the match
            else if (type.IsPrimitive || type.IsEnum || next.obj is string)
            {
                if (countsSizes) LogSize(next.objName, SizeOf(next.obj));
            }
            else if (next.obj is IEnumerable all && (type.IsGenericType || type.IsArray)) ProcessGenericType(next, all, stack, !countsSizes);
            else ProcessClassType(next, stack);
        }
    }

    /// <summary>Its insides belong to nobody here, and some of them can't be read.</summary>
    static bool IsOfTheSystem(Type type) =>
        type.IsPointer || typeof(Delegate).IsAssignableFrom(type) || type.Namespace is { } space && (space.StartsWith("System.Reflection", StringComparison.Ordinal)
            || space.StartsWith("System.Runtime", StringComparison.Ordinal) || space.StartsWith("System.Threading", StringComparison.Ordinal)) || type == typeof(Type);

    static void ProcessClassType(ParamStruct whole, Stack<ParamStruct> stack)
    {
        if (!fieldsOf.TryGetValue(whole.objType, out var fields))
            fieldsOf[whole.objType] = fields = whole.objType.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic);
        foreach (var field in fields)
            if (!IsOfTheSystem(field.FieldType)) Push(whole, field, stack);
    }

    static void Push(ParamStruct whole, FieldInfo field, Stack<ParamStruct> stack)
    {
        try
        {
            stack.Push(new($"{whole.objName}.{field.Name}", field.GetValue(whole.obj), field.FieldType));
        }
        catch (Exception e) when (e is FieldAccessException or NotSupportedException or TargetException)
        {
            Log.ErrorOnce($"{whole.objType}.{field.Name} can't be read: {e.Message}");
        }
    }

    void ProcessGenericType(ParamStruct whole, IEnumerable all, Stack<ParamStruct> stack, bool lists)
    {
        if (lists && whole.obj is ICollection { Count: var count }) LogGenericSize($"{whole.objName}({whole.obj.GetType().Name}).Count", count);
        if (all is IDictionary map)
        {
            var types = whole.objType.GetGenericArguments();
            foreach (DictionaryEntry pair in map)
            {
                stack.Push(new(whole.objName + ".Key", pair.Key, types[0]));
                stack.Push(new(whole.objName + ".Value", pair.Value, types[1]));
            }
            return;
        }
        var kind = whole.objType.GetElementType() ?? whole.objType.GetGenericArguments()[0];
        if (kind.IsPrimitive && all is ICollection numbers)
        {
            if (!lists) LogSize(whole.objName, numbers.Count * SizeOf(Activator.CreateInstance(kind)!));
            return;
        }
        int i = 0;
        foreach (var item in all) stack.Push(new($"{whole.objName}[{i++}]", item, kind));
    }

    static long SizeOf(object value) => value switch
    {
        string text => Encoding.UTF8.GetByteCount(text),
        Enum number => SizeOf(Convert.ChangeType(number, number.GetTypeCode())),
        bool or byte or sbyte => 1,
        char or short or ushort => 2,
        int or uint or float => 4,
        nint or nuint => Unsafe.SizeOf<nint>(),
        _ => 8,
    };

    /// <summary>A path's first names, all items of a list together.</summary>
    static string BranchOf(string path)
    {
        int names = 0, end = 0;
        for (; end < path.Length; end++)
            if (path[end] is '.' && ++names == NamesInABranch || path[end] == '[') break;
        return path[..end];
    }

    void Write()
    {
        var text = new StringBuilder($"{branches.Values.Sum(),12}  all\n");
        foreach (var (name, size) in branches.OrderByDescending(branch => branch.Value).Take(MostBranches)) text.Append($"{size,12}  {name}\n");
        if (counts.Count > 0) text.Append("\nThe fullest collections\n");
        foreach (var (name, count) in counts.OrderByDescending(c => c.Count).Take(MostBranches)) text.Append($"{count,12}  {name}\n");
        if (Util.WriteTextToFile(text.ToString(), filePath)) Log.Info($"Wrote {filePath}");
    }
}
