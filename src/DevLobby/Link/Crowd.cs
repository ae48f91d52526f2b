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

    /// <summary>When all together have too much waiting, those go who have most of it.</summary>
    public void MakeRoom()
    {
        long surplus = Members.Sum(session => (long)session.Held) - Limits.CrowdsRoom;
        if (surplus <= 0) return;
        foreach (var session in Members.OrderByDescending(session => session.Held).TakeWhile(_ => surplus > 0))
        {
            surplus -= session.Held;
            session.Close();
        }
    }
}
