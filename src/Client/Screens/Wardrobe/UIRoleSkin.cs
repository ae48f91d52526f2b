using Knockabout.Client.Link;
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Helpers;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;

namespace Knockabout.Client.Screens;

/// <summary>Dressing: what is clicked is tried on at once; paying and keeping come later.</summary>
public sealed class UIRoleSkin : UISubView
{
    /// <summary>The rows of places below the tabs "fur", "clothes" and "extras"; outfits have none.</summary>
    static readonly SkinSubTypes[][] groups =
    [
        [],
        [SkinSubTypes.Facade_Head, SkinSubTypes.Facade_Skin],
        [SkinSubTypes.Costume_Lower, SkinSubTypes.Costume_Upper],
        [SkinSubTypes.Decorate_Face, SkinSubTypes.Decorate_Head, SkinSubTypes.Decorate_Handing],
    ];

    const int Extras = 3, SecondsToReadWhy = 5;

    /// <summary>The tab that stands for each group; the first is that of the outfits.</summary>
    static readonly int[] tabs = [1, 4, 2, 3];

    public ButtonToggle?[] tabToggle = [];
    public SkinTypeTopToggle?[] topTogglesGo = [];
    public UIRoleSkinItem originalItem = null!;
    public UIScroll listParent = null!;
    public SceneObject skinActionGo = null!;
    public UIButton buyBtn = null!;
    public UIButton saveBtn = null!;
    public UIButton resetBtn = null!;
    public UIRoleUnlockStatus roleUnlockStatus = null!;

    // Red dots
    public SceneObject suitNode = null!;
    public SceneObject skinColorNode = null!;
    public SceneObject upCostumeNode = null!;
    public SceneObject downCostumeNode = null!;
    public SceneObject headNode = null!;
    public SceneObject faceNode = null!;
    public SceneObject hangingNode = null!;

    /// <summary>On the tabs of the groups, whose own places are out of sight while another one is open.</summary>
    public SceneObject?[] groupNodes = [];

    readonly Dictionary<(SkinTypes, SkinSubTypes), BaseNode> dots = [];

    UIRows<UIRoleSkinItem>? cells;

    /// <summary>What is tried on, with the puppet's own clothes where it wears nothing else.</summary>
    Dictionary<SkinSubTypes, int> look = [];

    SkinSubTypes place = SkinSubTypes.Decorate_Head;

    static Role Role => UIRoleData.CachedRole!;

    static UIPlayRoleSkinsData Skins => UIPlayerData.RoleSkinData;

    protected override void OnCreate()
    {
        JoinDots(SkinTypes.Suit, suitNode, (SkinSubTypes.Suit, suitNode));
        JoinDots(SkinTypes.Facade, groupNodes[1]!, (SkinSubTypes.Facade_Skin, skinColorNode));
        JoinDots(SkinTypes.Costume, groupNodes[2]!, (SkinSubTypes.Costume_Upper, upCostumeNode), (SkinSubTypes.Costume_Lower, downCostumeNode));
        JoinDots(SkinTypes.Decorate, groupNodes[3]!, (SkinSubTypes.Decorate_Head, headNode), (SkinSubTypes.Decorate_Face, faceNode), (SkinSubTypes.Decorate_Handing, hangingNode));
    }

    /// <summary>Begins where something can be sewn, or lies new: an outfit before its pieces.</summary>
    public void Open()
    {
        look = Saved();
        var news = Skins.GetNotOwnSkinListByRole(Role).Find(UIPlayRoleSkinsData.CheckSkinCanCombine)
            ?? Skins.GetNewSkinListByRole(Role).Select(skin => skin.GetStaticData!).MaxBy(skin => skin.SubType == SkinSubTypes.Suit);
        GoTo(news?.SubType ?? place);
    }

    /// <summary>What is the player's own looks as if it stayed on. That a mere trial ends surprises nobody.</summary>
    public void Leave()
    {
        if (skinActionGo.Active && saveBtn.Interactable && Unpaid().Count == 0) UIMessageBoxToast.Show("Wear_Off");
        look = [];
    }

    /// <summary>Not kept: the puppet is again as it came.</summary>
    protected override void OnDisable()
    {
        Listen(false);
        if (UIRoleData.CachedRole is not null) CostumeDummyPoints.EquipAllSkins(UIEvents.OnGetCurrentPuppet?.Invoke(), UIRoleData.CachedPuppet?.skins, Role.ID);
    }

    /// <summary>What was tried on is still on after a puppet that has moved in meanwhile has introduced itself.</summary>
    protected override void OnEnable()
    {
        Listen(true);
        if (look.Count > 0) Dress();
    }

    /// <summary>Some prices are for a season only.</summary>
    void Listen(bool isOn)
    {
        HubExtensions.Hook(ref UIEvents.OnUserItemsChanged, Refresh, isOn);
        HubExtensions.Hook(ref UIEvents.OnBuyDataListChanged, Refresh, isOn);
    }

