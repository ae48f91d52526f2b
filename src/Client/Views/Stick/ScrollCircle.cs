using System.Numerics;
using Knockabout.Client.Stores;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Match.Actor;

namespace Knockabout.Client.Views;

/// <summary>
/// A stick on the screen: its knob follows the finger within a circle around its ground. A floating one comes to where the
/// finger lands.
/// </summary>
public sealed class ScrollCircle : Component, IPointerDown, IPointerUp, IDragBegin, IDrag, IDragEnd
{
    /// <summary>The knob of a ground with a radius of 162 goes 94 far; that of a smaller one goes farther.</summary>
    const float Reach = 94 * 162;

    const float DeadZone = 0.15f;

    RectTransform? ground, knob;
    Vector2 home, leftBottom, rightTop;

    public IStickListener? mJoyStickInputHandler { get; set; }

    /// <summary>After a drag the ground goes home.</summary>
    public bool anyArea { get; set; }

    /// <summary>The ground jumps to the finger and stays there.</summary>
    public bool freezeBg { get; set; }

    /// <summary>From the ground's middle to the knob; 1 is the ground's edge.</summary>
    public Vector2 currentHandlerOffset => knob is null || ground is null ? default : Flat(knob.WorldCentre - ground.WorldCentre) / Radius;

    float Radius => ground!.Size.X / 2;

    float Limit => Reach / Radius;

    /// <param name="leftBottom">Corners of the area where the ground may come to lie, on a screen of 1920 × 1080.</param>
    public void SetHandler(RectTransform bgRect, RectTransform handle, Vector2 leftBottom, Vector2 rightTop)
    {
        (ground, knob) = (bgRect, handle);
        home = bgRect.AnchoredPosition;
        if (this.leftBottom == default) this.leftBottom = leftBottom;
        if (this.rightTop == default) this.rightTop = rightTop;
    }

    public void ResetToZeroImmediately()
    {
        if (ground is not null && knob is not null) Put(knob, Flat(ground.WorldCentre));
    }

    public void OnPointerDown(PointerData pointer)
    {
        mJoyStickInputHandler?.OnPointerDown();
        if (!freezeBg || ground is null) return;
        var area = UIScreen.Size / new Vector2(UICommonData.ScreenWidth, UICommonData.ScreenHeight);
        Put(ground, Place(Vector2.Clamp(pointer.Position / UIScreen.Scale, leftBottom, rightTop * area)));
        Follow(pointer);
        Tell(handler => handler.OnBeginDrag(Direction));
    }

    public void OnDragBegin(PointerData pointer) => Tell(handler => handler.OnBeginDrag(Direction));

    public void OnDrag(PointerData pointer)
    {
        Follow(pointer);
        Tell(handler => handler.OnDrag(Direction));
    }

    public void OnDragEnd(PointerData pointer)
    {
        var last = Direction;
        if (!freezeBg) ResetToZeroImmediately();
        if (anyArea) GoHome();
        Tell(handler => handler.OnEndDrag(last));
    }

    public void OnPointerUp(PointerData pointer)
    {
        if (freezeBg) LetGo();
    }

    /// <summary>On a stick of a template it needs no telling what is what.</summary>
    protected override void OnStart()
    {
        if (ground is null && Get<UIGraphic>() is { Tag: "stick" } stick && stick.Owner.Find("knob") is { } child)
            SetHandler(stick.Rect, child.Get<RectTransform>()!, Vector2.Zero, new(UICommonData.ScreenWidth, UICommonData.ScreenHeight));
    }

    protected override void OnDisable() => LetGo();

    byte Direction => Flat(knob!.WorldCentre - ground!.WorldCentre) is var way && way.Length() > DeadZone * Limit ? DirectionHelper.GetIndex(Vector2.Normalize(way)) : (byte)0;

    void LetGo()
    {
        if (ground is null) return;
        GoHome();
        ResetToZeroImmediately();
        Tell(handler => handler.OnEndDrag(Direction));
    }

    void GoHome() => ground!.AnchoredPosition = home;

    void Follow(PointerData pointer)
    {
        if (ground is null || knob is null) return;
        var centre = Flat(ground.WorldCentre);
        var way = Place(pointer.Position / UIScreen.Scale) - centre;
        Put(knob, way.Length() > Limit ? centre + Vector2.Normalize(way) * Limit : centre + way);
    }

    void Tell(Action<IStickListener> call)
    {
        if (mJoyStickInputHandler is not null && ground is not null) call(mJoyStickInputHandler);
    }

    /// <summary>From the screen's lower left corner to where its objects stand.</summary>
    static Vector2 Place(Vector2 point) => point - UIScreen.Size / 2;

    static void Put(RectTransform rect, Vector2 centre) => rect.Owner.Position += new Vector3(centre, 0) - rect.WorldCentre with { Z = 0 };

    static Vector2 Flat(Vector3 place) => new(place.X, place.Y);
}
