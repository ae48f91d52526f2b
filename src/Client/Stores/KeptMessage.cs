using Google.Protobuf;
using Knockabout.Engine;

namespace Knockabout.Client.Stores;

/// <summary>Messages that stay on this machine until the next visit, as text.</summary>
public static class KeptMessage
{
    public static string Write(IMessage? message) => message is null ? "" : JsonFormatter.Default.Format(message);

    /// <returns>Null where nothing was kept, or nothing that can be read.</returns>
    public static T? Read<T>(string kept) where T : class, IMessage, new()
    {
        try
        {
            return kept == "" ? null : JsonParser.Default.Parse<T>(kept);
        }
        catch (IOException e)
        {
            Log.ErrorOnce($"What was kept of the last match can't be read: {e.Message}");
            return null;
        }
    }
}
