namespace Knockabout.Data.Tables;

/// <summary>The column holds the key of a text.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class TextKeyAttribute : Attribute;

/// <summary>The column names a picture, or several as "one,two".</summary>
/// <param name="folder">Where it lies, when the cells leave that out.</param>
[AttributeUsage(AttributeTargets.Field)]
public sealed class PictureAttribute(string folder = "") : Attribute
{
    public string Folder => folder;
}

/// <summary>The column holds a day, which comes back each year: the row says when it is this year.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class DayAttribute : Attribute;

/// <summary>The column names a row of another table, or a list of them as "1,2,3". 0 and -1 are none.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class RowOfAttribute(string table) : Attribute
{
    public string Table => table;
}

/// <summary>The column names a row, and another column the kind of thing that it is.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class RowOfKindAttribute(string column) : Attribute
{
    public string Column => column;
}
