using Knockabout.Engine.Scenes;
using Knockabout.Match.Events;

namespace Knockabout.Match.Actor;

public sealed partial class HumanActor
{
    /// <summary>Somebody who hurt this character lately, or still does.</summary>
    public sealed class HitterInfo(string hitterUID, string continuousEffectName, int hitType, string hitTypeParam)
    {
        public readonly string hitterUID = hitterUID;

        /// <summary>What goes on, such as "Grab" or a status; empty for a single blow.</summary>
        public readonly string continuousEffectName = continuousEffectName;
        public int hitType = hitType;
        public string hitTypeParam = hitTypeParam;
        public float hitTime = Now;

        /// <summary>When the effect began that still goes on.</summary>
        public float firstHitTime = Now;

        /// <summary>Not yet confirmed in this tick.</summary>
        public bool marked;
        public bool isAnOutOfDateContinuousEffect;

        public bool IsAContinuousEffect => continuousEffectName != "";
        public float BeginTime => IsAContinuousEffect ? firstHitTime : hitTime;

        public ActorEvents.KillerInfo GetKillerInfo() => new(hitterUID, hitType, hitTypeParam);
    }

    static float Now => (float)Clock.Time;
}
