using System.Reflection;
using System.Text.Json;
using Knockabout.Data.Tables;
using Knockabout.Data.Texts;
using Knockabout.Engine.Assets;

namespace Knockabout.Data.Check;

/// <summary>Names whatever in the design tables leads nowhere, doesn't add up or can't be reached.</summary>
public sealed partial class TableCheck
{
    readonly List<string> faults = [];

    /// <summary>What somebody gives away, sells or packs into a chest.</summary>
    readonly HashSet<(string Table, int ID)> given = [];

    /// <summary>The tables from which each item comes.</summary>
    readonly HashSet<(string Table, int Item)> sources = [];

    /// <summary>What another row names.</summary>
    readonly HashSet<(string Table, int ID)> named = [];

    /// <summary>A line for each fault: table, row, column, and what is wrong.</summary>
    public static IReadOnlyList<string> Run()
    {
        var check = new TableCheck();
        check.CheckTables();
        check.CheckCells();
        check.CheckThings();
        check.CheckGoals();
        check.CheckMatch();
        check.CheckTexts();
        check.CheckNumbers();
        check.CheckKnownRows();
        return check.faults;
    }

    /// <summary>Comes first: much of what follows may only be wrong because a row couldn't be read.</summary>
    void CheckTables()
    {
        foreach (var table in ITable.All.Values)
        {
            if (table.Rows.Count > 0 && table.Faults.Count == 0)
            {
                CheckColumns(table);
                CheckPacks(table);
            }
            faults.AddRange(table.Faults);
            foreach (var twice in table.Rows.CountBy(row => row.ID).Where(id => id.Value > 1)) Fault(table.TableName, twice.Key, "ID", "stands here twice");
        }
    }

    void CheckCells()
    {
        foreach (var table in ITable.All.Values)
            foreach (var row in table.Rows)
                foreach (var column in row.GetType().GetFields()) CheckCell(table.TableName, row, column);
    }

    /// <summary>Whoever makes a pack out of another one may leave its numbers: the other one's row would be gone, and nobody would say so.</summary>
    void CheckPacks(ITable table)
    {
        if (table.TableName is "MapPool" or "RookieLevelSeqMap") return; // there all packs' arenas take turns
        var ids = Elements(table, isAdded: true).Select(row => row.TryGetProperty("ID", out var id) ? id.GetInt32() : 0);
        foreach (var (id, times) in ids.CountBy(id => id))
            if (id != 0 && times > 1) Fault(table.TableName, id, "ID", "stands in packs twice, where only the last one counts");
    }

    /// <summary>The game passes over a column that it doesn't know, so a misspelt one would go unnoticed.</summary>
    void CheckColumns(ITable table)
    {
        var known = table.Rows[0].GetType().GetMembers().Select(member => member.Name).ToHashSet();
        foreach (var name in Elements(table).SelectMany(row => row.EnumerateObject()).Select(cell => cell.Name).Distinct())
            if (!known.Contains(name)) Fault(table.TableName, null, name, "no such column");
    }

    static IEnumerable<JsonElement> Elements(ITable table, bool isAdded = false) =>
        Assets.Texts($"StaticData/{table.TableName}").Where(file => file.IsAdded || !isAdded).SelectMany(file => JsonElement.Parse(file.Text).EnumerateArray());

    void CheckCell(string table, IRow row, FieldInfo column)
    {
        var cell = column.GetValue(row)!;
        if (column.IsDefined(typeof(TextKeyAttribute)) && cell is string { Length: > 0 } key && !HasText(key)) Fault(table, row.ID, column.Name, $"no text {key}");
        if (cell is string { Length: > 0 } name) CheckLooks(table, row, column, name);
        if (column.GetCustomAttribute<RowOfAttribute>() is { } reference)
            foreach (int id in cell is int one ? [one] : Numbers((string)cell)) CheckRow(table, row, column.Name, reference.Table, id);
        if (column.GetCustomAttribute<RowOfKindAttribute>() is { } kind) CheckGift(table, row, column.Name, (string)row.GetType().GetField(kind.Column)!.GetValue(row)!, (int)cell);
    }

    void CheckGift(string table, IRow row, string column, string kind, int id)
    {
        if (kind is "" or "iap" or "pass" or "jacket") return;
        if (!Enum.TryParse(kind, true, out GiftTypes type)) Fault(table, row.ID, column, $"no kind {kind}");
        else if (CheckRow(table, row, column, TableOf(type), id))
        {
            given.Add((TableOf(type), id));
            if (type == GiftTypes.Item) sources.Add((table, id));
        }
    }

    bool CheckRow(string table, IRow row, string column, string other, int id)
    {
        named.Add((other, id));
        if (id is 0 or -1 || Has(other, id)) return true;
        Fault(table, row.ID, column, $"no {other} {id}");
        return false;
    }

    void Fault(string table, int? row, string column, string text) =>
        faults.Add(string.Join(' ', new[] { table, $"{row}", column }.Where(word => word != "")) + ": " + text);

    static bool Has(string table, int id) => ITable.All[table].Rows.Any(row => row.ID == id);

    static bool HasText(string key) => LanguageStaticData.Instance.GetLanguageByCode(key) is not null;

    static string TableOf(GiftTypes type) => type == GiftTypes.VipChallenge ? "VIPChallenge" : $"{type}";

    static IEnumerable<int> Numbers(string list) => list.Split(',', StringSplitOptions.RemoveEmptyEntries).Select(Number);

    /// <summary>What is no number becomes one that no row has.</summary>
    static int Number(string? text) => int.TryParse(text, out int id) ? id : int.MinValue;
}
