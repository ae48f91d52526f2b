namespace Knockabout.Client.Views;

/// <summary>Whoever places names, bars and marks over puppets and props.</summary>
public interface IHudManager
{
    void ClearHud();
}
