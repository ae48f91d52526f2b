using Knockabout.Engine.Scenes;

namespace Knockabout.Client.Screens;

/// <summary>The voice greeting on the card.</summary>
partial class UIMessageBoxCard
{
    public SceneObject recordArea = null!;

    void OnClickPlayRecordBtn()
    {
    }

    void StopPlay()
    {
    }
}
