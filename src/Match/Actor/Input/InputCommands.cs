using Knockabout.Data.Tables;
using Knockabout.Engine.Multiplayer;

namespace Knockabout.Match.Actor;

/// <summary>What a player does reaches their puppet where the match is played.</summary>
public static class InputCommands
{
    internal const uint InputMove = 0x105ed607, InputAction = 0x5edd62ec, ChangeDirection = 0xaedd53fb,
        ChangePropThrownDistance = 0x8e1da3a4, CastSkill = 0xeb8f519e, CastSmallSkill = 0x2a3c525d;

    /// <summary>Whoever has a line to the host passes them on.</summary>
    internal static Action<uint, Action<NetworkWriter>>? Given;

    public static void CmdServerInputMove(byte index) => Send(InputMove, with =>
    {
        with.WritePacked(index);
        with.WritePacked(0); // a frame's number, which nobody asks for
    });

    public static void CmdServerInputAction(FightButton button, ButtonEvent what) => Send(InputAction, with =>
    {
        with.WritePacked((uint)button);
        with.WritePacked((uint)what);
    });

    public static void CmdServerChangeDirection(byte index) => Send(ChangeDirection, with => with.WritePacked(index));

    public static void CmdServerChangePropThrownDistance(float rate) => Send(ChangePropThrownDistance, with => with.Write(rate));

    static void Send(uint command, Action<NetworkWriter> write) => Given?.Invoke(command, write);
}
