using System.Numerics;
using Knockabout.Engine.Drawing;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Presentation;
using Knockabout.Match.Puppet;
using AssetFiles = Knockabout.Engine.Assets.Assets;

namespace Knockabout.Match.Actor;

/// <summary>What ice and stone do around a character: frost in the air, a block to stand in, a foot to stand on, and splinters and sounds when they come and go.</summary>
public sealed class CoatParticles : Visual
{
    const float HipsHeight = 0.57f, SeenFrom = 0.05f;

    HumanFxController looks = null!;
    PuppetRig body = null!;
    Effect? chill, block, slab;
    bool wasOfIce, wasOfStone;

    public void Follow(HumanFxController effects, PuppetRig puppet) => (looks, body) = (effects, puppet);

    protected override void OnUpdate()
    {
        Change(ref wasOfIce, looks.IsOfIce, "IceComes", "IceBreaks");
        Change(ref wasOfStone, looks.IsOfStone, "StoneComes", "StoneBreaks");
    }

    protected override void AddTo(DrawList list, float blend)
    {
        var coat = looks.Coat;
        if (coat.Opacity < 1 || coat is { Ice: < SeenFrom, Stone: < SeenFrom }) return;
        var hips = body[DetailGroup.Hips].Owner.DrawnMatrix(blend).Translation;
        float size = body[DetailGroup.Hips].Owner.Scale.X;
        var foot = body.Foot?.DrawnMatrix(blend) ?? Matrix4x4.CreateTranslation(FootBelow(hips, HipsHeight * size));
        if (coat.Ice >= SeenFrom) Show(list, chill ??= Find("Chill"), Matrix4x4.CreateScale(0.5f + coat.Ice / 2) * Matrix4x4.CreateTranslation(hips));
        if (looks.IsOfIce) Show(list, block ??= Find("Ice"), Matrix4x4.CreateScale(coat.Ice * size) * foot);
        if (looks.IsOfStone) Show(list, slab ??= Find("StoneSlab"), Matrix4x4.CreateScale(size) * foot);
    }

    /// <summary>Of a statue that is simulated elsewhere. One that lies has its hips nearer to the ground.</summary>
    static Vector3 FootBelow(Vector3 hips, float height) =>
        hips with { Y = MathF.Max(hips.Y - height, GroundShape.GroundBelow(hips)?.Y ?? float.MinValue) };

    static Effect? Find(string name) => AssetFiles.Load<Effect>("Effects/" + name);

    void Show(DrawList list, Effect? effect, Matrix4x4 place)
    {
        if (effect is not null) list.Add(effect, place, Clock.Beat, Owner.Id % 97);
    }

    void Change(ref bool before, bool now, string begin, string end)
    {
        if (before == now) return;
        before = now;
        EffectManager.PlayAt(now ? begin : end, body[DetailGroup.Hips].Position - Vector3.UnitY * HipsHeight);
    }
}
