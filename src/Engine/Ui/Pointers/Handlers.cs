namespace Knockabout.Engine.Ui;

// What components implement to hear of pointers and of the focus. Each event goes to the nearest object, from what lies
// under the pointer upwards, that has a component for it.

public interface IPointerEnter { void OnPointerEnter(PointerData pointer); }

public interface IPointerExit { void OnPointerExit(PointerData pointer); }

public interface IPointerDown { void OnPointerDown(PointerData pointer); }

public interface IPointerUp { void OnPointerUp(PointerData pointer); }

public interface IPointerClick { void OnPointerClick(PointerData pointer); }

/// <summary>Told at the press, before it is known whether a drag follows.</summary>
public interface IDragReady { void OnDragReady(PointerData pointer); }

public interface IDragBegin { void OnDragBegin(PointerData pointer); }

public interface IDrag { void OnDrag(PointerData pointer); }

public interface IDragEnd { void OnDragEnd(PointerData pointer); }

/// <summary>Something was dragged here and let go.</summary>
public interface IDrop { void OnDrop(PointerData pointer); }

public interface IWheel { void OnWheel(PointerData pointer); }

public interface ISelected { void OnSelected(); }

public interface IDeselected { void OnDeselected(); }

/// <summary>Called each tick while it has the focus.</summary>
public interface IWhileSelected { void WhileSelected(); }

/// <summary>Pressed by a key or a gamepad.</summary>
public interface ISubmit { void OnSubmit(); }

/// <summary>Takes Escape or B for itself; false lets it close the screen.</summary>
public interface ICancel { bool OnCancel(); }

/// <summary>Takes a step of the arrow keys for itself, as a slider does; false lets the focus move on.</summary>
public interface IMove { bool OnMove(int right, int up); }
