using System.Reflection;
using System.Text.Json;

namespace Knockabout.Data.Tables;

/// <summary>
/// Fills the fields of a row from its cells. A general mapper would take ten times as long to get ready for all tables,
/// and the player waits for it at each start.
/// </summary>
static class RowReader<TRow> where TRow : class, IRow, new()
{
    static readonly Dictionary<string, FieldInfo> columns = typeof(TRow).GetFields().ToDictionary(column => column.Name);
    static readonly HashSet<FieldInfo> days = [.. columns.Values.Where(column => column.IsDefined(typeof(DayAttribute)))];
    static readonly Action<TRow, int>? setID = typeof(TRow).GetProperty(nameof(IRow.ID))?.SetMethod?.CreateDelegate<Action<TRow, int>>();

    /// <summary>What is in the rows depends on the day on which they are read.</summary>
    public static bool HasDays => days.Count > 0;

    /// <summary>Passes over columns that the row doesn't know. A wrong cell is a <see cref="FormatException"/> that names it.</summary>
    public static TRow Read(JsonElement element)
    {
        var row = new TRow();
        foreach (var cell in element.EnumerateObject())
        {
            try
            {
                if (cell.Name == nameof(IRow.ID)) setID?.Invoke(row, cell.Value.GetInt32());
                else if (columns.TryGetValue(cell.Name, out var column)) column.SetValue(row, Fit(column, Read(cell.Value, Type.GetTypeCode(column.FieldType))));
            }
            catch (Exception e) when (e is InvalidOperationException or FormatException or ArgumentOutOfRangeException)
            {
                throw new FormatException($"column {cell.Name}: {cell.Value.GetRawText()} doesn't fit", e);
            }
        }
        foreach (var day in days)
            if (day.GetValue(row) is 0) throw new FormatException($"column {day.Name}: there is no day");
        return row;
    }

    static object Fit(FieldInfo column, object cell) => !days.Contains(column) || cell is "" ? cell
        : cell is int day ? TableDays.ThisYear(day)
        : TableDays.ThisYear((string)cell);

    /// <summary>An absent text is an empty one, so that nobody has to ask twice.</summary>
    static object Read(JsonElement cell, TypeCode type) => type switch
    {
        TypeCode.Int32 => cell.GetInt32(),
        TypeCode.Single => cell.GetSingle(),
        TypeCode.Boolean => cell.GetBoolean(),
        TypeCode.String => cell.GetString() ?? "",
        _ => cell.EnumerateArray().Select(number => number.GetInt32()).ToArray(),
    };
}