    static Dictionary<SkinSubTypes, int> Saved()
    {
        var worn = UIRoleData.CachedPuppet?.SkinsClone() ?? Clothes.PuppetSkinViewToFullSkinDic((PuppetSkinView?)null);
        foreach (var (at, id) in worn.ToList())
            if (id == 0) worn[at] = Own(at);
        return worn;
    }

    /// <summary>Can be worn for a while, and still be had for good.</summary>
    static bool IsLent(int skin) => Skins.GetRoleSkinBySkinID(skin) is { IsFreeCard: true };

    static int Own(SkinSubTypes at) => RoleSkinStaticData.GetDefaultSkinOfRole(Role, at);

    static bool IsOwned(int skin) => skin == 0 || Skins.GetRoleSkinBySkinID(skin) is { CanUse: true } || RoleSkinStaticData.CheckIsDefaultSkinOf(RoleSkinStaticData.GetRoleSkinByID(skin), Role);

    /// <summary>Turns the tabs to that place.</summary>
    void GoTo(SkinSubTypes target)
    {
        int group = Array.FindIndex(groups, places => places.Contains(target));
        if (group < 0) group = 0;
        place = group == 0 ? SkinSubTypes.Suit : target;
        tabToggle[tabs[group]]!.isOn = true;
        for (int i = 1; i < topTogglesGo.Length; i++)
            if (topTogglesGo[i] is { } row) row.Owner.Active = i == group;
        if (group > 0) topTogglesGo[group]!.topToggles[Array.IndexOf(groups[group], target)].isOn = true;
        Refresh();
        listParent.NormalizedPosition = System.Numerics.Vector2.UnitY;
        cells!.Reveal(cell => cell.IsWorn);
    }

    void Turn(bool isOn, SkinSubTypes target)
    {
        if (isOn && target != place) GoTo(target);
    }

    void OnSuitToggleChanged(bool isOn) => Turn(isOn, SkinSubTypes.Suit);

    void OnClothToggleChanged(bool isOn) => TurnGroup(isOn, 2);

    void OnDecorationToggleChanged(bool isOn) => TurnGroup(isOn, Extras);

    void OnApperanceToggleChanged(bool isOn) => TurnGroup(isOn, 1);

    void TurnGroup(bool isOn, int group)
    {
        if (isOn && !groups[group].Contains(place)) GoTo(groups[group][1]);
    }

    void OnSkinColorToggleChanged(bool isOn) => Turn(isOn, SkinSubTypes.Facade_Skin);

    void OnHairToggleChanged(bool isOn) => Turn(isOn, SkinSubTypes.Facade_Head);

    void OnUpperBodyToggleChanged(bool isOn) => Turn(isOn, SkinSubTypes.Costume_Upper);

    void OnDownBodyToggleChanged(bool isOn) => Turn(isOn, SkinSubTypes.Costume_Lower);

    void OnHeadToggleChanged(bool isOn) => Turn(isOn, SkinSubTypes.Decorate_Head);

    void OnFaceToggleChanged(bool isOn) => Turn(isOn, SkinSubTypes.Decorate_Face);

    void OnHangingToggleChanged(bool isOn) => Turn(isOn, SkinSubTypes.Decorate_Handing);

    void Refresh()
    {
        if (UIRoleData.CachedRole is null) return;
        var fitting = Skins.GetSkinListBySubType(RoleSkinStaticData.SkinSubTypeFromUITypeToDataType(place))
            .Where(skin => RoleSkinStaticData.CheckCanUseThisBody(skin, Role) && (skin.Unlock != UnlockTypes.FollowRole || IsOwned(skin.ID)))
            .OrderBy(skin => UIPlayRoleSkinsData.CheckSkinCanCombine(skin) && !IsOwned(skin.ID) ? 0 : IsOwned(skin.ID) ? 1 : 2).ThenBy(skin => skin.quality).ToList();
        (cells ??= new(originalItem)).Fill(fitting, (cell, skin) => cell.Open(skin, IsOwned(skin.ID) && !IsLent(skin.ID), IsWorn(skin), TryOn, Sew, PutOn));
        ShowNodes();

        bool isHere = UIRoleData.CachedPuppet is { CanUse: true };
        skinActionGo.Active = isHere;
        roleUnlockStatus.Open(Role, UIRoleData.CachedPuppet);
        if (isHere) roleUnlockStatus.Owner.Active = false;
        buyBtn.Owner.Active = Unpaid().Values.Select(RoleSkinStaticData.GetRoleSkinByID).OfType<RoleSkin>().Any(skin => HowToGet.Of(skin).IsSold);
        saveBtn.Interactable = resetBtn.Interactable = !Saved().OrderBy(part => part.Key).SequenceEqual(look.OrderBy(part => part.Key));
    }

    /// <summary>A new outfit is one thing, whatever belongs to it.</summary>
    void ShowNodes()
    {
        foreach (var ((type, at), dot) in dots)
            dot.SetValue(Skins.GetNewSkinCountByType(Role, type, at) > 0 || Skins.GetCanCombineSkinByRoleAndType(Role, at) > 0);
    }

