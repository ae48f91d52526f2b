using System.Text.Json;
using Knockabout.Engine;
using Knockabout.Engine.Assets;

namespace Knockabout.Game.Core;

/// <summary>
/// A design table: rows that the game reads and never writes. Loaded when somebody first asks.
/// </summary>
/// <typeparam name="T">The table class itself.</typeparam>
/// <typeparam name="TRow">Its rows; their fields are the columns.</typeparam>
public abstract class BaseStaticData<T, TRow> : ITable where T : BaseStaticData<T, TRow>, new() where TRow : class, IRow
{
    static readonly JsonSerializerOptions columns = new() { IncludeFields = true, Converters = { new TextCell() } };

    List<TRow>? rows;
    Dictionary<int, TRow>? byId;

    public static T Instance { get; } = new();

    public abstract string TableName { get; }

    /// <summary>In the file's order.</summary>
    public IReadOnlyList<TRow> Data => rows ??= Read($"StaticData/{TableName}");

    IReadOnlyList<IRow> ITable.Rows => Data;

    /// <summary>Of two rows with one id the first counts.</summary>
    public TRow? ById(int id) => (byId ??= Index()).GetValueOrDefault(id);

    public virtual void ReloadData() => (rows, byId) = (null, null);

    /// <summary>Fits a row to the day on which the game runs; false leaves it out.</summary>
    protected virtual bool Take(TRow row) => true;

    Dictionary<int, TRow> Index()
    {
        var index = new Dictionary<int, TRow>();
        foreach (var row in Data) index.TryAdd(row.ID, row);
        return index;
    }

    List<TRow> Read(string path)
    {
        var read = new List<TRow>();
        if (Assets.Text(path) is not { } text) return read;
        try
        {
            using var table = JsonDocument.Parse(text);
            foreach (var element in table.RootElement.EnumerateArray())
                if (ReadRow(path, element) is { } row) read.Add(row);
        }
        catch (Exception e) when (e is JsonException or InvalidOperationException)
        {
            Log.Error($"{path}: {e.Message}");
        }
        return read;
    }

    /// <summary>A bad cell costs its row, not the table.</summary>
    TRow? ReadRow(string path, JsonElement element)
    {
        try
        {
            return element.Deserialize<TRow>(columns) is { } row && Take(row) ? row : null;
        }
        catch (Exception e) when (e is JsonException or FormatException)
        {
            var column = e is JsonException { Path: { } cell } ? $", column {cell.TrimStart('$', '.')}" : "";
            Log.Error($"{path}: row {Name(element)}{column}: {e.Message}");
            return null;
        }
    }

    /// <summary>The first cell, which is the id or the level.</summary>
    static string Name(JsonElement element) =>
        element.ValueKind == JsonValueKind.Object ? element.EnumerateObject().FirstOrDefault().Value.ToString() : element.ToString();
}
