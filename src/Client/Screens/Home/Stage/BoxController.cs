using System.Numerics;
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Drawing;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>A chest on the stage: it falls in, rattles until somebody opens its lid, and hops for each gift.</summary>
public sealed class BoxController : Component
{
    public const string Born = "Born", Open = "Open", Jump = "Jump";

    const float OpenSeconds = 0.8f, BornSeconds = 0.4f, JumpSeconds = 0.25f;

    /// <summary>How much larger than in a match it stands here, and the least width: small ones would be lost on the podium.</summary>
    const float Growth = 1.35f, LeastWidth = 0.9f;

    /// <summary>What has no toy of its own shows itself in one of these.</summary>
    const string AnyChest = "props/treasure-chest";

    ToyView view = null!;
    SceneObject rays = null!;
    float size = Growth;
    string playing = "";
    float time;

    public void Load(int chestID)
    {
        var icon = ItemStaticData.GetItem(chestID)?.itemIcon ?? "";
        view.toy = icon.StartsWith("props/", StringComparison.Ordinal) ? icon : AnyChest;
        if (view.Toy is { } toy) size = Math.Max(Growth, LeastWidth / (toy.Bounds.High.X - toy.Bounds.Low.X));
        Owner.LocalScale = new Vector3(size);
    }

    public void PlayAnimation(string stateName)
    {
        (playing, time) = (stateName, 0);
        Owner.LocalAngles = default;
        if (stateName == Open) rays.Active = view.burning = true;
    }

    public bool IsEndOpen() => playing == Open && time >= OpenSeconds;

    /// <summary>The light behind it tells how rare the next gift is. The sparks are golden by nature; a common gift shows none.</summary>
    public void SetParticleColor(int quality)
    {
        var light = Tones.Of(UISpecialIcon.ToneOf(quality)).Light;
        rays.Get<EffectView>()!.Paint(new Vector4(light.Red, light.Green, light.Blue, 255) / 255);
        view.burning = quality > 1;
    }

    public void CloseChestFx() => view.burning = false;

    protected override void OnCreate()
    {
        view = Owner.Add<ToyView>();
        rays = Owner.AddChild("rays");
        rays.LocalPosition = new(0, 0.35f, -0.7f);
        rays.Add<EffectView>(effect => effect.effect = "ChestRays");
        rays.Active = false;
        Owner.Smooth = true;
    }

    protected override void OnUpdate()
    {
        time += Clock.FrameTime;
        switch (playing)
        {
            case Born:
                float fall = Math.Min(1, time / BornSeconds);
                Owner.LocalPosition = new(0, 3 * (1 - fall * fall), 0);
                Squash(fall < 1 ? 0 : 0.12f * MathF.Exp(-6 * (time - BornSeconds)) * MathF.Cos(18 * (time - BornSeconds)));
                Rattle(time - BornSeconds);
                break;
            case Open:
                float part = Math.Min(1, time / OpenSeconds);
                view.open = part * part * (3 - 2 * part);
                Squash(0.08f * MathF.Sin(part * MathF.Tau) * (1 - part));
                break;
            case Jump:
                float hop = Math.Min(1, time / JumpSeconds);
                Owner.LocalPosition = new(0, 0.4f * hop * (1 - hop), 0);
                break;
        }
    }

    /// <summary>What is inside wants out: it shakes, and rests, and shakes.</summary>
    void Rattle(float seconds)
    {
        const float pause = 0.6f, shaken = 0.5f, degrees = 6;
        float part = seconds % (pause + shaken) - pause;
        Owner.LocalAngles = new(0, 0, seconds > 0 && part > 0 ? degrees * MathF.Sin(part / shaken * 3 * MathF.Tau) : 0);
    }

    void Squash(float part) => Owner.LocalScale = new Vector3(1 + part / 2, 1 - part, 1 + part / 2) * size;
}
