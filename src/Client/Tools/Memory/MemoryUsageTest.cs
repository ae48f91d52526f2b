using System.Globalization;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Tools;

/// <summary>Shows what takes most memory at the moment.</summary>
public sealed class MemoryUsageTest : Component
{
    const int Lines = 24;
    const float SecondsBetween = 1;
    const double Kilobyte = 1000, Megabyte = 1000 * Kilobyte;

    public UIText totalText = null!, listText = null!;

    protected override void OnStart() => Refresh();

    void Refresh()
    {
        var all = UsageAsset.All;
        totalText.Text = string.Create(CultureInfo.InvariantCulture,
            $"{all.Count} things: {all.Sum(asset => asset.MemoryUsage) / Megabyte:0.0} MB   game: {GC.GetTotalMemory(false) / Megabyte:0} MB   process: {Environment.WorkingSet / Megabyte:0} MB");
        listText.Text = string.Join('\n', all.Take(Lines).Select(asset => string.Create(CultureInfo.InvariantCulture, $"{asset.MemoryUsage / Kilobyte:0} kB   {asset.Name}")));
        CallAfter(SecondsBetween, Refresh);
    }
}
