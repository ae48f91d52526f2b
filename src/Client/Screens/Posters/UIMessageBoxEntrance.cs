/*
 * Presents a puppet for a fixed time and then reports the reward. Show hands the puppet to
 * SetData, which hides the leave button, starts the curtain, bar and sound, and sets the timer for
 * Finish. Finish brings the button back and tells AdsManager.HandleGetRewards, if anybody listens.
 */
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Match.Presentation;

namespace Knockabout.Client.Screens;

/// <summary>The curtain rises, and a new puppet shows what it can do. Whoever has seen all of it may take it along.</summary>
public sealed class UIMessageBoxEntrance : UIMessageBox
{
    const float SecondsToRise = 0.8f, Seconds = 5;

    public UIText puppetName = null!;
    public UISlider bar = null!;
    public SceneObject curtain = null!;
    public SceneObject leaveButton = null!;

    public static UIMessageBoxEntrance? Show(RobotFightData puppet) => Show<UIMessageBoxEntrance>(null, null, puppet, null, MessageBoxButtons.None);

    public override void SetData(object? data)
    {
        if (data is not RobotFightData puppet) return;
        leaveButton.Active = false;
        // Uses the same Seconds as the bar below, so the bar ends when the button appears.
        CallAfter(Seconds, Finish);
        puppetName.Text = UITexts.Say(RoleStaticData.GetRoleByID(puppet.fightRole)?.roleName ?? "");
        UIMainChoose.Dress(puppet);
        var rolled = curtain.Get<RectTransform>()!;
        // Moves up by its own height, which clears the stage.
        rolled.MoveTo(new(0, rolled.Size.Y), SecondsToRise);
        Tween.Run(Owner, Seconds, bar.SetSilently);
        UISounds.Play(SoundEvents.UISoundTypeEx.Play_UI_GetAward);
    }

    void Finish()
    {
        leaveButton.Active = true;
        AdsManager.HandleGetRewards?.Invoke(AdsManager.Entrance, "puppet", 1);
    }
}
