/*
 * Reads an ini file into a flat list of entries and writes such a list back by section. Comments
 * and line numbers aren't written.
 */
using System.Text;

namespace Knockabout.Client.Tools;

/// <summary>Settings by section and key, as in <c>[section]</c> and <c>key=value</c>. Lines that begin with a semicolon are comments.</summary>
public sealed class IniFile
{
    public readonly record struct Entry(string Section, string Key, string Value, int Line);

    public List<Entry> Entries { get; } = [];

    public static IniFile Read(string fullName)
    {
        var data = new IniFile();
        var section = "";
        int number = 0;
        foreach (var line in File.ReadLines(fullName).Select(line => line.Trim()))
        {
            // Counted before blank lines and comments are skipped, so that messages name the true
            // line, from 1.
            number++;
            // Entries above the first header get an empty section. The split stops at the first
            // equals sign: a=b=c gives key a and value b=c.
            if (line is ['[', .. var name, ']']) section = name;
            else if (line != "" && line[0] != ';' && line.Split('=', 2) is [var key, var value]) data.Entries.Add(new(section, key.Trim(), value.Trim(), number));
        }
        return data;
    }

    public void Write(string fullName)
    {
        var text = new StringBuilder();
        // Entries of a section that was scattered come together under one header.
        foreach (var section in Entries.GroupBy(entry => entry.Section))
        {
            text.Append($"[{section.Key}]\n");
            foreach (var entry in section) text.Append($"{entry.Key}={entry.Value}\n");
            text.Append('\n');
        }
        File.WriteAllText(fullName, text.ToString());
    }
}
