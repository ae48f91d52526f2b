/*
 * Tests how AssetsCacheManager orders, keeps and releases things, with strings as things and a
 * list that notes each release. Find answers null and places an order until Deliver has brought
 * the thing, and TryTakeOrder hands the orders out. Pass ticks the loop and tidies the cache, so
 * long stays are tested in game time without waiting.
 */
using Knockabout.Engine.Assets;
using Knockabout.Engine.Scenes;

namespace Knockabout.Engine.Tests;

public class AssetsCacheTests : FreshGame
{
    readonly List<string> released = [];
    readonly AssetsCacheManager<string> cache;

    public AssetsCacheTests() => cache = new(released.Add);

    [Fact]
    public void A_thing_comes_frames_after_it_was_asked_for_and_is_made_once()
    {
        Assert.Null(cache.Find("a"));
        Assert.Null(cache.Find("a"));
        Assert.Equal(["a"], TakeOrders());
        // The order is taken but not yet fulfilled: half a minute of tidying must neither lose it
        // nor place it again.
        Pass(30);
        cache.Deliver("a", "A");
        Assert.Equal("A", cache.Find("a"));
        Assert.Empty(TakeOrders());
    }

    [Fact]
    public void A_thing_stays_until_it_was_given_back_as_often_as_it_was_held()
    {
        Make("a");
        cache.Hold("a");
        cache.Hold("a");
        cache.GiveBack("a");
        Pass(120);
        Assert.Empty(released);
        cache.GiveBack("a");
        cache.GiveBack("a"); // once too often: must not eat what somebody holds later
        // A thing that nobody holds any more stays for a while, so the next Hold still finds it.
        Pass(5);
        Assert.Empty(released);
        cache.Hold("a");
        Pass(120);
        Assert.Equal("A", cache.Find("a"));
        cache.GiveBack("a");
        Pass(120);
        Assert.Equal(["A"], released);
        Assert.Null(cache.Find("a"));
        // The Find that has just answered null placed this order.
        Assert.Equal(["a"], TakeOrders());
    }

    [Fact]
    public void Each_use_adds_to_the_time_that_a_thing_stays_but_not_without_end()
    {
        Make("once");
        Make("often");
        for (int i = 0; i < 1000; i++) cache.Find("often");
        // One use is over within 25 seconds; a thousand more must not keep a thing beyond 65.
        Pass(25);
        Assert.Equal(["ONCE"], released);
        Pass(40);
        Assert.Equal(["ONCE", "OFTEN"], released);
    }

    [Fact]
    public void Things_go_one_at_a_time()
    {
        for (int i = 0; i < 20; i++) Make($"{i}");
        int most = 0;
        // Goes tick by tick, to see how many are released in each: all 20 are due at about the
        // same time, yet no tick may take two.
        for (double left = 40; left > 0; left -= Clock.Step)
        {
            int before = released.Count;
            Pass(Clock.Step);
            most = Math.Max(most, released.Count - before);
        }
        Assert.Equal((20, 1), (released.Count, most));
    }

    [Fact]
    public void What_is_made_ahead_lets_others_pass_and_comes_a_few_at_a_time()
    {
        string[] soon = [.. Enumerable.Range(0, 15).Select(i => $"soon {i}")];
        cache.Preload([.. soon, .. soon]);
        cache.Find("now");
        cache.Find("soon 14");
        var first = TakeOrders();
        // What Find asked for comes first, even "soon 14", which was also to be made ahead. Then
        // come eight of the others, and no path comes twice although each was given twice.
        Assert.Equal(["now", "soon 14", .. soon[..8]], first);
        // A delivery of null counts too, and makes room for the remaining six, 8 to 13.
        foreach (var path in first) cache.Deliver(path, null);
        Assert.Equal(soon[8..14], TakeOrders());
    }

    void Make(string path)
    {
        cache.Find(path);
        Assert.Equal([path], TakeOrders());
        cache.Deliver(path, path.ToUpperInvariant());
    }

    List<string> TakeOrders()
    {
        var orders = new List<string>();
        while (cache.TryTakeOrder(out var path)) orders.Add(path);
        return orders;
    }

    void Pass(double seconds)
    {
        for (int left = (int)Math.Round(seconds / Clock.Step); left > 0; left--)
        {
            Loop.Tick();
            cache.Tidy();
        }
    }
}
