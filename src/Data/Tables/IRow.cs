namespace Knockabout.Data.Tables;

/// <summary>A row of a design table.</summary>
public interface IRow
{
    int ID { get; }
}
