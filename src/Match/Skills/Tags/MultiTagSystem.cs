using System.Collections;
using Knockabout.Engine.Scenes;

namespace Knockabout.Match.Skills;

/// <summary>Keeps the tags that skills put on things, and takes them off when their time is up.</summary>
public sealed class MultiTagSystem : QGSingleton<MultiTagSystem>
{
    const int TicksBetween = 5;

    readonly Dictionary<string, List<MultiTagObj>> tags = [];

    /// <summary>Tagging a thing again refreshes the time. Everybody's tags are their own: who was hit by one may be hit by another.</summary>
    public void AddTag(string tag, SceneObject gameObj, float duration, string taggerID)
    {
        if (!tags.TryGetValue(tag, out var tagged)) tags[tag] = tagged = [];
        if (tagged.Find(t => t.gameObj == gameObj && t.taggerId == taggerID) is { } known) known.duration = duration;
        else tagged.Add(new MultiTagObj(tag, gameObj, duration, taggerID));
    }

    /// <summary>The tags go, and are announced, with the next sweep.</summary>
    public void RemoveTag(string tag, string taggerID)
    {
        foreach (var tagged in Tagged(tag).Where(t => t.taggerId == taggerID)) tagged.duration = 0;
    }

    public List<SceneObject> GetObjectsWithTag(string tag) => [.. Tagged(tag).Select(t => t.gameObj)];

    public List<SceneObject> GetObjectsWithTagAndCaster(string tag, string taggerID) =>
        [.. Tagged(tag).Where(t => t.taggerId == taggerID).Select(t => t.gameObj)];

    protected override void OnStart() => StartRoutine(Sweep());

    List<MultiTagObj> Tagged(string tag) => tags.GetValueOrDefault(tag) ?? [];

    /// <summary>Counts instead of asking the clock, which a replay sets while this goes on already.</summary>
    IEnumerator Sweep()
    {
        for (int tick = 0; ; tick++)
        {
            if (tick % TicksBetween == 0)
                foreach (var tagged in tags.Values.ToArray()) Sweep(tagged);
            yield return null;
        }
    }

    static void Sweep(List<MultiTagObj> tagged)
    {
        foreach (var tag in tagged.ToArray())
        {
            tag.ReduceTime(TicksBetween * Clock.Step);
            if (tag.IsOver && tag.gameObj.Exists()) TagEvents.onTagEnd?.Invoke(tag.tag, tag.taggerId, tag.gameObj);
        }
        tagged.RemoveAll(t => t.IsOver);
    }
}
