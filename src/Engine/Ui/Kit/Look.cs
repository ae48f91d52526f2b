namespace Knockabout.Engine.Ui;

/// <summary>How something that can be pressed looks right now. Focused is for gamepad and keyboard.</summary>
enum Look { Normal, Hover, Pressed, Disabled, Focused }
