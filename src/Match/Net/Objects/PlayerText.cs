/*
 * Packs a player into one line of text for the network and unpacks it; Write and Read must agree
 * on the order of the nine words.
 */
using System.Globalization;
using Knockabout.Engine;
using Knockabout.Match.Rules;

namespace Knockabout.Match.Net;

/// <summary>Whose puppet an object is, as the text that travels with it: "group;x,y,z;UID;team;character;action;robot's stage;name;hit points".</summary>
static class PlayerText
{
    const int Parts = 8;

    /// <summary>
    /// A semicolon in the name becomes a comma, or Read would split the name in two.
    /// </summary>
    public static string Write(uint groupID, GameMultiSesssionModel.CurrentPlayer player, float maxHP) => string.Create(CultureInfo.InvariantCulture,
        $"{groupID};0,0,0;{player.UID};{player.TeamID};{player.CharacterID};{player.Entry.actionID};{player.Entry.aiStage};{player.Entry.userName.Replace(';', ',')};{(int)maxHP}");

    public static GameMultiSesssionModel.VerifyPlayer Read(string text)
    {
        string[] words = text.Split(';');
        // More than 8 means nine words; group, place and hit points aren't read back.
        if (words.Length > Parts && uint.TryParse(words[3], out uint team) && int.TryParse(words[4], out int character) && int.TryParse(words[5], out int action) && int.TryParse(words[6], out int stage))
            return new(words[2], team, character, words[7], action, stage);
        // What can't be parsed still gives a player, with zeros and the UID if there is one.
        Log.Error("InitializePlayer ERROR data = " + text);
        return new(words.ElementAtOrDefault(2) ?? "", 0, 0, "", 0, 0);
    }
}
