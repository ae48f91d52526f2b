using System.Reflection;
using Knockabout.Data.Tables;
using Knockabout.Engine.Assets;
using Knockabout.Engine.Drawing;
using Knockabout.Engine.Sound;
using Knockabout.Engine.Ui;
using Portrait = Knockabout.Engine.Drawing.Portrait;

namespace Knockabout.Data.Check;

/// <summary>Every picture and sound that a cell names is there. The game shows a chest for a missing picture, and plays nothing for a missing sound.</summary>
public sealed partial class TableCheck
{
    void CheckLooks(string table, IRow row, FieldInfo column, string name)
    {
        if (column.GetCustomAttribute<PictureAttribute>() is { Folder: var folder })
            foreach (var picture in name.Split(',').Where(picture => !HasPicture(folder + picture))) Fault(table, row.ID, column.Name, $"no picture {folder}{picture}");
        if (column.Name.EndsWith("SoundEventName", StringComparison.Ordinal)) CheckSound(table, row, column.Name, name);
    }

    void CheckSound(string table, IRow row, string column, string name)
    {
        if (!Assets.Knows<Cue>("Sounds/" + name)) Fault(table, row.ID, column, $"no sound {name}");
    }

    static bool HasPicture(string name) => name.Split('/') switch
    {
        ["props", _] => Assets.Knows<Toy>(name),
        ["things", var thing] => Assets.Knows<Toy>("Puppets/Things/" + thing),
        _ => Assets.Makes<Portrait>(name) ? Assets.Knows<Portrait>(name) : Assets.Knows<Icon>(name),
    };
}
