using Knockabout.Client.Views;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;

namespace Knockabout.Client.Screens;

/// <summary>Keeps names over puppets and seconds over bombs, the nearer ones in front.</summary>
public sealed class UIHudManager : Component, IHudManager
{
    /// <summary>Pixels that a name must be clear of another one before it comes down again, or it would hop up and down in a scuffle.</summary>
    const float Slack = 30;

    /// <summary>Metres that one must be farther back before names change places, or they would cross each other all the time in a scuffle.</summary>
    const float Farther = 0.5f;

    readonly List<UIHudBase> hudList = [];

    /// <summary>Shows a template over an object until that is gone.</summary>
    public T AddHud<T>(string template, SceneObject target) where T : UIHudBase
    {
        var hud = UITemplates.Create(template, Owner)!.Get<T>()!;
        hud.Target = target;
        hud.Owner.Smooth = true;
        hud.Get<RectTransform>()!.AnchoredPosition = default; // from now on the layout leaves it where it is put
        hudList.Add(hud);
        return hud;
    }

    public void RemoveHud(UIHudBase hud)
    {
        hudList.Remove(hud);
        if (hud.Exists()) hud.Owner.Destroy();
    }

    public void ClearHud()
    {
        foreach (var hud in hudList.ToArray()) RemoveHud(hud);
    }

    protected override void OnEnable()
    {
        ActorEvents.OnActorReportTransform += AddPlayerHud;
        GameEvents.onBombTicks += ShowSeconds;
        FightEvents.OnDecoyAppears += NameDecoy;
    }

    protected override void OnDisable()
    {
        ActorEvents.OnActorReportTransform -= AddPlayerHud;
        GameEvents.onBombTicks -= ShowSeconds;
        FightEvents.OnDecoyAppears -= NameDecoy;
    }

    protected override void OnLateUpdate()
    {
        for (int i = hudList.Count - 1; i >= 0; i--)
            if (!hudList[i].Exists() || !hudList[i].IsValid) RemoveHud(hudList[i]);
        foreach (var hud in hudList) hud.FindPlace();
        Sort();
        for (int i = hudList.Count - 1; i >= 0; i--) MakeRoom(i);
        foreach (var hud in hudList) hud.SyncPosition();
    }

    /// <summary>Names would hide each other in a scuffle, so the farther ones climb above the nearer, and all above the player's own.</summary>
    void MakeRoom(int index)
    {
        var hud = hudList[index];
        hud.Lift = 0;
        for (int i = hudList.Count - 1; i > index; i--)
        {
            if (Missing(hud, hudList[i]) is not { } height) continue;
            hud.Lift += height;
            i = hudList.Count; // higher up others may be in the way
        }
    }

    /// <summary>How much higher the first must be, if it covers the other.</summary>
    static float? Missing(UIHudBase hud, UIHudBase nearer)
    {
        if (hud.Room == default || nearer.Room == default || hud.Place is not { } place || nearer.Place is not { } other) return null;
        var room = (hud.Room + nearer.Room) / 2;
        if (hud.IsLifted) room.X += Slack * UIScreen.Scale;
        float above = other.Y - nearer.Rise - nearer.Lift - (place.Y - hud.Rise - hud.Lift);
        return MathF.Abs(place.X - other.X) < room.X && MathF.Abs(above) < room.Y - 1 ? room.Y - above : null;
    }

    /// <summary>Only where the order has changed, which it seldom does: the siblings' order is laid out anew each time.</summary>
    void Sort()
    {
        for (int i = 1; i < hudList.Count; i++)
        {
            if (Depth(hudList[i - 1]) >= Depth(hudList[i]) - Farther) continue;
            hudList.Sort((a, b) => Depth(b).CompareTo(Depth(a)));
            foreach (var hud in hudList.OrderBy(hud => hud.IsSpeaking)) hud.Owner.SetAsLastSibling();
            return;
        }
    }

    static float Depth(UIHudBase hud) => hud.IsOwn ? float.MinValue : hud.Target.Exists() ? hud.Target.Position.Z : float.MaxValue;

    void ShowSeconds(SceneObject bomb, float seconds) => AddHud<UIBombPropHud>("UIBombPropHud", bomb).Count(seconds);

    void NameDecoy(HumanController whose, SceneObject hips) => AddHud<UIPlayerHud>("UIPlayerHud", hips).SetInformation(whose, hips);

    void AddPlayerHud(uint groupID, string uniqueID, uint netID, SceneObject character)
    {
        if (groupID != HumanData.currentPlayerGroupID || character.Get<HumanController>() is not { theUIPlayerHUD: null } human) return;
        var hud = AddHud<UIPlayerHud>("UIPlayerHud", human._interactionSystem.hips.Owner);
        hud.SetInformation(human);
        human.theUIPlayerHUD = hud;
    }
}
