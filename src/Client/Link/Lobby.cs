using Google.Protobuf;

namespace Knockabout.Client.Link;

/// <summary>The short way to talk to the lobby: messages go by their type, answers come back typed.</summary>
public static partial class Lobby
{
    static NetworkManager Link => NetworkManager.Instance;

    /// <returns>Whether there is a connection; without one nothing leaves, and the player should hear of it.</returns>
    public static bool Send(IMessage message)
    {
        if (!Link.IsConnected) return false;
        Link.SendMessage(message.Descriptor.Name, message);
        return true;
    }

    /// <summary>Sends and calls back once, with the next answer of that kind.</summary>
    public static bool Request<TAnswer>(IMessage request, Action<TAnswer> onAnswer) where TAnswer : IMessage
    {
        if (!Link.IsConnected) return false;
        Listen<TAnswer>(Once);
        return Send(request);

        void Once(TAnswer answer)
        {
            Ignore<TAnswer>(Once);
            onAnswer(answer);
        }
    }

    public static void Listen<T>(Action<T> listener) where T : IMessage => Link.AddProtoListener(listener);

    public static void Ignore<T>(Action<T> listener) where T : IMessage => Link.RemoveProtoListener(listener);

    /// <summary>For screens, which listen only while they are shown.</summary>
    public static void Hook<T>(Action<T> listener, bool isOn) where T : IMessage
    {
        if (isOn) Listen(listener);
        else Ignore(listener);
    }

    /// <summary>Listens from now on, and once only, however often the player logs in.</summary>
    public static void Keep<T>(Action<T> listener) where T : IMessage
    {
        Ignore(listener);
        Listen(listener);
    }
}
