namespace Knockabout.Engine.Ui;

/// <summary>Screens by their shape.</summary>
public enum Devicetype { SixteenInNine, SixteenInTen, FourInThree, NotchedPhone }
