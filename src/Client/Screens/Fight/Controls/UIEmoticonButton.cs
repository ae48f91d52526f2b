using Knockabout.Client.Stores;
using Knockabout.Data.Tables;
using Knockabout.Engine.Input;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>
/// The wheel with the player's three stickers. A tap opens it and a tap on one shows it; a finger can also hold, go there and let go.
/// Keys open it in the same way, and then 1, 2 and 3 choose, or left, up and right on a gamepad, where down closes it.
/// </summary>
public sealed class UIEmoticonButton : Component
{
    const float LongPress = 0.5f, Pause = 5;

    /// <summary>For who has chosen none yet.</summary>
    static readonly int[] usual = [10001, 10002, 10003];

    static readonly Key[] keys = [Key.D1, Key.D2, Key.D3];
    static readonly PadButton[] padButtons = [PadButton.Left, PadButton.Up, PadButton.Right];

    public SceneObject emoticonGo = null!;
    public HoldButton mainIcon = null!;
    public UIButton[] otherEmoticon = [];
    public UIText secondsText = null!;

    Emoticon?[] stickers = [];
    double downTime = double.PositiveInfinity;
    float _seconds;

    bool IsOpen => emoticonGo.Active;

    protected override void OnCreate()
    {
        stickers = Chosen();
        for (int i = 0; i < otherEmoticon.Length; i++)
        {
            int slot = i;
            otherEmoticon[i].Owner.Active = stickers[i] is not null;
            otherEmoticon[i].Get<UIGraphic>()!.Picture = stickers[i]?.emoticonPath ?? "";
            otherEmoticon[i].Clicked += () => Play(slot);
        }
        mainIcon.Pressed = _ => downTime = Clock.Time;
        mainIcon.Released = LetGo;
        mainIcon.Lost = () => downTime = double.PositiveInfinity;
    }

    protected override void OnUpdate()
    {
        if (_seconds > 0)
        {
            _seconds -= Clock.FrameTime;
            secondsText.Text = _seconds > 0 ? $"{MathF.Ceiling(_seconds)}" : "";
        }
        if (Clock.Time - downTime > LongPress) Open(true);
        if (UIFocus.MayPlay())
            foreach (var input in Devices.Events) Press(input);
    }

    /// <summary>Whoever falls comes back without it.</summary>
    protected override void OnDisable() => Open(false);

    Emoticon?[] Chosen()
    {
        var own = UIPlayerData.BaseData.UsedEmoticons.Select(id => UIPlayerData.EmoticonData.GetEmoticon(id)?.Emoticon).ToList();
        if (own.TrueForAll(sticker => sticker is null)) own = [.. usual.Select(EmoticonStaticData.GetEmoticon)];
        return [.. otherEmoticon.Select((_, slot) => own.ElementAtOrDefault(slot))];
    }

    void LetGo(PointerData pointer)
    {
        bool wasHeld = Clock.Time - downTime > LongPress;
        downTime = double.PositiveInfinity;
        int slot = Array.FindIndex(otherEmoticon, button => button.Owner == pointer.Over);
        if (wasHeld && slot >= 0) Play(slot);
        else Open(!wasHeld && !IsOpen);
    }

    void Press(InputEvent input)
    {
        int slot = input switch
        {
            KeyEvent { IsDown: true } key => Array.IndexOf(keys, key.Key),
            PadButtonEvent { IsDown: true } pad => Array.IndexOf(padButtons, pad.Button),
            _ => -1,
        };
        var button = input switch
        {
            KeyEvent { IsDown: true } key => KeyMapStaticData.Find(key.Key),
            PadButtonEvent { IsDown: true } pad => KeyMapStaticData.Find(pad.Button),
            _ => null,
        };
        if (IsOpen && slot >= 0) Play(slot);
        else if (button == FightButton.Sticker) Open(!IsOpen);
        else if (input is PadButtonEvent { IsDown: true, Button: PadButton.Down }) Open(false); // up, which has opened it, means a sticker now
    }

    void Open(bool isOpen) => emoticonGo.Active = isOpen && _seconds <= 0;

    void Play(int slot)
    {
        Open(false);
        if (_seconds > 0 || stickers[slot] is not { } sticker || LocalPlayer.Input is not { } input) return;
        input.OnPlayExpression(sticker.ID);
        _seconds = Pause;
    }
}
