using System.Globalization;
using System.Numerics;
using Knockabout.Engine;
using Knockabout.Engine.Drawing;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Events;
using Knockabout.Match.Presentation;
using Knockabout.Match.Setup;

namespace Knockabout.Match.Actor;

/// <summary>Things that statuses and skills hang on the character: flames, stars, a jet pack, boxing gloves.</summary>
public sealed partial class HumanController
{
    readonly List<EffectInfo> effects = [];

    /// <summary>One for each cause: whoever gets up while still confused keeps the stars that come with both.</summary>
    readonly List<(string Name, string Place)> wantedEffects = [];

    /// <param name="showTime">Seconds; towards the end it blinks. -1 for no end.</param>
    public void OnSkillFxAdded(string fxPrefabName, string bindTarget, float showTime)
    {
        wantedEffects.Add((fxPrefabName, bindTarget));
        ChangeEffect(fxPrefabName, bindTarget, true, showTime);
    }

    public void OnSkillFxRemoved(string fxPrefabName, string bindTarget)
    {
        wantedEffects.Remove((fxPrefabName, bindTarget));
        if (!wantedEffects.Contains((fxPrefabName, bindTarget))) ChangeEffect(fxPrefabName, bindTarget, false, 0);
    }

    /// <summary>Names and places are lists, separated by ";". An effect that is there already only lasts longer.</summary>
    public void PlayerSkillFxPrefabChanged(string inputFxPrefabName, string inputBindTarget, bool isShow, float showTime, float createTimeDelta)
    {
        string[] names = inputFxPrefabName.Split(';'), places = inputBindTarget.Split(';');
        float restTime = showTime < 0 ? float.PositiveInfinity : showTime - createTimeDelta;
        for (int i = 0; i < names.Length; i++)
        {
            var (name, place) = (names[i], i < places.Length ? places[i] : "");
            var shown = effects.Find(e => e.effectID == name + place);
            if (!isShow) Hide(shown);
            else if (shown is not null) shown.Prolong(restTime);
            else effects.Add(new EffectInfo(name + place, ShowFxPrefab(name, place), restTime));
        }
    }

    /// <summary>Switches a part of an effect, such as the jet pack's flame.</summary>
    public void OnSetFxPrfabChildEnability(string actorID, string effectID, string childName, bool enability)
    {
        if (actorID == GetActorUID() && effects.Find(e => e.effectID == effectID)?.thing?.FindDeep(childName) is { } child) child.Active = enability;
    }

    void ChangeEffectPart(string effectID, string part, bool isOn)
    {
        OnSetFxPrfabChildEnability(GetActorUID(), effectID, part, isOn);
        EffectEvents.onSetFxPrfabChildEnability?.Invoke(new(GetActorGroupID(), GetActorUID(), effectID, part, isOn));
    }

    void UpdatePlayerEffect(float deltaTime)
    {
        foreach (var effect in effects) effect.Pass(deltaTime);
    }

    void ChangeEffect(string name, string place, bool isShow, float showTime)
    {
        PlayerSkillFxPrefabChanged(name, place, isShow, showTime, 0);
        EffectEvents.onChangePlayerSkillFxPrefab?.Invoke(new(GetActorGroupID(), GetActorUID(), name, place, isShow, showTime, 0));
    }

    void Hide(EffectInfo? effect)
    {
        if (effect is null) return;
        effects.Remove(effect);
        effect.thing?.Destroy();
    }

    /// <summary>None where there is no screen.</summary>
    SceneObject? ShowFxPrefab(string name, string place)
    {
        string[] items = place.Split(',');
        if (EffectManager.Play($"Fx/{name}", HolderOf(items) ?? Owner) is not { } thing) return null;
        if (items[0] == "NoParent") PlaceFreely(thing, items);
        return thing;
    }

    /// <summary>A place on the character: itself, the muzzle of a held weapon, or a part of the body.</summary>
    SceneObject? HolderOf(string[] place)
    {
        if (place[0] is "HumanController" or "NoParent" or "") return Owner;
        if (place[0] == "Gun") return GetPropControllerBaseNew(int.Parse(place[1], CultureInfo.InvariantCulture))?.Owner.FindDeep("GunPoint");
        var muscle = _puppet.muscles.LastOrDefault(m => m.detailGroup.ToString().Equals(place[0], StringComparison.OrdinalIgnoreCase));
        if (muscle is null) Log.ErrorOnce($"Nothing on a character is called {place[0]}");
        return muscle?.Owner;
    }

    /// <summary>Beside the character: so far to the right, up and forward.</summary>
    void PlaceFreely(SceneObject thing, string[] place)
    {
        float[] offset = [.. place.Skip(1).Select(part => float.Parse(part, CultureInfo.InvariantCulture))];
        var aim = _interactionSystem.splatDirection == default ? _interactionSystem.GetBodyFront() : _interactionSystem.splatDirection;
        var forward = aim with { Y = 0 };
        forward = forward == default ? Vector3.UnitX : Vector3.Normalize(forward);
        var right = Vector3.Cross(Vector3.UnitY, forward);
        thing.SetParent(null, keepPlace: false);
        thing.Position = _interactionSystem.Position + right * offset[0] + Vector3.UnitY * offset[1] + forward * offset[2];
    }

    sealed class EffectInfo(string effectID, SceneObject? thing, float restTime)
    {
        const float OneBlink = 0.48f, DarkPart = 0.3f;

        public readonly string effectID = effectID;
        public readonly SceneObject? thing = thing;
        float blinksFor = BlinksFor(restTime);
        bool isDark;

        public void Prolong(float seconds)
        {
            if (seconds > restTime) (restTime, blinksFor) = (seconds, BlinksFor(seconds));
        }

        public void Pass(float seconds)
        {
            restTime -= seconds;
            float blinking = blinksFor - restTime;
            Darken(blinking > 0 && blinking / OneBlink % 1 < DarkPart);
        }

        /// <summary>What lasts only a moment is steady at first, or nobody would see that its end is near.</summary>
        static float BlinksFor(float seconds) => Math.Min(GameSettings.EFFECT_FADE_OUT_TIME_THRESHOLD, seconds / 2);

        /// <summary>What is only hidden goes on; what is switched off and on would begin anew with each blink.</summary>
        void Darken(bool isNowDark)
        {
            if (isNowDark == isDark || !thing.Exists()) return;
            isDark = isNowDark;
            foreach (var view in thing.GetAllInChildren<Visual>(includeInactive: true)) view.Owner.Layer = isDark ? Layers.Hidden : 0;
        }
    }
}
