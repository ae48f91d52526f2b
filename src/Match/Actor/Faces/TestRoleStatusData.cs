using System.Text.Json;
using System.Text.Json.Serialization;
using Knockabout.Data.Helpers;
using Knockabout.Engine.Scenes;

namespace Knockabout.Match.Actor;

/// <summary>Which face, and in the lobby which animation, goes with what a puppet does. Written in the lists below Expressions/.</summary>
public sealed class TestRoleStatusData : Singleton<TestRoleStatusData>
{
    static readonly JsonSerializerOptions names = new() { Converters = { new JsonStringEnumConverter() } };

    readonly Dictionary<string, RoleStatus> gameStatuses = Read<RoleStatus>("RoleGameStatusList").ToDictionary(s => s.statusID);
    readonly Dictionary<int, RoleExpression> gameExpressions = Read<RoleExpression>("RoleGameExpressionList").ToDictionary(e => e.expressionID);
    readonly List<RoleStatus> lobbyStatuses = Read<RoleStatus>("RoleLobbyStatusList");
    readonly List<RoleExpression> lobbyExpressions = Read<RoleExpression>("RoleLobbyExpressionList");
    readonly List<RoleAnimation> animations = Read<RoleAnimation>("RoleAnimationList");

    /// <param name="statusID">A status by its name, or a moment such as "getThump".</param>
    public RoleStatus? GetGameRoleStatus(string statusID) => gameStatuses.GetValueOrDefault(statusID);

    public RoleExpression? GetGameExpressionStatus(int expressionID) => gameExpressions.GetValueOrDefault(expressionID);

    public RoleStatus? GetLobbyRoleStatus(string statusID) => lobbyStatuses.Find(s => s.statusID == statusID);

    public RoleExpression? GetLobbyExpressionStatus(int expressionID) => lobbyExpressions.Find(e => e.expressionID == expressionID);

    public RoleAnimation? GetAnimationStatus(int animationID) => animations.Find(a => a.animID == animationID);

    static List<T> Read<T>(string list) => Util.ReadContent<List<T>>("Expressions/" + list, names);

    public sealed record RoleStatus(string statusID, int expressionID, int animID = 0);

    /// <param name="weight">Of several things that go on, the heaviest shows.</param>
    /// <param name="fadeTime">Seconds from the face before to this one.</param>
    public sealed record RoleExpression(int expressionID, string expression, WrapMode expressionMode, int weight, float fadeTime);

    /// <param name="animName">Empty for any of the idle ones.</param>
    /// <param name="otherLoadGameID">A skin that the puppet puts on for it.</param>
    public sealed record RoleAnimation(int animID, string animName, int otherLoadGameID = 0);
}
