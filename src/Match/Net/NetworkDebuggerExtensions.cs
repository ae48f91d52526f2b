/*
 * Puts a line on the debugging overlay for a command, a remote call or a received message; the
 * three public methods differ in text, colour and group and leave the rest to Show.
 */
using System.Globalization;
using Knockabout.Engine.Drawing;
using Knockabout.Engine.Tools;

namespace Knockabout.Match.Net;

/// <summary>What comes over the line, for developers who have the overlay open.</summary>
static class NetworkDebuggerExtensions
{
    const float SecondsToRead = 3;

    static readonly Colour yellow = Colour.Rgb(0xFFFF00);

    /// <summary>
    /// X8 pads to eight hex digits, so call 1 reads "Command 00000001".
    /// </summary>
    public static void Command(uint call) => Show("Command {0:X8}", call, yellow, QGGUI.Group.ClientRpc_And_Command);

    public static void ClientRpc(uint call) => Show("Call {0:X8}", call, yellow, QGGUI.Group.ClientRpc_And_Command);

    public static void OnRecieveMessage(short type) => Show("Receiving message {0}", (uint)type, Colour.White, QGGUI.Group.Message);

    static void Show(string text, uint number, Colour colour, QGGUI.Group group)
    {
        // The group is asked for first, so no text is formatted when nobody wants it.
        if (QGGUI.Wants(group)) QGGUI.Instance.AddTextE(string.Format(CultureInfo.InvariantCulture, text, number), colour, SecondsToRead, group);
    }
}
