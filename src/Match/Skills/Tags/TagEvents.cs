using Knockabout.Engine.Scenes;

namespace Knockabout.Match.Skills;

/// <summary>The way to the tags of things, for skills and props.</summary>
public static class TagEvents
{
    /// <summary>Tag, tagger, thing: its time was up.</summary>
    public static Action<string, string, SceneObject>? onTagEnd;

    /// <summary>Matches that share a process never see each other's tags.</summary>
    public static string TagOfGroup(string tag, uint groupID) => $"{tag}_{groupID}";

    public static void AddTag(string tag, SceneObject gameObj, float duration, string taggerID)
    {
        if (MultiTagSystem.Exists) MultiTagSystem.Instance.AddTag(tag, gameObj, duration, taggerID);
    }

    public static List<SceneObject> GetGameObjectsWithTag(string tag) =>
        MultiTagSystem.Exists ? MultiTagSystem.Instance.GetObjectsWithTag(tag) : [];

    public static List<SceneObject> GetGameObjectsWithTag(string tag, string taggerID) =>
        MultiTagSystem.Exists ? MultiTagSystem.Instance.GetObjectsWithTagAndCaster(tag, taggerID) : [];

    public static void RemoveGameObjectsWithTag(string tag, string taggerID)
    {
        if (MultiTagSystem.Exists) MultiTagSystem.Instance.RemoveTag(tag, taggerID);
    }
}
