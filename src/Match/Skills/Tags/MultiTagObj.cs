/*
 * Holds how many seconds one tagger's tag on one object has left; MultiTagSystem counts it down.
 */
using Knockabout.Engine.Scenes;

namespace Knockabout.Match.Skills;

/// <summary>One tag on one object.</summary>
public sealed class MultiTagObj(string tag, SceneObject gameObj, float duration, string taggerId)
{
    public const float Forever = -1;

    public readonly string tag = tag;
    public readonly SceneObject gameObj = gameObj;
    public readonly string taggerId = taggerId;
    public float duration = duration;

    /// <summary>
    /// Zero counts as over, which is how RemoveTag ends a tag before its time.
    /// </summary>
    public bool IsOver => duration is <= 0 and not Forever;

    public void ReduceTime(float seconds)
    {
        if (duration != Forever) duration -= seconds;
    }
}
