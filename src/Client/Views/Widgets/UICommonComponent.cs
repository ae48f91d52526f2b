using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Views;

/// <summary>Puts a shared template inside when it is made.</summary>
public sealed class UICommonComponent : Component
{
    public string _commponenet = "";

    protected override void OnCreate() => UITemplates.Create(_commponenet, Owner);
}
