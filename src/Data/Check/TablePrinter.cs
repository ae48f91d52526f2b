/*
 * Turns a short command into lines on a writer. Run matches the words against a few shapes and
 * picks a sequence of lines, which stays unread until its loop writes it out. Rows go through
 * Cells, which reads members by reflection and lets Meaning add the text or row name that an
 * attribute points to; shop goods go through Price instead. A bare "table" runs the whole check,
 * and its faults decide the result as well as the output.
 */
using System.Reflection;
using Knockabout.Data.Tables;
using Knockabout.Data.Texts;

namespace Knockabout.Data.Check;

/// <summary>Answers what stands in the design tables: a row, a table, a text, all prices, all faults.</summary>
public static class TablePrinter
{
    /// <summary>"table Item 10003", "text UI_Level", "prices", or just "table" for what is wrong in them. False when there is no such thing, or something is wrong.</summary>
    /// <param name="checkMore">What else the tables lead to.</param>
    public static bool Run(string[] words, TextWriter output, Func<IEnumerable<string>> checkMore)
    {
        // Worked out before the switch, because the result needs the faults too; other commands
        // leave it empty and skip the costly check.
        string[] faults = words is ["table"] ? [.. TableCheck.Run(), .. checkMore()] : [];
        var lines = words switch
        {
            ["table", var name] when ITable.All.TryGetValue(name, out var table) => table.Rows.Select(row => string.Join("  ", Cells(row).Take(6))),
            ["table", var name, var id] when ITable.All.TryGetValue(name, out var table) => table.Rows.Where(row => $"{row.ID}" == id).SelectMany(Cells),
            ["text", var key] when LanguageStaticData.Instance.GetLanguageByCode(key) is { } text => Cells(text),
            ["prices"] => ShopStaticData.Instance.Data.Select(Price),
            ["table"] => faults.Length > 0 ? faults : [$"{ITable.All.Count} tables, {ITable.All.Values.Sum(table => table.Rows.Count)} rows: all well"],
            _ => [],
        };
        // Set by the first line written, so an unknown name, an unknown ID and a table without
        // rows all end in the same message.
        bool isFound = false;
        foreach (var line in lines)
        {
            output.WriteLine(line);
            isFound = true;
        }
        if (!isFound) output.WriteLine($"There is no {string.Join(' ', words)}.");
        return isFound && faults.Length == 0;
    }

    /// <summary>Without the empty ones; texts and rows of other tables by name.</summary>
    static IEnumerable<string> Cells(IRow row) => row.GetType().GetMembers().Where(member => member is FieldInfo or PropertyInfo { CanWrite: true })
        .Select(column => (Column: column, Cell: Value(column, row)))
        .Where(pair => pair.Cell is not (null or "" or 0 or 0f or false))
        .Select(pair => $"{pair.Column.Name} {pair.Cell}{Meaning(pair.Column, pair.Cell!)}");

    static object? Value(MemberInfo column, IRow row) => column is FieldInfo field ? field.GetValue(row) : ((PropertyInfo)column).GetValue(row);

    /// <summary>
    /// A list of IDs in a string gets no names, since only an int cell is looked up.
    /// </summary>
    static string Meaning(MemberInfo column, object cell)
    {
        if (column.IsDefined(typeof(TextKeyAttribute))) return $" \"{LanguageStaticData.GetInformationByCode((string)cell)}\"";
        if (column.GetCustomAttribute<RowOfAttribute>() is not { } other || cell is not int id) return "";
        return ITable.All[other.Table].Rows.FirstOrDefault(row => row.ID == id) is { } found ? $" {Name(found)}" : "";
    }

    static string Name(IRow row) =>
        row.GetType().GetFields().FirstOrDefault(column => column.IsDefined(typeof(TextKeyAttribute))) is { } name ? $"\"{LanguageStaticData.GetInformationByCode((string)name.GetValue(row)!)}\"" : "";

    static string Price(Shop goods)
    {
        if (goods.price == 0) return $"{goods.ID}  {LanguageStaticData.GetInformationByCode(goods.goodsName),-28}  money";

        string coin = ItemStaticData.GetItem(goods.priceType) is { } item ? LanguageStaticData.GetInformationByCode(item.itemName) : "";
        // With a price of 100 and a real price of 80, the line shows 80, the coin, then "instead
        // of 100" and the days left.
        string sale = ShopStaticData.GetRealPrice(goods) < goods.price ? $"  instead of {goods.price}, {ShopStaticData.GetDisconuntDays(goods)} more days" : "";
        return $"{goods.ID}  {LanguageStaticData.GetInformationByCode(goods.goodsName),-28} {ShopStaticData.GetRealPrice(goods),6} {coin}{sale}";
    }
}
