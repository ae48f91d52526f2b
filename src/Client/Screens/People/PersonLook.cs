using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Data.Texts;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>Face, sex and rank of a player, drawn in the same way on every card and row.</summary>
static class PersonLook
{
    /// <summary>What somebody says about themselves. The lobby's own people speak every language; whoever types one of their keys has no words to put into it.</summary>
    public static string Sign(string sign) =>
        ChatText.IsEmpty(sign) ? UITexts.Say("Code_SignTips") : sign.StartsWith("Company_", StringComparison.Ordinal) && UITexts.Has(sign) ? UITexts.Say(sign) : ChatText.Plain(sign);

    /// <summary>No sign for whoever hasn't told.</summary>
    public static void ShowSex(Sex sex, UIImage icon)
    {
        icon.Sprite = sex switch { Sex.Male => "Boy", Sex.Female => "Girl", _ => "" };
        icon.Owner.Active = icon.Sprite != "";
    }

    public static void Show(SocialUserInfo person, UIHeadIcon face, UIImage sex, UIText name)
    {
        face.SetHeadIcon(person.HeadImage, person.HeadBorder);
        ShowSex(person.Sex, sex);
        name.Text = UIUtilities.NameOf(person.Name);
    }

    /// <summary>Of the own rank the stores may know more than the card.</summary>
    public static int RankOf(SocialUserInfo card) =>
        card.Account == UIPlayerData.BaseData.UID && GradingStaticData.GetGradingByID(card.RankLevel) is null or { ID: 0 } ? UIPlayerData.BaseData.Grading : card.RankLevel;

    public static void ShowRank(int level, UIImage icon)
    {
        var rank = GradingStaticData.GetGradingByID(level);
        (icon.Sprite, icon.Owner.Active) = (rank?.gradingIcon ?? "", rank is { gradingIcon: not "" });
    }

    /// <summary>Both are hidden for a rank that isn't known.</summary>
    public static void ShowRank(int level, UIImage icon, UIText name)
    {
        ShowRank(level, icon);
        var rank = GradingStaticData.GetGradingByID(level);
        (name.Text, name.Owner.Active) = (rank is null ? "" : UITexts.Say(rank.gradingName), rank is not null);
    }
}