    /// <summary>News in any of the places also lights the tab that leads there.</summary>
    void JoinDots(SkinTypes type, SceneObject tab, params ReadOnlySpan<(SkinSubTypes At, SceneObject Badge)> places)
    {
        var above = new BaseNode(tab.Name, false);
        above.BindUI(tab);
        foreach (var (at, badge) in places)
        {
            var dot = dots[(type, at)] = new(badge.Name, false);
            dot.BindUI(badge);
            above.AddChild(dot);
        }
    }

    /// <summary>An outfit by its pieces.</summary>
    static List<RoleSkin> Pieces(RoleSkin skin) => skin.SubType == SkinSubTypes.Suit ? RoleSkinStaticData.GetSuitRoleSkinList(skin) : [skin];

    bool IsWorn(RoleSkin skin) => IsPartOf(look, skin);

    public static bool IsPartOf(IReadOnlyDictionary<SkinSubTypes, int> look, RoleSkin skin) =>
        Pieces(skin) is { Count: > 0 } pieces && pieces.TrueForAll(piece => look.GetValueOrDefault(piece.SubType) == piece.ID);

    /// <summary>What is worn already comes off, but for the puppet's own fur and clothes. An outfit goes on without other hats and glasses.</summary>
    void TryOn(RoleSkin skin)
    {
        Skins.DeleteNewSkinList([skin, .. RoleSkinStaticData.GetInheritRoleSkinList(skin)]);
        bool isWorn = IsWorn(skin);
        if (isWorn && Own(skin.SubType) == skin.ID) UIMessageBoxToast.Show("Skin_001");
        if (skin.SubType == SkinSubTypes.Suit && !isWorn)
            foreach (var extra in groups[Extras]) look[extra] = Own(extra);
        foreach (var piece in Pieces(skin)) look[piece.SubType] = isWorn ? Own(piece.SubType) : piece.ID;
        Dress();
    }

    void Dress()
    {
        CostumeDummyPoints.EquipAllSkins(UIEvents.OnGetCurrentPuppet?.Invoke(), look, Role.ID);
        Refresh();
    }

    /// <summary>Patches become the thing, and the puppet has it on.</summary>
    void Sew(RoleSkin skin)
    {
        if (skin.Pieces is not { } pieces) return;
        UIMessageBoxCombineItem.Show(pieces.ItemID, skin.skinName, pieces.Count, answer =>
        {
            if (answer != DialogResult.Confirm) return;
            Lobby.Ask<CombinePieceResponse>(this, new CombinePieceRequest { CombineType = CombineType.Puppetskin, Id = skin.ID }, _ => PutOn(skin));
        });
    }

    /// <summary>Whoever has just got something wants to see it on, and to keep it on.</summary>
    void PutOn(RoleSkin skin)
    {
        if (!IsWorn(skin)) TryOn(skin);
        else Refresh();
        cells!.Follow(cell => cell.IsWorn);
        Save();
    }

    Dictionary<SkinSubTypes, int> Unpaid() => look.Where(part => !IsOwned(part.Value)).ToDictionary();

    void OnClickResetBtn()
    {
        look = Saved();
        Dress();
    }

    void OnClickBuyBtn() => UIMessageBoxBuyCloth.Show(Unpaid(), isBought =>
    {
        Refresh();
        if (!isBought) return;
        cells!.Reveal(cell => cell.IsWorn); // what is one's own stands first
        Save();
    }, Sew);

    /// <summary>Whoever thinks better of buying an outfit hasn't taken off their hat for it.</summary>
    void OnClickSaveBtn()
    {
        if (Unpaid().Count > 0) OnClickBuyBtn();
        else Save();
    }

    /// <summary>
    /// What is the player's own; anything else is only tried on. The puppet's own clothes are no choice: they are written as nothing.
    /// A puppet that hasn't moved in keeps nothing yet, not even what was just bought.
    /// </summary>
    void Save()
    {
        if (UIRoleData.CachedPuppet is null)
        {
            UIMessageBoxToast.Show(UIUtilities.Say("Wear_Later", UITexts.Say(Role.roleName)), SecondsToReadWhy);
            return;
        }
        var saved = Saved();
        var chosen = look.ToDictionary(part => part.Key, part => IsOwned(part.Value) ? part.Value : saved.GetValueOrDefault(part.Key));
        foreach (var (at, id) in chosen.ToList())
            if (id == Own(at)) chosen[at] = 0;
        Lobby.Ask<SavePuppetSkinResponse>(this, new SavePuppetSkinRequest { PuppetSdtId = Role.ID, SkinView = Clothes.PuppetSkinViewToFullSkinDic(chosen) }, _ =>
        {
            // Whoever dresses their star wants to fight as it, and not once more as last time's visitor.
            if (Role.ID == UIPlayerData.BaseData.ShowPuppet) PlayerPrefsManager.LastPuppet = Role.ID;
            UIEvents.OnNpcStatusChanged?.Invoke("idle");
            UIEvents.OnNpcStatusChanged?.Invoke("born");
        }, Refresh);
    }
}

/// <summary>The places that a tab of the clothes holds.</summary>
public sealed class SkinTypeTopToggle : Component
{
    public ButtonToggle[] topToggles = [];
}
