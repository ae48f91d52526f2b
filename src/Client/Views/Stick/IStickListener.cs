namespace Knockabout.Client.Views;

/// <summary>Hears where a stick on the screen points: 0 for nowhere, then 32 ways.</summary>
public interface IStickListener
{
    void OnPointerDown();

    void OnBeginDrag(byte direction);

    void OnDrag(byte direction);

    void OnEndDrag(byte direction);
}
