using System.Text.Json;
using Knockabout.Data.Helpers;
using Knockabout.Engine;
using Knockabout.Engine.Assets;

namespace Knockabout.Data.Tables;

/// <summary>
/// A design table: rows that the game reads and never writes. Loaded when somebody first asks.
/// </summary>
/// <typeparam name="T">The table class itself.</typeparam>
/// <typeparam name="TRow">Its rows; their fields are the columns.</typeparam>
public abstract class BaseStaticData<T, TRow> : ITable where T : BaseStaticData<T, TRow>, new() where TRow : class, IRow, new()
{
    readonly List<string> faults = [];
    readonly HashSet<int> added = [];
    List<TRow>? rows;
    Dictionary<int, TRow>? byId;
    DateTime readOn;
    int version;

    public static T Instance { get; } = new();

    public abstract string TableName { get; }

    /// <summary>In the file's order. Read anew when other files are laid over the game's, and where rows name days, which are fitted to today, after midnight.</summary>
    public IReadOnlyList<TRow> Data
    {
        get
        {
            if (version != Assets.Version || RowReader<TRow>.HasDays && readOn != LobbyTime.Now.Date)
            {
                ReloadData();
                (version, readOn) = (Assets.Version, LobbyTime.Now.Date);
            }
            return rows ??= Load();
        }
    }

    IReadOnlyList<IRow> ITable.Rows => Data;

    IReadOnlyList<string> ITable.Faults => faults;

    /// <summary>Of two rows with one id the first counts.</summary>
    public TRow? ById(int id)
    {
        var current = Data;
        return (byId ??= Index(current)).GetValueOrDefault(id);
    }

    /// <summary>Whether the row came, or was changed, after the game was built.</summary>
    public bool IsAdded(int id) => ById(id) is not null && added.Contains(id);

    public virtual void ReloadData()
    {
        added.Clear();
        (rows, byId) = (null, null);
        faults.Clear();
    }

    /// <summary>A last look at a row; false leaves it out.</summary>
    protected virtual bool Take(TRow row) => true;

    /// <summary>A pack brings a row that the game or another pack has: the later one counts, with whatever it takes over from the other.</summary>
    protected virtual void Join(TRow earlier, TRow later) { }

    List<TRow> Load()
    {
        var rows = new List<TRow>();
        foreach (var (text, isAdded) in Assets.Texts($"StaticData/{TableName}"))
        {
            var read = Parse($"{(isAdded ? "packs/…/" : "")}StaticData/{TableName}.json", text);
            if (isAdded) Merge(rows, read);
            else rows = read;
        }
        if (rows.Count == 0 && faults.Count == 0) Complain("解析出错：" + TableName);
        return rows;
    }

    /// <summary>A row that came later takes the place of the one with its id.</summary>
    void Merge(List<TRow> rows, List<TRow> later)
    {
        foreach (var row in later)
        {
            int place = rows.FindIndex(old => old.ID == row.ID);
            if (place < 0)
            {
                rows.Add(row);
                continue;
            }
            Join(rows[place], row);
            rows[place] = row;
        }
        added.UnionWith(later.Select(row => row.ID));
    }

    void Complain(string fault)
    {
        faults.Add(fault);
        Log.Error(fault);
    }

    static Dictionary<int, TRow> Index(IEnumerable<TRow> rows)
    {
        var index = new Dictionary<int, TRow>();
        foreach (var row in rows) index.TryAdd(row.ID, row);
        return index;
    }

    /// <summary>The rows of a table's text. Whatever is wrong in it costs the row where it stands, not the table.</summary>
    public List<TRow> Parse(string path, string text)
    {
        var found = Elements(path, text).ToList();
        if (found.Count == 0 && faults.Count == 0) Complain($"{path}: there are no rows in it");
        return [.. found.Select(element => ReadRow(path, element)).OfType<TRow>()];
    }

    IEnumerable<JsonElement> Elements(string path, string text)
    {
        try
        {
            return JsonElement.Parse(text).EnumerateArray();
        }
        catch (Exception e) when (e is JsonException or InvalidOperationException)
        {
            var rows = Lines(path, text);
            if (e is JsonException mistake && faults.Count == 0 && rows.Any()) Complain(Place(path, mistake.LineNumber ?? 0, mistake)); // between the rows, as a missing comma is
            return rows;
        }
    }

    /// <summary>Rows stand in a line each, so that a missing quote can't spoil the next.</summary>
    IEnumerable<JsonElement> Lines(string path, string text)
    {
        var rows = new List<JsonElement>();
        foreach (var (number, line) in text.Split('\n').Index())
        {
            try
            {
                if (line.Trim() is not ("" or "[" or "]")) rows.Add(JsonElement.Parse(line.Trim().TrimEnd(',')));
            }
            catch (JsonException e)
            {
                Complain(Place(path, number, e));
            }
        }
        return rows;
    }

    static string Place(string path, long line, JsonException mistake) => $"{path}:{line + 1}: column {mistake.BytePositionInLine + 1}: {mistake.Message.Split(" LineNumber")[0].Split(" which is not supported")[0]}";

    TRow? ReadRow(string path, JsonElement element)
    {
        try
        {
            var row = RowReader<TRow>.Read(element);
            return Take(row) ? row : null;
        }
        catch (Exception e) when (e is FormatException or InvalidOperationException)
        {
            Complain($"{path}: row {Name(element)}, {e.Message}");
            return null;
        }
    }

    /// <summary>The first cell, which is the id or the level.</summary>
    static string Name(JsonElement element) =>
        element.ValueKind == JsonValueKind.Object ? element.EnumerateObject().FirstOrDefault().Value.ToString() : element.ToString();
}
