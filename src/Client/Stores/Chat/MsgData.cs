using System.Text.Json.Serialization;
using Knockabout.Data.Texts;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Stores;

/// <summary>Something that was said. In this form, as JSON, it travels and is kept.</summary>
public sealed class MsgData
{
    /// <summary>Not read yet.</summary>
    public bool isNew { get; set; }

    public string? msgID { get; set; }
    public string senderID { get; set; } = "";

    /// <summary>The friend who is meant; empty for what everybody hears.</summary>
    public string receverID { get; set; } = "";

    public string content { get; set; } = "";
    public string? sendTime { get; set; }
    public int senderSex { get; set; }
    public string senderName { get; set; } = "";
    public string senderIcon { get; set; } = "";
    public string senderIconFrame { get; set; } = "";
    public int level { get; set; }
    public int rankLevel { get; set; }
    public ChatChannel chatChannel { get; set; }

    /// <summary>What the lobby itself says comes as a key, as it doesn't know the reader's language. A newer lobby has keys that this game lacks.</summary>
    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingNull)]
    public string? textKey { get; set; }

    [JsonIgnore]
    public string Words => textKey?.Split('|') is [var key, .. var names] && UITexts.Has(key) ? UITexts.Say(string.Join('|', [key, .. names.Select(CompanyNames.Read)])) : content;

    /// <summary>The sender, as the reader calls them.</summary>
    [JsonIgnore]
    public string Speaker => UIPlayerData.FriendData.NameOf(senderID, senderName);

    /// <summary>Whether it belongs to the talk between the player and a friend.</summary>
    public bool IsBetween(string player, string friend) => senderID == friend && receverID == player || senderID == player && receverID == friend;
}
