using Google.Protobuf;

namespace Knockabout.DevLobby.Link;

/// <summary>Everybody who comes from one address. They share its turns: many lines are heard no sooner than one.</summary>
sealed class Crowd
{
    int turn;

    public List<Session> Members { get; } = [];

    /// <summary>One message, of each in turn.</summary>
    public bool TryTake(out Session speaker, out (string Name, IMessage Message) next)
    {
        (speaker, next) = (Members[0], default);
        for (int silent = 0; silent < Members.Count; silent++)
        {
            turn = (turn + 1) % Members.Count;
            speaker = Members[turn];
            if (speaker.TryTake(out next)) return true;
        }
        return false;
    }
}
