namespace Knockabout.Client.Screens;

/// <summary>In which list a player is shown; the first four are the lobby's <see cref="SocialType"/>.</summary>
enum PeopleList { Follows, Fans, Recent, Blocked, Applications, Nearby }
