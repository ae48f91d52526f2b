using Knockabout.Client.Views;
using Knockabout.Data.Tables;

namespace Knockabout.Client.Screens;

/// <summary>Leads from a task to where it can be done. The numbers stand in the tables of tasks.</summary>
static class TaskJump
{
    public const int Chests = 8;

    /// <summary>Closes the screen on which the task stands. Whoever is busy, or has no such place, ends on the main screen.</summary>
    public static void Go(int jumpUI, string from)
    {
        var views = UIViewManager.Instance;
        views.DestroyUI(from);
        if (views.OpenUI(UINames.UIMain) is not UIMain main) return;
        switch (jumpUI)
        {
            case 2:
                main.OnClickShopBtn();
                break;
            case 3:
                Mode(main)?.OnClickTutorialButton();
                break;
            case 4:
                if (UIFightChoose.IsOpen(LimitedFunctions.BattlePvp, out _)) Mode(main)?.OnClickMatchButton();
                else main.OnClickQuickStart();
                break;
            case 6:
                Mode(main)?.OnClickExercise();
                break;
            case 7:
                main.OnClickRank();
                break;
            case Chests:
                main.OnClickShopBtn();
                (views.GetUIView(UINames.UIShop) as UIShop)?.OpenShopView(UIShop.ViewNames.Treasure, null, true);
                break;
            case 9:
                main.OnClickShare();
                break;
            case 10:
                main.OnClickRoleMain();
                break;
            case 11:
                main.OnClickSocialization();
                break;
        }
    }

    static UIFightChoose? Mode(UIMain main)
    {
        main.OnClickMatch();
        return UIViewManager.Instance.GetUIView(UINames.UIFightChoose) as UIFightChoose;
    }
}
