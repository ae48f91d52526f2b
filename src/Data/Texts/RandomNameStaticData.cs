/*
 * Loads the word table, whose rows are no finished names: each column is drawn from on its own.
 */
using Knockabout.Data.Tables;

namespace Knockabout.Data.Texts;

/// <summary>Words of which random names are made.</summary>
public sealed class RandomNameStaticData : BaseStaticData<RandomNameStaticData, RandomName>
{
    public override string TableName => "RandomName";
}

public sealed class RandomName : IRow
{
    public int ID { get; init; }
    public string Adjective = "";
    public string Auxiliary = "";
    public string Noun_1 = "";
    public string Noun_2 = "";
    /// <summary>
    /// Must be exactly "Chinese" or "English" to be drawn.
    /// </summary>
    public string Language = "";
}
