using System.Text.Json;
using Google.Protobuf;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Net;
using Knockabout.Match.Rules;
using Knockabout.Match.Setup;

namespace Knockabout.Match.Tools;

/// <summary>What a match begins with: its place, its kind, its people, and the seed of its luck.</summary>
sealed record TapeHead(int Seed, string Map, int Kind, bool IsPractice, bool IsForBeginner, string Me, uint MyTeam, int MyPuppet,
    double Time, double RealTime, long Frame, GameMultiSesssionModel.VerifyPlayer[] Players, string[] Looks)
{
    public static TapeHead OfThisMatch() => new(Random.Shared.Next(), UISinglePlayerData.mapID, UISinglePlayerData.gameType, UIFightData.Kind == MatchKind.Practice,
        UISinglePlayerData.IsForBeginner, HumanData.currentPlayerUID, HumanData.currentPlayerTeamID, HumanData.currentCharactorID,
        Clock.Time, Clock.RealTime, Clock.Frame, [.. UISinglePlayerData.verifyPlayers], [.. UIFightData.Players.Select(player => player.ToByteString().ToBase64())]);

    public static TapeHead Read(string line) => JsonSerializer.Deserialize<TapeHead>(line) ?? throw new FormatException("says nothing of the match");

    public string Write() => JsonSerializer.Serialize(this);

    /// <summary>Makes the match that is about to start this one.</summary>
    public void Apply()
    {
        (UISinglePlayerData.mapID, UISinglePlayerData.gameType, UISinglePlayerData.IsForBeginner) = (Map, Kind, IsForBeginner);
        UIFightData.GameType = IsPractice ? EGameType.LocalPractice : EGameType.LocalGame;
        UISinglePlayerData.verifyPlayers.Clear();
        UISinglePlayerData.verifyPlayers.AddRange(Players);
        UIFightData.Players = [.. Looks.Select(look => RoleBattleInitView.Parser.ParseFrom(ByteString.FromBase64(look)))];
        HumanData.SetCurrentPlayerGroupIDAndUID(UISinglePlayerData.Group, Me, MyTeam);
        HumanData.currentCharactorID = MyPuppet;
        Clock.Set(Time, RealTime, Frame);
    }
}
