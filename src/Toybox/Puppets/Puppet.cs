using System.Numerics;
using static Knockabout.Engine.Scenes.Place;

namespace Knockabout.Toybox.Puppets;

/// <summary>A dressed puppet: its parts may come from different species.</summary>
sealed class Puppet : IPuppet
{
    readonly record struct Hung(Model Body, Bone Bone, Matrix4x4 Place);

    readonly Species head, upper;
    readonly Parts fine, coarse;
    readonly Hung[] things;

    /// <summary>As it was drawn last; at first whichever is there sooner.</summary>
    Parts? shown;

    public Puppet(PuppetLook look)
    {
        var fur = Fur.Find(NameOf(look.Fur));
        head = look.Head == "" ? fur.Head : Cast.Find(NameOf(look.Head));
        upper = fur.Upper;
        var worn = look.Things.Select(thing => (thing, Body: Things.Find(thing.Path))).ToArray();
        bool hasHat = worn.Any(w => w.thing.PressesDown ?? w.Body.Slot == Slot.Hat);
        fine = new Parts(look, fur, head, hasHat, isCoarse: false);
        coarse = new Parts(look, fur, head, hasHat, isCoarse: true);
        things = [.. worn.Select(w => Hang(w.thing, w.Body, w.Body.Slot == Slot.Back ? upper : head))];
    }

    public void AddTo(DrawList list, Pose pose, Mood mood)
    {
        var (wanted, shades) = (list.HasCoarsePuppets ? coarse : fine, list.HasCoarseShades ? coarse : null);
        if (wanted.AddTo(list, pose, mood, shades)) shown = wanted;
        else if (!(shown ?? (wanted == fine ? coarse : fine)).AddTo(list, pose, mood, shades)) return; // on a busy machine the other fineness takes a while
        foreach (var thing in things) list.Add(thing.Body, Carry(thing, pose));
    }

    public Matrix4x4 PlaceOf(string prop, Pose pose, bool isLeft)
    {
        var thing = Things.Find(prop);
        var hung = Hang(new WornThing(prop) { IsLeft = isLeft }, thing, thing.Slot == Slot.Back ? upper : head);
        return Matrix4x4.CreateTranslation(AcrossX(-Things.GripOf(prop))) * hung.Place * pose.FromRest(hung.Bone);
    }

    /// <summary>What is held stays upright however the arm swings, or an umbrella would hide its owner.</summary>
    static Matrix4x4 Carry(Hung thing, Pose pose)
    {
        var place = thing.Place * pose.FromRest(thing.Bone);
        if (thing.Bone is not (Bone.HandLeft or Bone.HandRight)) return place;
        return (thing.Place * pose.FromRest(Bone.UpperTrunk)) with { Translation = place.Translation };
    }

    internal static string NameOf(string path) => path[(path.LastIndexOf('/') + 1)..];

    static Hung Hang(WornThing worn, Thing thing, Species wearer)
    {
        if (worn.Place is { } place) return new(thing.Body, worn.Bone, place * Matrix4x4.CreateTranslation(Rig.Of(worn.Bone).Centre));
        var fit = Fitting.Of(thing, wearer).Matrix;
        bool isOnTheRight = thing.Slot is Slot.Hand or Slot.Foot && !worn.IsLeft;
        return new(Fitting.BodyOf(thing, wearer), Fitting.BoneOf(thing.Slot, worn.IsLeft), isOnTheRight ? fit : AcrossX(fit));
    }

    /// <summary>The skinned meshes at one fineness.</summary>
    sealed class Parts
    {
        readonly Model lower, upper, head;
        readonly Model[] faces;

        public Parts(PuppetLook look, Fur fur, Species face, bool hasHat, bool isCoarse)
        {
            bool isHeadDyed = fur.IsDyed && face == fur.Head;
            lower = Wardrobe.Bottom(fur.Lower, look.Bottom == "" ? fur.Lower.Name : NameOf(look.Bottom), fur.IsDyed, isCoarse);
            upper = Wardrobe.Top(fur.Upper, look.Top == "" ? fur.Upper.Name : NameOf(look.Top), fur.IsDyed, isCoarse);
            head = Wardrobe.Head(face, hasHat, isHeadDyed, isCoarse);
            faces = [.. Enum.GetValues<Mood>().Select(mood => Wardrobe.Face(face, mood, isHeadDyed, isCoarse))];
        }

        /// <summary>Appears whole or, while something is still being made, not at all. A face that isn't there yet leaves the usual one on.</summary>
        /// <param name="shades">These throw the shadow, and no face does; else all do.</param>
        public bool AddTo(DrawList list, Pose pose, Mood mood, Parts? shades)
        {
            var face = list.Take(faces[(int)mood]) ?? list.Take(faces[0]);
            if (list.Take(lower) is not { } below || list.Take(upper) is not { } above || list.Take(head) is not { } top || face is null) return false;
            Span<Matrix4x4> bones = stackalloc Matrix4x4[Rig.Count];
            pose.FillSkinBones(bones);
            if (shades is null) list.Add(Standing.Moving, bones, below, above, top, face);
            else list.Add(bones, (below, list.Take(shades.lower) ?? below), (above, list.Take(shades.upper) ?? above), (top, list.Take(shades.head) ?? top), (face, null));
            return true;
        }
    }
}
