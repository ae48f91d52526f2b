/*
 * Fills a player's head icon and a masked portrait from the same view, then lets Show switch
 * between the two marks, of which one is active at a time.
 */
using Knockabout.Client.Views;
using Knockabout.Engine.Scenes;

namespace Knockabout.Client.Screens;

/// <summary>One of those who have to agree to a match: dark until then.</summary>
public sealed class UIMatchConfirmPlayerIcon : Component
{
    public UIHeadIcon _playerIcon = null!;
    public SceneObject _selected = null!;
    public SceneObject _masked = null!;

    public string UserID { get; private set; } = "";

    public void SetInformation(PreMatchView info)
    {
        UserID = info.Account;
        _playerIcon.SetHeadIcon(info.HeadImage, info.HeadBorder);
        // The head icon is added on the first call and reused afterwards.
        _masked.GetOrAdd<UIHeadIcon>().SetPortrait(info.HeadImage);
        Show(info.Ok);
    }

    public void Show(bool hasAgreed) => (_selected.Active, _masked.Active) = (hasAgreed, !hasAgreed);
}
