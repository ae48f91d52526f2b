using Knockabout.Client.Views;
using Knockabout.Data.Tables;

namespace Knockabout.Client.Screens;

/// <summary>Leads from a task to where it can be done.</summary>
static class TaskJump
{
    /// <summary>What the tables of tasks write under jumpUI. Any other number leads to the main screen alone.</summary>
    public const int Shop = 2, Lessons = 3, Match = 4, Practice = 6, Parties = 7, Chests = 8, Share = 9, Wardrobe = 10, Friends = 11;

    /// <summary>Closes the screen on which the task stands. Whoever is busy, or has no such place, ends on the main screen.</summary>
    public static void Go(int jumpUI, string from)
    {
        var views = UIViewManager.Instance;
        views.DestroyUI(from);
        if (views.OpenUI(UINames.UIMain) is not UIMain main) return;
        switch (jumpUI)
        {
            case Shop:
                main.OnClickShopBtn();
                break;
            case Lessons:
                Mode(main)?.OnClickTutorialButton();
                break;
            case Match:
                if (UIFightChoose.IsOpen(LimitedFunctions.BattlePvp)) Mode(main)?.OnClickMatchButton();
                else main.OnClickQuickStart();
                break;
            case Practice:
                Mode(main)?.OnClickExercise();
                break;
            case Parties:
                main.OnClickRank();
                break;
            case Chests:
                main.OnClickShopBtn();
                (views.GetUIView(UINames.UIShop) as UIShop)?.OpenShopView(UIShop.ViewNames.Treasure, null, true);
                break;
            case Share:
                main.OnClickShare();
                break;
            case Wardrobe:
                main.OnClickRoleMain();
                (views.GetUIView(UINames.UIRoleMain) as UIRoleMain)?.OpenClothes();
                break;
            case Friends:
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
