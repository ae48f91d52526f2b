/*
 * Gathers the props of the other classes in one array and finds them by name. Find looks through
 * the array first, then through the shots of its props, and throws when neither has the name.
 */
namespace Knockabout.Toybox.Props;

/// <summary>All props, in the order of the toy shop's shelves.</summary>
public static class AllProps
{
    /// <summary>
    /// The eight boxes of Boxes.Power are spread in place, one after another. Of two props with the
    /// same name, Find would return the earlier.
    /// </summary>
    public static readonly Prop[] All =
    [
        Bombs.Bomb, Bombs.StickyBomb, Bombs.ConfusionBomb, Bombs.Cushion, Bombs.BananaPeel, Bombs.BeeHive,
        Guns.FreezeGun, Guns.IceMachine, Guns.GloveGun, Guns.ArcGun, Guns.PlungerLauncher, Guns.SmallLauncher, Guns.BigLauncher, Guns.PlungerRope, Guns.BalloonString, Guns.Lightning,
        Handy.Hammer, Handy.GiantHammer, Handy.Pan, Handy.Shield, Handy.Fish, Handy.Cake, Handy.Toast, Handy.JamToast, Handy.BurntToast, Handy.Duck, Handy.Balloon, Handy.PawBall, Handy.TreasureBall,
        Stunts.Toaster, Stunts.Bedsheet, Wear.StickyHat, Wear.JetPack, Wear.BomberPack, Wear.SpringShoe, Wear.Bike, Wear.AirBag, Wear.GrowBottle, Wear.ShrinkBottle,
        Boxes.Surprise, .. Boxes.Power, Boxes.SmallChest, Boxes.MediumChest, Boxes.SurpriseChest, Boxes.LuckyChest, Boxes.BigChest, Boxes.Welcome
    ];

    /// <summary>Also what the guns shoot.</summary>
    public static Prop Find(string name) =>
        Array.Find(All, prop => prop.Name == name) ?? All.Select(prop => prop.Shot).FirstOrDefault(shot => shot?.Name == name) ?? throw new KeyNotFoundException($"No prop is called {name}.");
}
