/*
 * Gives every store test a clean start and the helpers to build and apply lobby messages. The
 * constructor clears listeners, saved preferences and stores and then signs in as a fixed player,
 * and Dispose clears them again, because all of this is static and would reach the next test.
 */
using System.Globalization;
using System.Reflection;
using Knockabout.Client.Stores;
using Knockabout.Data.Tables;
using Knockabout.Engine.Settings;
using Knockabout.Protocol;

namespace Knockabout.Client.Tests.Stores;

/// <summary>Empty stores and nobody who listens.</summary>
public abstract class StoreTest : FreshGame
{
    protected StoreTest()
    {
        SilenceHub(); // screens of other tests have listened
        Preferences.Reload();
        Preferences.DeleteAll();
        UIDataManager.ResetData();
        UIPlayerData.BaseData.UID = "QR1";
    }

    public override void Dispose()
    {
        // Silenced first, so that no listener of this test hears the reset.
        SilenceHub();
        UIDataManager.ResetData();
        Preferences.DeleteAll();
        base.Dispose();
        GC.SuppressFinalize(this);
    }

    static void SilenceHub()
    {
        // Sets each public static field of the hub to null, inherited ones included, so a new
        // event needs no change here. A constant among those fields would make SetValue throw.
        foreach (var hook in typeof(UIEvents).GetFields(BindingFlags.Public | BindingFlags.Static | BindingFlags.FlattenHierarchy)) hook.SetValue(null, null);
    }

    /// <summary>
    /// Negative hours give a time to come. The invariant culture keeps the text the same on any
    /// machine.
    /// </summary>
    protected static string Before(double hours) => Now.AddHours(-hours).ToString("yyyy-MM-dd HH:mm:ss", CultureInfo.InvariantCulture);

    /// <summary>A puppet, a hat, or whatever else fits.</summary>
    protected static T Row<T>(IEnumerable<T> rows, Func<T, bool> fits) where T : IRow => rows.First(fits);

    protected static RoleChangedData Items(params ItemView[] items)
    {
        var change = new RoleChangedData();
        // Keyed by stack, so of two items with one stack number the later wins.
        foreach (var item in items) change.Items[item.Id] = item;
        return change;
    }

    /// <summary>
    /// The stack number names a place in the bag and the id the kind of thing; applying the same
    /// stack again changes its count.
    /// </summary>
    protected static ItemView Item(long stack, int id, int count, string note = "") => new() { Id = stack, TemplateId = id, Count = count, AttachData = note };

    protected static void Apply(RoleChangedData change) => UIPlayerData.ChangePlayerData(change, showReward: true, useEventShowRewards: false, showBattleStar: true);
}
