using Knockabout.Data.Texts;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;
using Knockabout.Match.Net;
using Knockabout.Match.Rules;
using Knockabout.Match.Setup;

namespace Knockabout.Match.Lessons;

/// <summary>Puts a puppet into a scene without any session: where this object stands, and for as long as it is there.</summary>
public sealed class NetworkOfflinePlayer : Component
{
    public int characterID;
    public uint teamID;

    /// <summary>The code of a text.</summary>
    public string userName = "";

    /// <summary>Whoever sits in front of this machine plays it.</summary>
    public bool enableInput = true;

    protected override void OnStart()
    {
        string uid = Get<TutorialPlayer>()?.actorUID ?? $"{TestingParams.Offline_Character_Count++}";
        var actor = new HumanActor(UISinglePlayerData.Group, uid, LanguageStaticData.GetInformationByCode(userName), characterID, teamID, (int)UIFightData.RecentGameType);
        HumanData.AddPlayerData(actor, UISinglePlayerData.Group);
        if (enableInput)
        {
            HumanData.SetCurrentPlayerGroupIDAndUID(UISinglePlayerData.Group, uid, teamID);
            HumanData.currentCharactorID = characterID;
        }
        var puppet = NetworkEntityManager.CreateCharacter(actor, Position);
        puppet.Owner.Parent!.SetParent(Owner);
        puppet.AllowInput = true;
        if (!enableInput) return;
        GameNetworkManager.TakeControl(puppet);
        TutorialEvents.OnCharacterInitialized?.Invoke(uid);
    }
}
