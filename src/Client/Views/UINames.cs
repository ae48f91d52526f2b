/*
 * Turns view classes and jump numbers into the names that views are opened by. The string
 * constants are the one source: byClass gathers them by reflection under their field names, so a
 * new constant shows up in All and can be found by Of without being registered anywhere else. Of
 * looks up the class name of a dialog and gives that name back when no constant is called so,
 * rather than failing. GetJumpView goes past the table and picks constants by number, with UIMain
 * for the numbers it doesn't list. The table is filled once and not changed afterwards, so the
 * calls need no order.
 */
using System.Reflection;

namespace Knockabout.Client.Views;

/// <summary>Every screen and dialog by the name under which it opens. The part after the last slash is its template.</summary>
public static class UINames
{
    /// <summary>
    /// The field name is a key as well as a label: renaming a constant changes what Of finds, while
    /// changing its string changes what is opened. Being const, the string is copied into the
    /// assemblies that use it, so these have to be built again after a change.
    /// </summary>
    public const string UINetwork = "UINetwork/Prefabs/UINetwork";
    public const string UITempURL = "UINetwork/Prefabs/UITempURL";
    public const string UILogin = "UILogin/Prefabs/UILogin";
    public const string UITutorialLoading = "UITutorialLoading/Prefabs/UITutorialLoading";
    public const string UIQRScan = "UIQRScan/Prefabs/UIQRScan";
    public const string UIEmoji = "UIEmoji/Prefabs/UIEmoji";
    /// <summary>
    /// The leading 2.0/ is part of the name and not shared by all constants, so it has to be
    /// written out wherever it belongs.
    /// </summary>
    public const string UIWaiting = "2.0/UICommon/Prefabs/UIWaiting";
    public const string UIBag = "2.0/UIBag/Prefabs/UIBag";
    public const string UIChat = "2.0/UIChat/Prefabs/UIChat";
    public const string UICheckin = "2.0/UICheckin/Prefabs/UICheckin";
    public const string UISelectRole = "2.0/UISelectRole/Prefabs/UISelectRole";
    public const string UIFightLoading = "2.0/UIFight/Prefabs/UIFightLoading";
    /// <summary>
    /// Of matches whole class names, so a class called UIFightLoading gets the constant above and
    /// never this one. This one has to be asked for by its own name.
    /// </summary>
    public const string UIFightLoading_PAD = "2.0/UIFight/Prefabs/UIFightLoading_PAD";
    public const string UIFight = "2.0/UIFight/Prefabs/UIFight";
    public const string UIFightPrepare = "2.0/UIFight/Prefabs/UIFightPrepare";
    public const string UIFightHandles = "2.0/UIFight/Prefabs/UIFightHandles";
    public const string UIFightHandlesForTutorial = "2.0/UIFight/Prefabs/UIFightHandlesForTutorial";
    public const string UIFightKillEvent = "2.0/UIFight/Prefabs/UIFightKillEvent";
    public const string UIFightScore = "2.0/UIFight/Prefabs/UIFightScore";
    public const string UIFightLocalPractice = "2.0/UIFight/Prefabs/UIFightLocalPractice";
    public const string UITutorialFight = "2.0/UIFight/Prefabs/UITutorialFight";
    public const string UIRankChange = "2.0/UIFight/Prefabs/UIRankChange";
    /// <summary>
    /// While this view or UIFightRankResult is open, and no shade is up, UIMessageBoxToast moves
    /// its line beside the buttons. Another result screen would need adding to the check in its
    /// Place.
    /// </summary>
    public const string UIFightResult = "2.0/UIFight/Prefabs/UIFightResult";
    public const string UIFightRankLoading = "2.0/UIFight/Prefabs/UIFightRankLoading";
    public const string UIFightRankResult = "2.0/UIFight/Prefabs/UIFightRankResult";
    /// <summary>
    /// GetJumpView answers 3, 4 and 6 with this screen.
    /// </summary>
    public const string UIFightChoose = "2.0/UIFightChoose/Prefabs/UIFightChoose";
    public const string UITutorialChoose = "2.0/UIFightChoose/Prefabs/UITutorialChoose";
    /// <summary>
    /// Without a slash the whole string is the template's name. Of would give the same string for a
    /// class of this name even without the constant, but only the constant puts it into All.
    /// </summary>
    public const string UIMainChoose = "UIMainChoose";
    public const string UIBalance = "UIBalance";
    public const string UIEntertainment = "2.0/UIFightChoose/Prefabs/UIEntertainment";
    public const string UIEntertainmentRank = "2.0/UIFightChoose/Prefabs/UIEntertainmentRank";
    public const string UIEntertainmentRankAward = "2.0/UIFightChoose/Prefabs/UIEntertainmentRankAward";
    public const string UIMatchInvite = "2.0/UIMatch/Prefabs/UIMatchInvite";
    public const string UIMatchTeam = "2.0/UIMatch/Prefabs/UIMatchTeam";
    public const string UIMatchCountdown = "2.0/UIMatch/Prefabs/UIMatchCountdown";
    public const string UIMatchConfirm = "2.0/UIMatch/Prefabs/UIMatchConfirm";
    public const string UIMail = "2.0/UIMail/Prefabs/UIMail";
    public const string UINotice = "2.0/UINotice/Prefabs/UINotice";
    /// <summary>
    /// Neither the first folder nor the one before the name is like those of its neighbours, so a
    /// path can't be worked out from the class name.
    /// </summary>
    public const string UIActivity = "Bundles/UI/Activity/View/UIActivity";
    public const string UIPlayerInfo = "2.0/UIPlayerInfo/Prefabs/UIPlayerInfo";
    public const string UIRanking = "2.0/UIRanking/Prefabs/UIRanking";
    public const string UIRoleMain = "2.0/UIRoleMain/Prefabs/UIRoleMain";
    public const string UIShop = "2.0/UIShop/Prefabs/UIShop";
    public const string UIBadge = "2.0/UIBadge/Prefabs/UIBadge";
    public const string UIShopChestDetail = "2.0/UIShop/Prefabs/UIShopChestDetail";
    public const string UISocialization = "2.0/UISocialization/Prefabs/UISocialization";
    /// <summary>
    /// Also where a jump ends whose number GetJumpView doesn't know: 5 or 0, for example, leads
    /// here instead of failing.
    /// </summary>
    public const string UIMain = "2.0/UIMain/Prefabs/UIMain";
    public const string UIBroadcast = "2.0/UIMain/Prefabs/UIBroadcast";
    public const string UINewbieGuide = "2.0/UINewbieGuide/UINewbieGuide";
    public const string UIGetNewRole = "2.0/UICommon/Prefabs/UIGetNewRole";
    public const string UIGetNewBox = "2.0/UICommon/Prefabs/UIGetNewBox";
    public const string UIFightResultAward = "2.0/UIFight/Prefabs/UIFightResultAward";
    public const string UIAchieve = "2.0/UIAchieve/Prefabs/UIAchieve";
    public const string UIMatchRoom = "2.0/UIMatch/Prefabs/UIMatchRoom";
    public const string UIBattlePass = "2.0/UIBattlePass/Prefabs/UIBattlePass";
    /// <summary>
    /// In this constant and the next three the field name differs from the last part of the path.
    /// Of goes by the field name: a class UIBattlePassChallengeDetail finds this path, but one
    /// called UIMessageBoxBattlePassDetail, like the template, would only get its own name back.
    /// </summary>
    public const string UIBattlePassChallengeDetail = "2.0/UIBattlePass/Prefabs/UIMessageBoxBattlePassDetail";
    public const string UIBattlePassBuyClassLevel = "2.0/UIBattlePass/Prefabs/UIMessageBoxBuySeasonClassLevel";
    public const string UIBattlePassBuySeasonVIP = "2.0/UIBattlePass/Prefabs/UIMessageBoxBuySeasonVip";
    public const string UIBattlePassRewardPreview = "2.0/UIBattlePass/Prefabs/UIMessageBoxRewardPreview";
    /// <summary>
    /// Of doesn't look at base classes. A dialog derived from UIMessageBox that has no constant
    /// gets its own class name, not this path.
    /// </summary>
    public const string UIMessageBox = "2.0/UIMessageBox/Prefabs/UIMessageBox";
    public const string UIMessageBoxAdvertisement = "2.0/UIMessageBox/Prefabs/UIMessageBoxAdvertisement";
    public const string UIMessageBoxButtonTip = "2.0/UIMessageBox/Prefabs/UIMessageBoxButtonTip";
    public const string UIMessageBoxBuy = "2.0/UIMessageBox/Prefabs/UIMessageBoxBuy";
    public const string UIMessageBoxBuyCloth = "2.0/UIMessageBox/Prefabs/UIMessageBoxBuyCloth";
    public const string UIMessageBoxBuyEmoticon = "2.0/UIMessageBox/Prefabs/UIMessageBoxBuyEmoticon";
    public const string UIMessageBoxBuyPuppet = "2.0/UIMessageBox/Prefabs/UIMessageBoxBuyPuppet";
    public const string UIMessageBoxCard = "2.0/UIMessageBox/Prefabs/UIMessageBoxCard";
    public const string UIMessageBoxQueue = "2.0/UIMessageBox/Prefabs/UIMessageBoxQueue";
    public const string UIMessageBoxChangeHeadIcon = "2.0/UIMessageBox/Prefabs/UIMessageBoxChangeHeadIcon";
    public const string UIMessageBoxChangeSign = "2.0/UIMessageBox/Prefabs/UIMessageBoxChangeSign";
    public const string UIMessageBoxChangeSex = "2.0/UIMessageBox/Prefabs/UIMessageBoxChangeSex";
    public const string UIMessageBoxSetting = "2.0/UIMessageBox/Prefabs/UIMessageBoxSetting";
    public const string UIMessageBoxSharePlatform = "2.0/UIMessageBox/Prefabs/UIMessageBoxSharePlatform";
    public const string UIMessageBoxCombineItem = "2.0/UIMessageBox/Prefabs/UIMessageBoxCombineItem";
    public const string UIMessageBoxCombinePuppet = "2.0/UIMessageBox/Prefabs/UIMessageBoxCombinePuppet";
    public const string UIMessageBoxDeleteMail = "2.0/UIMessageBox/Prefabs/UIMessageBoxDeleteMail";
    public const string UIMessageBoxDownload = "2.0/UIMessageBox/Prefabs/UIMessageBoxDownload";
    /// <summary>
    /// This dialog and UIMessageBoxFindFriend lie in the folder of UISocialization, unlike the
    /// message boxes around them.
    /// </summary>
    public const string UIMessageBoxEachFollow = "2.0/UISocialization/Prefabs/UIMessageBoxEachFollow";
    public const string UIMessageBoxFindFriend = "2.0/UISocialization/Prefabs/UIMessageBoxFindFriend";
    public const string UIMessageBoxFreeCard = "2.0/UIMessageBox/Prefabs/UIMessageBoxFreeCard";
    public const string UIMessageBoxGainCard = "2.0/UIMessageBox/Prefabs/UIMessageBoxGainCard";
    public const string UIMessageBoxLocation = "2.0/UIMessageBox/Prefabs/UIMessageBoxLocation";
    public const string UIMessageBoxLogin = "2.0/UIMessageBox/Prefabs/UIMessageBoxLogin";
    public const string UIMessageBoxSDKLoginStartGame = "2.0/UIMessageBox/Prefabs/UIMessageBoxSDKLoginStartGame";
    public const string UIMessageBoxBadgePage = "2.0/UIMessageBox/Prefabs/UIMessageBoxBadgePage";
    public const string UIMessageBoxNotice = "2.0/UIMessageBox/Prefabs/UIMessageBoxNotice";
    public const string UIMessageBoxProp = "2.0/UIMessageBox/Prefabs/UIMessageBoxProp";
    public const string UIMessageBoxProvince = "2.0/UIMessageBox/Prefabs/UIMessageBoxProvince";
    public const string UIMessageBoxQuickChat = "2.0/UIMessageBox/Prefabs/UIMessageBoxQuickChat";
    public const string UIMessageBoxRadar = "2.0/UIMessageBox/Prefabs/UIMessageBoxRadar";
    public const string UIMessageBoxRecord = "2.0/UIMessageBox/Prefabs/UIMessageBoxRecord";
    public const string UIMessageBoxRename = "2.0/UIMessageBox/Prefabs/UIMessageBoxRename";
    public const string UIMessageBoxRenameBadgePage = "2.0/UIMessageBox/Prefabs/UIMessageBoxRenameBadgePage";
    public const string UIMessageBoxReward = "2.0/UIMessageBox/Prefabs/UIMessageBoxReward";
    public const string UIMessageBoxSell = "2.0/UIMessageBox/Prefabs/UIMessageBoxSell";
    public const string UIMessageBoxShake = "2.0/UIMessageBox/Prefabs/UIMessageBoxShake";
    public const string UIMessageBoxSupport = "2.0/UIMessageBox/Prefabs/UIMessageBoxSupport";
    public const string UIMessageBoxSystemStatus = "2.0/UIMessageBox/Prefabs/UIMessageBoxSystemStatus";
    /// <summary>
    /// UIMessageTip.Instance creates this template itself and keeps the result. The template must
    /// carry a UIMessageTip component, as the component is used there without a check.
    /// </summary>
    public const string UIMessageTip = "2.0/UIMessageBox/Prefabs/UIMessageTip";
    public const string UIMessageBoxToast = "2.0/UIMessageBox/Prefabs/UIMessageBoxToast";
    public const string UIMessageBoxTrumpet = "2.0/UIMessageBox/Prefabs/UIMessageBoxTrumpet";
    public const string UIMessageBoxWarning = "2.0/UIMessageBox/Prefabs/UIMessageBoxWarning";
    public const string UIMessageBoxAchieve = "2.0/UIMessageBox/Prefabs/UIMessageBoxAchieve";
    public const string UIMessageBoxSharedAndInvitation = "2.0/UIMessageBox/Prefabs/UIMessageBoxSharedAndInvitation";
    public const string UIMessageBoxShared = "2.0/UIMessageBox/Prefabs/UIMessageBoxShared";
    public const string UIMessageBoxLocalPractice = "2.0/UIMessageBox/Prefabs/UIMessageBoxLocalPractice";
    public const string UIMessageBoxRankInherit = "2.0/UIMessageBox/Prefabs/UIMessageBoxRankInherit";
    public const string UIMessageBoxGetStrength = "2.0/UIMessageBox/Prefabs/UIMessageBoxGetStrength";
    public const string UIMessageBoxRankAward = "2.0/UIMessageBox/Prefabs/UIMessageBoxRankAward";
    public const string UIMessageBoxFollow = "2.0/UIMessageBox/Prefabs/UIMessageBoxFollow";

