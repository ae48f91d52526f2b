using Knockabout.Client.Stores;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Match.Events;

namespace Knockabout.Client.Screens;

/// <summary>The sticker that a player shows, in a bubble over the puppet.</summary>
public sealed class UIFightEmoticon : Component
{
    const float Seconds = 2.5f, PopsFor = 0.2f, Wobbles = 4, WobbleAngle = 0.12f;

    public SceneObject bubble = null!;
    public UIImage picture = null!;

    Tween? shown;

    protected override void OnEnable() => EffectEvents.onPlayEmoticonExpression += Show;

    protected override void OnDisable() => EffectEvents.onPlayEmoticonExpression -= Show;

    /// <summary>A second one takes the place of the first.</summary>
    void Show(uint group, string player, int sticker)
    {
        if (Owner.GetInParents<UIPlayerHud>()?.IsOver(group, player) != true || UIPlayerData.FriendData.CheckBlackThisGuy(player)) return;
        if (EmoticonStaticData.GetEmoticon(sticker) is not { } row) return;
        picture.Sprite = row.emoticonPath;
        shown?.Kill();
        bubble.Active = true;
        shown = Tween.Run(bubble, Seconds, Move).With(Easing.Linear).Then(() => bubble.Active = false);
    }

    void Move(float part)
    {
        float time = part * Seconds, size = Math.Clamp(MathF.Min(time, Seconds - time) / PopsFor, 0.01f, 1);
        bubble.LocalScale = new(size, size, 1);
        bubble.LocalRotation = System.Numerics.Quaternion.CreateFromAxisAngle(System.Numerics.Vector3.UnitZ, WobbleAngle * MathF.Sin(part * Wobbles * MathF.Tau) * (1 - part));
    }
}
