namespace Knockabout.Match.Actor;

/// <summary>
/// Says again now and then where a held stick points. A host that hears nothing for a moment stops the runner, and without
/// this nobody would tell it to go on.
/// </summary>
/// <param name="movementInputBufferSize">Ticks from one time to the next.</param>
public sealed class NetworkInputBuffer(int movementInputBufferSize, Action<byte> onMovementInput)
{
    int ticks;

    public void PushMovementInputSnapShot(byte inputMovement)
    {
        if (++ticks < movementInputBufferSize) return;
        ticks = 0;
        onMovementInput(inputMovement);
    }
}
