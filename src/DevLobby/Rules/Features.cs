/*
 * Builds the features on one lobby and passes the helpers that several of them share; a feature
 * such as Friends hooks its handlers into the lobby in its constructor, so the new object itself
 * can be discarded.
 */
namespace Knockabout.DevLobby.Rules;

/// <summary>Everything that the lobby can do. Each feature registers its own rules.</summary>
static class Features
{
    public static void Open(LobbyRules lobby)
    {
        var cards = new Cards(lobby);
        var parcels = new Parcels(lobby);
        var chests = new Chests(lobby, parcels);
        var invitations = new OpenInvitations(lobby);
        // Arguments are built from left to right: Teams, Rooms, Parties, Results, and Matches
        // last.
        _ = new Matches(lobby, invitations, new Teams(lobby, invitations), new Rooms(lobby, invitations), new Results(lobby, chests, new Parties(lobby)));
        _ = new Seasons(lobby, new Tasks(lobby));
        _ = new Checkins(lobby);
        _ = new Mails(lobby);
        _ = new Loans(lobby);
        _ = new Badges(lobby);
        _ = new Bag(lobby, parcels);
        _ = new Store(lobby);
        _ = new Wardrobe(lobby);
        _ = new Props(lobby);
        _ = new Records(lobby);
        _ = new Rankings(lobby);
        _ = new Friends(lobby, cards);
        _ = new Likes(lobby, cards);
        _ = new Search(lobby, cards);
        _ = new Profile(lobby);
        _ = new Chat(lobby);
        _ = new Invitations(lobby);
        _ = new Lessons(lobby);
        // Stays below Friends: this constructor already runs FollowBack, which may send an
        // AcceptFollowApplyRequest that Friends answers.
        _ = new Company(lobby, invitations);
        _ = new Voices(lobby);
    }
}
