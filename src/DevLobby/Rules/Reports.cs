using Google.Protobuf.Collections;
using Google.Protobuf.Reflection;

namespace Knockabout.DevLobby.Rules;

/// <summary>
/// What a player's own machine may report of a match: no more than anybody manages in one. It may be lying, and others read it in
/// the player's profile.
/// </summary>
static class Reports
{
    const int MostDeeds = 200, BestScore = 1000, LongestMatch = 15 * 60 * 1000;

    /// <summary>Of props, puppets or skills.</summary>
    public const int MostKinds = 25;

    public static void Restrain(GameReport report)
    {
        report.Duration = Math.Clamp(report.Duration, 0, LongestMatch);
        foreach (var record in report.RecordsMap.Values)
            foreach (var field in RoleBattleRecord.Descriptor.Fields.InDeclarationOrder()) Restrain(record, field);
    }

    static void Restrain(RoleBattleRecord record, FieldDescriptor field)
    {
        switch (field.Accessor.GetValue(record))
        {
            case int count when field.FieldNumber != RoleBattleRecord.PupetIdFieldNumber:
                field.Accessor.SetValue(record, Math.Clamp(count, 0, MostDeeds));
                break;
            case float number:
                field.Accessor.SetValue(record, Math.Clamp(number, -BestScore, BestScore));
                break;
            case MapField<int, int> counts:
                foreach (int kind in counts.Keys.Skip(MostKinds).ToArray()) counts.Remove(kind);
                foreach (int kind in counts.Keys.ToArray()) counts[kind] = Math.Clamp(counts[kind], 0, MostDeeds);
                break;
            case RepeatedField<string> words:
                while (words.Count > MostKinds) words.RemoveAt(MostKinds);
                break;
        }
    }
}
