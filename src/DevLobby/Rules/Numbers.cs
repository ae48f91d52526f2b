using System.Text.Json;

namespace Knockabout.DevLobby.Rules;

/// <summary>Lists of ids as the protocol writes them in texts: [1,2,3].</summary>
static class Numbers
{
    public static List<long> Read(string text) => text.Length == 0 ? [] : JsonSerializer.Deserialize<List<long>>(text)!;

    public static string Write(IEnumerable<long> numbers) => JsonSerializer.Serialize(numbers);

    /// <summary>0 for what is no number.</summary>
    public static long One(string text) => long.TryParse(text, out long number) ? number : 0;
}
