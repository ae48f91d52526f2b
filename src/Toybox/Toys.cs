using Knockabout.Toybox.Arenas;
using Knockabout.Toybox.Effects;
using Knockabout.Toybox.Icons;
using Knockabout.Toybox.Portraits;
using Knockabout.Toybox.Props;
using Knockabout.Toybox.Puppets;
using Knockabout.Toybox.Sounds;
using AssetFiles = Knockabout.Engine.Assets.Assets;

namespace Knockabout.Toybox;

/// <summary>
/// Every asset path that the toy box answers. Tables and templates name things by them:
/// <list type="bullet">
/// <item><c>Puppets</c>: the maker of puppets. A <see cref="PuppetLook"/> names their parts: <c>Puppets/Heads/</c> and <c>Puppets/Fur/</c>
/// with a puppet's name, <c>Puppets/Tops/</c> and <c>Puppets/Bottoms/</c> with a puppet's or an outfit's, <c>Puppets/Things/</c>.</item>
/// <item><c>props/</c>: props as a <see cref="Toy"/>, such as props/bomb. Puppets wear them by the same path.</item>
/// <item><c>Effects/</c>: particles as an <see cref="Effect"/>, by the names in <see cref="AllEffects"/>.</item>
/// <item><c>Sounds/</c>: what an event's name plays, as a <see cref="Engine.Sound.Cue"/>.</item>
/// <item><c>Arenas</c>: the maker of arenas' looks.</item>
/// <item>Pictures for screens, as a <see cref="Portrait"/>: <c>heads/</c> and <c>bodies/</c> with a puppet's name (also as Rusk-dyed;
/// heads as Rusk-cross, whole ones as Rusk-glad), <c>tops/</c>, <c>bottoms/</c>, <c>outfits/</c>, <c>things/</c> and <c>props/</c>.</item>
/// <item>All other names: drawn icons, such as Coin or emoji/Laugh; they also stand in for pictures that are still being rendered.</item>
/// </list>
/// </summary>
public static class Toys
{
    public static void Register()
    {
        AssetFiles.Register<IPuppetMaker>("Puppets", _ => new PuppetMaker());
        AssetFiles.Register<Toy>("props/", path => AllProps.Find(Last(path)).Finish());
        AssetFiles.Register<Toy>("Puppets/Things/", path => new Toy(Things.Find(path).Body));
        AssetFiles.Register<Effect>("Effects/", path => AllEffects.Find(Last(path)));
        AssetFiles.Register<ISceneryMaker>("Arenas", _ => new SceneryMaker());
        IconBook.Register();
        CueBook.Register();
        RegisterPortraits();
    }

    static void RegisterPortraits()
    {
        AssetFiles.Register<Portrait>("heads/", path => PuppetPortraits.Head(path, Last(path)));
        AssetFiles.Register<Portrait>("bodies/", path => PuppetPortraits.Body(path, Last(path)));
        AssetFiles.Register<Portrait>("moves/", PuppetPortraits.Move);
        AssetFiles.Register<Portrait>("tops/", path => PuppetPortraits.Top(path, Last(path)));
        AssetFiles.Register<Portrait>("bottoms/", path => PuppetPortraits.Bottom(path, Last(path)));
        AssetFiles.Register<Portrait>("outfits/", path => PuppetPortraits.Outfit(path, Last(path)));
        AssetFiles.Register<Portrait>("things/", ThingPortraits.Thing);
        AssetFiles.Register<Portrait>("props/", path => ThingPortraits.Prop(path, Last(path)));
    }

    static string Last(string path) => path[(path.LastIndexOf('/') + 1)..];
}
