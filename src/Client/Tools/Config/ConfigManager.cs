/*
 * Carries values between an ini file and public static fields marked with IniConfigAttribute.
 * UpdFields has to run first: it fills fieldsMap by reflection, and without it nothing is written
 * or loaded. A section is the full name of a class and a key the name of a field. GetIniData turns
 * current values into text with TextOf, and LoadFromConfig passes text from the file to SetValue,
 * so the two must agree on the format of each type.
 */
using System.Globalization;
using System.Numerics;
using System.Reflection;
using Knockabout.Client.Views;
using Knockabout.Engine;
using Knockabout.Engine.Drawing;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Settings;

namespace Knockabout.Client.Tools;

/// <summary>Lets developers set marked figures of the game in a file, without building it.</summary>
public sealed class ConfigManager : Component
{
    public string ConfigFileName = "debug.ini";

    /// <summary>
    /// From the full name of a type to its marked fields by name; a type without any has no entry.
    /// </summary>
    readonly Dictionary<string, Dictionary<string, FieldInfo>> fieldsMap = [];

    public string FullName => Path.Combine(Folders.Data, ConfigFileName);

    /// <summary>Finds the marked fields of all the game's own classes.</summary>
    public void UpdFields()
    {
        fieldsMap.Clear();
        foreach (var type in AppDomain.CurrentDomain.GetAssemblies().Where(a => a.GetName().Name!.StartsWith("Knockabout", StringComparison.Ordinal)).SelectMany(a => a.GetTypes()))
            foreach (var field in type.GetFields(BindingFlags.Static | BindingFlags.Public | BindingFlags.DeclaredOnly))
            {
                // Constants and readonly fields are left out even if marked, as they can't be
                // given a new value here.
                if (field.IsLiteral || field.IsInitOnly || !field.IsDefined(typeof(IniConfigAttribute), inherit: false)) continue;
                if (!fieldsMap.TryGetValue(type.FullName!, out var section)) fieldsMap[type.FullName!] = section = [];
                section[field.Name] = field;
            }
    }

    public IniFile GetIniData()
    {
        var data = new IniFile();
        // The fields are static, hence no object to read from; the 0 is the line number, as these
        // entries come from no file.
        foreach (var (section, fields) in fieldsMap)
            foreach (var (key, field) in fields) data.Entries.Add(new(section, key, TextOf(field.GetValue(null)), 0));
        return data;
    }

    public void CreateConfigFiles(string fullName) => GetIniData().Write(fullName);

    /// <summary>What can't be read is told, and the rest still counts.</summary>
    public void LoadFromConfig(string fullName)
    {
        foreach (var (section, key, value, line) in IniFile.Read(fullName).Entries)
        {
            // Names that match no marked field are passed over silently. If a key occurs twice,
            // the later value wins, since entries are applied in file order.
            if (!fieldsMap.TryGetValue(section, out var fields) || !fields.TryGetValue(key, out var field)) continue;
            try
            {
                SetValue(field, value);
            }
            catch (Exception e) when (e is FormatException or OverflowException)
            {
                // Reached by abc for an int, or by 300 for a byte. The field keeps its value, and
                // the loop goes on with the next entry.
                Log.Fault(fullName, line, $"{section}.{key} can't be {value}");
            }
        }
    }

    /// <summary>Fields of other types stay as they are.</summary>
    public static void SetValue(FieldInfo fInfo, string value)
    {
        // The type of the field, not the look of the text, chooses the parser. Enums, for example,
        // match no case: they aren't primitive, so the result is null and nothing is set.
        var type = fInfo.FieldType;
        object? read =
            type == typeof(Vector2) ? ParsePrimitives.ParseVector2(value)
            : type == typeof(Vector3) ? ParsePrimitives.ParseVector3(value)
            : type == typeof(Vector4) ? ParsePrimitives.ParseVector4(value)
            : type == typeof(Quaternion) ? ParsePrimitives.ParseQuaternion(value)
            : type == typeof(Colour) ? ParsePrimitives.ParseColor(value)
            : type == typeof(float) ? float.Parse(value, NumberStyles.Float, CultureInfo.InvariantCulture) // 1,5 isn't 15
            : type == typeof(double) ? double.Parse(value, NumberStyles.Float, CultureInfo.InvariantCulture)
            : type.IsPrimitive || type == typeof(string) ? Convert.ChangeType(value, type, CultureInfo.InvariantCulture)
            : null;
        if (read is not null) fInfo.SetValue(null, read);
    }

    /// <summary>
    /// The invariant culture keeps the decimal point on every system, as SetValue expects. Colour
    /// channels are written as fractions of 255: 128 becomes 0.502.
    /// </summary>
    static string TextOf(object? value) => value switch
    {
        Vector2 v => Row(v.X, v.Y),
        Vector3 v => Row(v.X, v.Y, v.Z),
        Vector4 v => Row(v.X, v.Y, v.Z, v.W),
        Quaternion q => Row(q.X, q.Y, q.Z, q.W),
        Colour c => string.Create(CultureInfo.InvariantCulture, $"RGBA({c.R / 255f:F3}, {c.G / 255f:F3}, {c.B / 255f:F3}, {c.A / 255f:F3})"),
        _ => Convert.ToString(value, CultureInfo.InvariantCulture) ?? "",
    };

    /// <summary>
    /// One decimal is kept, so 1, 0.26 and 2 become (1.0, 0.3, 2.0).
    /// </summary>
    static string Row(params float[] numbers) => $"({string.Join(", ", numbers.Select(number => number.ToString("F1", CultureInfo.InvariantCulture)))})";
}
