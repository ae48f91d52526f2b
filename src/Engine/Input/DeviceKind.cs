/*
 * Tells which device was pressed last; Devices counts the mouse as Keys.
 */
namespace Knockabout.Engine.Input;

public enum DeviceKind { Keys, Pad, Touch }
