using System.Collections;
using Knockabout.Client.Stores;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Events;

namespace Knockabout.Client.Screens;

/// <summary>A chest takes the puppet's place.</summary>
public sealed partial class LobbyBgDisplay
{
    const float AsideSeconds = 0.2f;

    BoxController? chest;
    Routine? opening;

    void HookChest(bool isOn)
    {
        HubExtensions.Hook(ref UIEvents.OnLoadChest, OnLoadChest, isOn);
        HubExtensions.Hook(ref UIEvents.OnOpenChest, OnOpenChest, isOn);
        HubExtensions.Hook(ref UIEvents.OnShowChestNum, OnShowChestNum, isOn);
        HubExtensions.Hook(ref UIEvents.OnSetChestCamera, OnSetChestCamera, isOn);
        HubExtensions.Hook(ref UIEvents.OnChangeChestFxColor, OnChangeChestFxColor, isOn);
        HubExtensions.Hook(ref UIEvents.OnCloseChestFx, OnCloseChestFx, isOn);
    }

    void ClearChest()
    {
        if (chest.Exists()) chest.Owner.Destroy();
        chest = null;
    }

    /// <param name="playBornAnim">It falls in and has the stage to itself; else it stands beside what is told of it.</param>
    void OnLoadChest(int chestID, bool destroy, bool playBornAnim)
    {
        if (destroy)
        {
            ClearPuppet();
            ClearChest();
            chest = place.Set.puppetRoot.Parent!.AddChild("chest").Add<BoxController>();
            chest.Load(chestID);
        }
        var (part, distance) = playBornAnim ? StagePlaces.ChestAlone : StagePlaces.Chest;
        OnChange2DCameraPos(part, distance);
        if (playBornAnim && chest.Exists()) chest.PlayAnimation(BoxController.Born);
    }

    /// <summary>Whoever waits for the gifts hears of it also when there is nothing to see.</summary>
    void OnOpenChest()
    {
        opening?.Stop();
        opening = StartRoutine(Open());
    }

    IEnumerator Open()
    {
        if (chest is { } opened && opened.Exists())
        {
            yield return StartRoutine(LiftLid(opened)); // a routine of its own: if it breaks off, this one goes on
            if (!opened.Exists()) yield break; // the player has left
        }
        UIEvents.OnChestOpenComplete.RaiseAll();
    }

    IEnumerator LiftLid(BoxController opened)
    {
        opened.PlayAnimation(BoxController.Open);
        yield return Wait.Until(() => !opened.Exists() || opened.IsEndOpen());
        var (start, end) = (place.Part, StagePlaces.Chest.Part);
        for (float time = 0; time < AsideSeconds && opened.Exists(); time += Clock.FrameTime)
        {
            place = place with { Part = start with { X = start.X + (end.X - start.X) * time / AsideSeconds } };
            yield return null;
        }
        if (opened.Exists()) place = place with { Part = end };
    }

    /// <summary>It hops for each gift that is left in it.</summary>
    void OnShowChestNum(int left)
    {
        if (left >= 0 && chest.Exists()) chest.PlayAnimation(BoxController.Jump);
    }

    void OnSetChestCamera(bool isOn)
    {
        if (isOn) OnChange2DCameraPos(StagePlaces.Chest.Part, StagePlaces.Chest.Distance);
        else ClearChest();
    }

    void OnChangeChestFxColor(int quality)
    {
        if (chest.Exists()) chest.SetParticleColor(quality);
    }

    void OnCloseChestFx()
    {
        if (chest.Exists()) chest.CloseChestFx();
    }
}
