using System.Numerics;
using Knockabout.Engine.Drawing;
using Knockabout.Engine.Scenes;

namespace Knockabout.Client.Views;

/// <summary>A mark that floats upright over something in the scene, in the colour of friends or rivals.</summary>
public sealed class ThreeDHud : Component
{
    const float Height = 1.5f;

    static readonly Vector3 red = new(1, 0.168f, 0.168f), blue = new(0, 0.9531f, 1);

    public SceneObject? _target;
    public float _scaleRate = 1;

    public void SetMaterial(bool isRed)
    {
        if (Owner.GetInChildren<ToyView>() is { } mark) mark.Tint = new(isRed ? red : blue, 1);
    }

    protected override void OnLateUpdate()
    {
        if (!_target.Exists()) return;
        Owner.SetPlace(_target.Position + Height * Vector3.UnitY, Quaternion.Identity);
        Owner.LocalScale = _target.LocalScale * _scaleRate;
    }
}
