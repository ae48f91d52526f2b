using System.Reflection;

namespace Knockabout.Bench;

/// <summary>Measures what was promised: <c>bench -- puppet physics</c>, or everything. A class NameBench measures "name".</summary>
static class Program
{
    static int Main(string[] names)
    {
        var table = new BenchTable(Console.Out);
        foreach (var bench in Benches().Where(b => names.Length == 0 || names.Any(n => b.Name.Equals(n + "Bench", StringComparison.OrdinalIgnoreCase))))
        {
            Console.WriteLine(bench.Name[..^"Bench".Length]);
            bench.GetMethod("Run", [typeof(BenchTable)])!.Invoke(null, [table]);
        }
        return table.Short == 0 ? 0 : 1;
    }

    static IEnumerable<Type> Benches() =>
        Assembly.GetExecutingAssembly().GetTypes().Where(t => t.Name.EndsWith("Bench") && t.Name != "Bench").OrderBy(t => t.Name);
}
