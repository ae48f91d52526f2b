/*
 * Shows one place of the location list as a row. Open fills it and keeps the item's output and the
 * callback, and OnClick hands the one to the other.
 */
using Knockabout.Client.Views;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>A place to choose.</summary>
public sealed class UIMessageBoxLocationItem : Component
{
    public UIText locationName = null!;
    public UIText locationAddress = null!;
    public SceneObject selectedGo = null!;
    public SceneObject selectedTextGo = null!;

    Action<string>? onSelectThis;
    string outputString = "";

    public void Open(UIMessageBoxLocation.LocationItem item, Action<string> mOnSelectThis)
    {
        (locationName.Text, locationAddress.Text) = (UIUtilities.PlaceOf(item.Name), UIUtilities.PlaceOf(item.Address));
        // A hidden place or a city comes without an address and shows its name alone.
        locationAddress.Owner.Active = item.Address != "";
        selectedGo.Active = selectedTextGo.Active = item.isSelect;
        (outputString, onSelectThis) = (item.Output, mOnSelectThis);
    }

    /// <summary>
    /// Compares what the row reports when pressed, not the text it displays.
    /// </summary>
    internal bool Shows(UIMessageBoxLocation.LocationItem item) => item.Output == outputString;

    void OnClick() => onSelectThis?.Invoke(outputString);
}
