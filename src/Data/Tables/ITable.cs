using System.Reflection;

namespace Knockabout.Data.Tables;

/// <summary>Any design table, for who looks at all of them.</summary>
public interface ITable
{
    string TableName { get; }

    IReadOnlyList<IRow> Rows { get; }

    /// <summary>What was wrong in its file.</summary>
    IReadOnlyList<string> Faults { get; }

    void ReloadData();

    /// <summary>Every table of the game by its name.</summary>
    static IReadOnlyDictionary<string, ITable> All { get; } = typeof(ITable).Assembly.GetTypes()
        .Where(type => type.IsAssignableTo(typeof(ITable)) && type is { IsClass: true, IsAbstract: false })
        .Select(type => (ITable)type.GetProperty("Instance", BindingFlags.Public | BindingFlags.Static | BindingFlags.FlattenHierarchy)!.GetValue(null)!)
        .ToDictionary(table => table.TableName, StringComparer.OrdinalIgnoreCase);
}
