using Knockabout.Engine.Scenes;

namespace Knockabout.Match.Rules;

public sealed partial class GameMultiSesssionModel
{
    /// <summary>Who may enter a match. The stage says how well a robot plays; people have 0. The item is the prop that somebody brings along.</summary>
    public sealed record VerifyPlayer(string UID, uint teamID, int characterID, string userName, int actionID, int aiStage, int InitItemId = 0);

    /// <summary>A player in a session.</summary>
    public sealed class CurrentPlayer(VerifyPlayer player, byte cid)
    {
        public VerifyPlayer Entry { get; internal set; } = player;
        public string UID => Entry.UID;
        public uint TeamID => Entry.teamID;

        /// <summary>The player's number in messages.</summary>
        public byte CID { get; } = cid;

        /// <summary>Practice changes it between two lives.</summary>
        public int CharacterID { get; set; } = player.characterID;

        /// <summary>A robot plays for somebody who isn't there.</summary>
        public bool IsSteeredByRobot { get; set; } = player.aiStage > 0;

        /// <summary>How well the robot plays that steers them now; 0 for a person.</summary>
        public int AIStage => IsSteeredByRobot ? Math.Max(Entry.aiStage, 1) : 0;

        /// <summary>When their connection ended.</summary>
        public double LastSeen { get; set; }

        /// <summary>None between two lives.</summary>
        public SceneObject? CharacterObject { get; set; }
    }
}
