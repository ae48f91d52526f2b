/*
 * Shows one arena in the room's scroll list. ScrollCellIndex fetches the entry from the
 * UIMatchRoom above it, ApplyInfo draws it and keeps its ID, and OnClick hands that ID to the
 * room's Choose.
 */
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>An arena in which the room could fight.</summary>
public sealed class UIMatchRoomScene : BaseScrollCellProp
{
    public SceneObject _selected = null!;
    public UIText _sceneName = null!;
    public UIImage _scene = null!;

    int _sceneID;

    UIMatchRoom? Room => Owner.GetInParents<UIMatchRoom>();

    public override void ScrollCellIndex(int idx)
    {
        base.ScrollCellIndex(idx);
        // An index beyond the end of Scenes gives null, and the cell isn't redrawn.
        if (Room?.Scenes.ElementAtOrDefault(idx) is { } scene) ApplyInfo(scene);
    }

    public override void ApplyInfo(object content)
    {
        if (content is not UIMatchRoom.MatchRoomScene entry) return;
        _selected.Active = entry.IsSelected;
        if (SceneStaticData.GetSceneByID(entry.SceneID) is not { } scene) return;
        (_sceneID, _sceneName.Text, _scene.Sprite) = (scene.ID, UITexts.Say(scene.mapName), scene.mapImage);
    }

    void OnClick() => Room?.Choose(_sceneID);
}
