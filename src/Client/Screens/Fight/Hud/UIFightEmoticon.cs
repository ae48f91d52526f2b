using System.Numerics;
using Knockabout.Client.Stores;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Match.Events;

namespace Knockabout.Client.Screens;

/// <summary>The sticker that a player shows: a short film in a bubble over the puppet.</summary>
public sealed class UIFightEmoticon : Component
{
    const float Seconds = 2.5f, PopsFor = 0.2f;
    const int PicturesASecond = 6;

    public SceneObject bubble = null!;
    public UMovie umovie = null!;

    Tween? shown;
    Vector2? home;

    /// <summary>From its place over the head; in pixels of the screen's layout, to the right and down.</summary>
    public void Move(Vector2 way)
    {
        if (!bubble.Active) return;
        var rect = bubble.Get<RectTransform>()!;
        home ??= rect.AnchoredPosition;
        rect.AnchoredPosition = home.Value + way with { Y = -way.Y };
    }

    protected override void OnCreate() => umovie.frameRate = PicturesASecond;

    protected override void OnEnable() => EffectEvents.onPlayEmoticonExpression += Show;

    protected override void OnDisable() => EffectEvents.onPlayEmoticonExpression -= Show;

    /// <summary>A second one takes the place of the first.</summary>
    void Show(uint group, string player, int sticker)
    {
        if (Owner.GetInParents<UIPlayerHud>() is not { } hud || !hud.IsOver(group, player) || UIPlayerData.FriendData.CheckBlackThisGuy(player)) return;
        if (EmoticonStaticData.GetEmoticon(sticker) is not { } row) return;
        shown?.Kill();
        bubble.Active = true;
        hud.Owner.SetAsLastSibling();
        umovie.spriteFrames = [.. row.Film];
        umovie.Stop();
        umovie.Play(0);
        shown = Tween.Run(bubble, Seconds, Swell).With(Easing.Linear).Then(() => bubble.Active = false);
    }

    void Swell(float part)
    {
        float time = part * Seconds, size = Math.Clamp(MathF.Min(time, Seconds - time) / PopsFor, 0.01f, 1);
        bubble.LocalScale = new(size, size, 1);
    }
}
