namespace Knockabout.Engine.Input;

/// <summary>Buttons of a gamepad by their place: South is A or the cross.</summary>
public enum PadButton
{
    South, East, West, North, LeftShoulder, RightShoulder, LeftTrigger, RightTrigger,
    Up, Down, Left, Right, LeftStick, RightStick, Start, Select,
}

public enum PadAxis
{
    LeftX, LeftY, RightX, RightY,
}
