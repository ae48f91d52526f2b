using System.Numerics;

namespace Knockabout.Engine.Ui;

/// <summary>Where something stands on screens of one shape, seen from what it belongs to.</summary>
public sealed record TypeAndLocalPosition(Devicetype _type, Vector3 _localPosition);
