using System.Reflection;
using Knockabout.Engine;
using Knockabout.Engine.Multiplayer;

namespace Knockabout.Match.Net;

/// <summary>
/// Marks the method that gets the messages of a number. It takes the message, and before that the connection if it wants
/// to know from whom it came.
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class NetworkMessageHandlerAttribute(short messageType) : Attribute
{
    public short messageType { get; } = messageType;
}

/// <summary>Who gets which message. What can't be read is dropped, with one line in the log for its kind; the others after it arrive all the same.</summary>
sealed class MessageHandlers
{
    readonly Dictionary<short, Action<NetworkConnection, NetworkReader>> handlers = [];

    /// <summary>Kinds that couldn't be read once.</summary>
    readonly HashSet<short> failed = [];

    /// <summary>Takes the marked methods of a class.</summary>
    public MessageHandlers(object receiver)
    {
        foreach (var method in receiver.GetType().GetMethods(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic))
        {
            if (method.GetCustomAttribute<NetworkMessageHandlerAttribute>() is not { } mark) continue;
            var kind = method.GetParameters()[^1].ParameterType;
            handlers[mark.messageType] = (Action<NetworkConnection, NetworkReader>)typeof(MessageHandlers)
                .GetMethod(nameof(Bind), BindingFlags.Static | BindingFlags.NonPublic)!.MakeGenericMethod(kind).Invoke(null, [receiver, method])!;
        }
    }

    public void Receive(NetworkConnection from, short type, NetworkReader reader)
    {
        NetworkDebuggerExtensions.OnRecieveMessage(type);
        if (!handlers.TryGetValue(type, out var handle))
        {
            from.NoteNonsense();
            Log.ErrorOnce("A message came that nobody here takes");
            return;
        }
        try
        {
            handle(from, reader);
        }
        catch (Exception e)
        {
            from.NoteNonsense();
            if (failed.Add(type)) Log.Failure($"Message {type}", e);
        }
    }

    static Action<NetworkConnection, NetworkReader> Bind<T>(object receiver, MethodInfo method) where T : MessageBase, new()
    {
        if (method.GetParameters().Length == 1)
        {
            var takesMessage = method.CreateDelegate<Action<T>>(receiver);
            return (_, reader) => takesMessage(Read<T>(reader));
        }
        var takesBoth = method.CreateDelegate<Action<NetworkConnection, T>>(receiver);
        return (from, reader) => takesBoth(from, Read<T>(reader));
    }

    static T Read<T>(NetworkReader reader) where T : MessageBase, new()
    {
        var message = new T();
        message.Deserialize(reader);
        return message;
    }
}
