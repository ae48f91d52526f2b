using Knockabout.Engine.Scenes;

namespace Knockabout.Engine.Ui;

/// <summary>A value from 0 to 1 that players drag, or that a bar only shows.</summary>
public sealed class UISlider : UIControl, IDrag, IDragBegin, IMove
{
    const float KeyStep = 0.05f;

    [Cloned] UICall? changeCall;

    /// <summary>A bar that only shows how far something is.</summary>
    [Cloned] internal bool IsGauge;

    Action<float>? changed;

    public event Action<float> Changed { add => changed += value; remove => changed -= value; }

    public float Value
    {
        get => Get<UIGraphic>()!.Value;
        set
        {
            if (Value == Math.Clamp(value, 0, 1)) return;
            SetSilently(value);
            changeCall?.Run(Owner, changed, Value);
            changed?.Invoke(Value);
        }
    }

    internal override bool TakesFocus => !IsGauge && base.TakesFocus;

    internal override IEnumerable<UICall?> Calls => [changeCall];

    internal override void Read(UINode node)
    {
        base.Read(node);
        changeCall = node.Call("change");
    }

    public void SetSilently(float value) => Get<UIGraphic>()!.Value = Math.Clamp(value, 0, 1);

    public override void OnPointerDown(PointerData pointer)
    {
        base.OnPointerDown(pointer);
        OnDrag(pointer);
    }

    public void OnDragBegin(PointerData pointer) { }

    /// <summary>The knob's middle follows the pointer, so the ends lie half a knob inside.</summary>
    public void OnDrag(PointerData pointer)
    {
        if (IsGauge || !CanBeUsed) return;
        var rect = Get<RectTransform>()!;
        float x = Owner.ToLocal(UIScreen.ToWorld(pointer.Position)).X + rect.Pivot.X * rect.Size.X;
        Value = (x - rect.Size.Y / 2) / Math.Max(1, rect.Size.X - rect.Size.Y);
    }

    public bool OnMove(int right, int up)
    {
        if (IsGauge || right == 0) return false;
        float before = Value;
        Value += right * KeyStep;
        return Value != before; // at its end the focus goes on to what lies beside
    }
}
