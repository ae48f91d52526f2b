/*
 * Turns template text into typed values through a table of readers, with general rules for enums
 * and arrays. TryRead strips a nullable type down to its plain one and passes it to Read, which
 * calls itself for the items of an array. Readers throw on bad text, and TryRead answers false for
 * that. Register changes the shared table for later reads.
 */
using System.Globalization;
using System.Numerics;

namespace Knockabout.Engine.Scenes;

/// <summary>Reads the values that templates write as text.</summary>
public static class Values
{
    static readonly Dictionary<Type, Func<string, object>> readers = new()
    {
        [typeof(string)] = text => text,
        [typeof(bool)] = text => bool.Parse(text),
        [typeof(int)] = text => int.Parse(text, CultureInfo.InvariantCulture),
        [typeof(long)] = text => long.Parse(text, CultureInfo.InvariantCulture),
        [typeof(float)] = text => Number(text),
        [typeof(double)] = text => double.Parse(text, CultureInfo.InvariantCulture),
        [typeof(Vector2)] = text => Numbers(text, 2) is var n ? new Vector2(n[0], n[1]) : default,
        [typeof(Vector3)] = text => Numbers(text, 3) is var n ? new Vector3(n[0], n[1], n[2]) : default,
        [typeof(Quaternion)] = text => Numbers(text, 3) is var n ? Turns.FromAngles(n[0], n[1], n[2]) : default,
    };

    /// <summary>Teaches a further type. The reader throws a <see cref="FormatException"/> on what it can't read.</summary>
    public static void Register<T>(Func<string, T> read) where T : notnull => readers[typeof(T)] = text => read(text);

    /// <summary>
    /// NaN and numbers too large for a float, such as 1e39, parse without an exception, so the
    /// finite check turns them away. "1,5" throws and doesn't become 15.
    /// </summary>
    public static float Number(string text) =>
        float.Parse(text, NumberStyles.Float, CultureInfo.InvariantCulture) is var number && float.IsFinite(number) ? number : throw new FormatException($"{text} is no number");

    /// <summary>Numbers with blanks between; a single one stands for all.</summary>
    public static float[] Numbers(string text, int count)
    {
        float[] numbers = [.. text.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(Number)];
        // "2" with a count of 3 gives 2, 2, 2.
        if (numbers.Length == 1) return [.. Enumerable.Repeat(numbers[0], count)];
        return numbers.Length == count ? numbers : throw new FormatException($"{count} numbers are wanted");
    }

    public static bool TryRead(string text, Type type, out object? value)
    {
        value = null;
        try
        {
            value = Read(text, Nullable.GetUnderlyingType(type) ?? type);
            // Null means that neither a reader nor a general rule fits the type.
            return value is not null;
        }
        catch (Exception e) when (e is FormatException or OverflowException or ArgumentException)
        {
            return false;
        }
    }

    static object? Read(string text, Type type)
    {
        // The table goes first, so a registered reader overrides the general rule for its enum or
        // array type.
        if (readers.TryGetValue(type, out var read)) return read(text);
        if (type.IsEnum) return Enum.Parse(type, text, ignoreCase: true);
        if (type.IsArray) return ReadRow(text, type.GetElementType()!);
        return null;
    }

    /// <summary>Words and numbers with blanks between, or with bars where the items hold blanks themselves.</summary>
    static Array ReadRow(string text, Type item)
    {
        // For Vector2 items, "1 2|3 4" gives two. "1 2" gives (1, 1) and (2, 2), while "1 2|"
        // gives the single item (1, 2), as empty parts are dropped.
        var parts = text.Split(text.Contains('|') ? '|' : ' ', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
        var row = Array.CreateInstance(item, parts.Length);
        for (int i = 0; i < parts.Length; i++) row.SetValue(Read(parts[i], item), i);
        return row;
    }
}
