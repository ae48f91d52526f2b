namespace Knockabout.Engine.Ui;

/// <summary>Where a part of a template stands on each kind of screen.</summary>
public sealed record ChildLayout(string Child, List<TypeAndLocalPosition> Positions);
