using AssetFiles = Knockabout.Engine.Assets.Assets;

namespace Knockabout.Engine.Drawing;

/// <summary>Shows a prop or another made thing where its object stands.</summary>
public sealed class ToyView : Visual
{
    /// <summary>Such as props/bomb.</summary>
    public string toy = "";

    /// <summary>How far lids are open, 0 to 1; wheels go on turning beyond that.</summary>
    public float open;

    /// <summary>A launcher shows its next shot.</summary>
    public bool loaded;

    /// <summary>Fuses, nozzles and open chests give off their sparks.</summary>
    public bool burning;

    /// <summary>Covers its own colours.</summary>
    public Tint Tint { get; set; }

    Toy? found, seen;

    public Toy? Toy { get => found ??= AssetFiles.Load<Toy>(toy); set => found = value; }

    /// <summary>Shows another toy as soon as it is made: nothing would stand there until then.</summary>
    public void Become(string other) => (toy, found) = (other, null);

    protected internal override void AddTo(DrawList list, float blend)
    {
        if (Toy is { } now && list.Take(now.Body) is not null) seen = now;
        if ((seen ?? Toy) is not { } shown || Tint.Clearness == 1) return;
        var place = Owner.DrawnMatrix(blend);
        list.Tint = Tint;
        shown.AddTo(list, place, open, loaded);
        list.Tint = default;
        if (burning && shown.Fire is { } fire)
            list.Add(fire, System.Numerics.Matrix4x4.CreateTranslation(shown.GunPoint) * place, Scenes.Clock.Beat, Owner.Id % 97);
    }
}
