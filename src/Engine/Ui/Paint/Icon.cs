namespace Knockabout.Engine.Ui;

/// <summary>An icon is a function that lays its pieces on a field of 100 × 100, back to front.</summary>
public delegate void Icon(IconPen pen);
