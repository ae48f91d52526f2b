using System.Numerics;
using Knockabout.Engine.Scenes;
using AssetFiles = Knockabout.Engine.Assets.Assets;

namespace Knockabout.Engine.Drawing;

/// <summary>Shows a prop where the puppet that it belongs to wears such things: on head, back, hand or foot.</summary>
public sealed class WornView : Visual
{
    /// <summary>Such as props/jet-pack.</summary>
    public string toy = "";

    /// <summary>Only nozzles and fuses, without the toy itself.</summary>
    public bool onlyFire;

    public bool isLeft;

    Toy? found;
    PuppetView? wearer;

    protected internal override void AddTo(DrawList list, float blend)
    {
        found ??= AssetFiles.Load<Toy>(toy);
        if (!wearer.Exists()) wearer = FindWearer();
        if (found is null || wearer is null || wearer.Tint.Clearness == 1) return; // no crown in the air betrays its wearer, nor a flame

        var place = wearer.PlaceOf(toy, isLeft, blend);
        list.Tint = new(default, 0, Clearness: wearer.Tint.Clearness);
        if (!onlyFire) found.AddTo(list, place);
        else if (found.Fire is { } fire) list.Add(fire, Matrix4x4.CreateTranslation(found.GunPoint) * place, Clock.Beat, Owner.Id % 97);
        list.Tint = default;
    }

    /// <summary>The nearest relative: a match hangs it on a part of the body, beside which the look lives.</summary>
    PuppetView? FindWearer()
    {
        for (var place = Owner; place is not null; place = place.Parent)
            if (place.GetInChildren<PuppetView>() is { } view) return view;
        return null;
    }
}
