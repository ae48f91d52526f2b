/*
 * Leads from four buttons into play: three hand the number of their part to LessonFlow.Enter,
 * which sets the game type itself.
 */
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Match.Rules;
using Knockabout.Match.Setup;

namespace Knockabout.Client.Screens;

/// <summary>Three lessons, and practice without a coach.</summary>
public sealed class UITutorialChoose : UIView
{
    void OnClickBasicButton() => LessonFlow.Enter(1);

    void OnClickPropButton() => LessonFlow.Enter(2);

    void OnClickAdvanceButton() => LessonFlow.Enter(3);

    void OnClickFreeButton()
    {
        // Unlike for a lesson, game type and players are set here, before practice is entered.
        UICommonData.GameType = EGameType.LocalPractice;
        UISinglePlayerData.InitVerifyPlayersForLocalPractice(UIPlayerData.BaseData.UID);
        FlowFight.EnterPractice();
    }

    void OnClickReturnButton() => FlowScreens.Switch(UINames.UITutorialChoose, UINames.UIFightChoose);
}