    /// <summary>
    /// Public leaves out this private field, and IsLiteral lets only constants through, since
    /// GetRawConstantValue throws for other fields. The cast demands strings: a public const int
    /// here would make the initializer throw, and with it the first use of All or Of. Field names
    /// are unique within a class, so ToDictionary meets no key twice. The constants themselves can
    /// be read without this running.
    /// </summary>
    static readonly Dictionary<string, string> byClass = typeof(UINames).GetFields(BindingFlags.Public | BindingFlags.Static)
        .Where(field => field.IsLiteral).ToDictionary(field => field.Name, field => (string)field.GetRawConstantValue()!);

    /// <summary>
    /// The paths, not the field names. Two constants with the same path would both be counted,
    /// since only the keys are unique.
    /// </summary>
    public static IReadOnlyCollection<string> All => byClass.Values;

    /// <summary>The constant that is called like the class of a dialog.</summary>
    public static string Of(Type dialog) => byClass.GetValueOrDefault(dialog.Name, dialog.Name);

    /// <summary>The screen behind a challenge's link. The links themselves go by TaskJump, up to the right page.</summary>
    public static string GetJumpView(int jumpUI) => jumpUI switch
    {
        3 or 4 or 6 => UIFightChoose,
        8 => UIShop,
        9 => UIMessageBoxSharedAndInvitation,
        _ => UIMain,
    };
}
