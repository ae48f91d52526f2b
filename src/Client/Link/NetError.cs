using Knockabout.Protocol.Wire;

namespace Knockabout.Client.Link;

/// <summary>A socket error on its way to the main thread.</summary>
public sealed record NetError(SocketError ErrorType, string ErrorMessage)
{
    public string ErrorLog() => $"Network connection error! Type is {ErrorType}, message is {ErrorMessage}";
}
