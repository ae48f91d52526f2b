namespace Knockabout.Client.Screens;

/// <summary>Tells in a team's or room's chat who has come and gone, also while its members were in a match.</summary>
static class Arrivals
{
    static string place = "";
    static HashSet<(string Account, string Name)> known = [];

    public static void Note(string where, IEnumerable<(string Account, string Name)> members)
    {
        HashSet<(string Account, string Name)> now = [.. members];
        if (where == place) UIChatOutsideView.PushChanges(known, now);
        (place, known) = (where, now);
        AskedFriend.Settle(now.Select(member => member.Account));
    }
}
