using Knockabout.Data.Tables;
using Knockabout.Engine;
using Knockabout.Engine.Drawing;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Events;
using PuppetView = Knockabout.Engine.Drawing.PuppetView;

namespace Knockabout.Match.Actor;

/// <summary>Dresses the puppet that it sits on: a skin for each place, and where there is none the puppet's own.</summary>
public sealed class CostumeDummyPoints : Component
{
    static readonly SkinSubTypes[] things = [SkinSubTypes.Decorate_Head, SkinSubTypes.Decorate_Face, SkinSubTypes.Decorate_Handing, SkinSubTypes.Special_Extra];

    readonly Dictionary<SkinSubTypes, RoleSkin> equipped = [];
    Role? role;

    /// <summary>What it was dressed in, without its own clothes.</summary>
    public IReadOnlyCollection<RoleSkin> GetEquipedSkins => equipped.Values;

    /// <param name="skins">By place; without any the puppet wears its own clothes. A jacket is no hat, whoever sends it as one.</param>
    public static void EquipAllSkins(SceneObject? puppet, IReadOnlyDictionary<SkinSubTypes, int>? skins, int roleID)
    {
        if (puppet?.Get<CostumeDummyPoints>() is not { } costume) return;
        costume.SetDefaultByRoleID(roleID);
        foreach (var (place, id) in skins ?? new Dictionary<SkinSubTypes, int>())
            if (RoleSkinStaticData.GetRoleSkinByID(id) is { } skin && skin.SubType == place) costume.equipped[place] = skin;
        costume.Dress();
    }

    public static void EquipAllSkins(SceneObject? puppet, PuppetSkinView? skins, int roleID) =>
        EquipAllSkins(puppet, Clothes.PuppetSkinViewToFullSkinDic(skins), roleID);

    /// <summary>Nothing puts the place back to the puppet's own.</summary>
    public static void EquipSkin(SceneObject? puppet, SkinSubTypes place, RoleSkin? skin)
    {
        if (puppet?.Get<CostumeDummyPoints>() is not { } costume || costume.equipped.GetValueOrDefault(place) == skin) return;
        if (skin is null) costume.equipped.Remove(place);
        else costume.equipped[place] = skin;
        costume.Dress();
        if (place == SkinSubTypes.Facade_Head) FightEvents.OnFacadeHeadChanged?.Invoke();
    }

    /// <summary>Leaves the first puppet at or below that object in its own clothes.</summary>
    public static void UnequipAll(SceneObject? thing)
    {
        if (thing?.GetInChildren<CostumeDummyPoints>(includeInactive: true) is { role: { } role } costume) costume.SetDefaultByRoleID(role.ID);
    }

    public void SetDefaultByRoleID(int roleID)
    {
        role = RoleStaticData.GetRoleByID(roleID);
        equipped.Clear();
        Dress();
    }

    void Dress()
    {
        if (role is null)
        {
            Log.Error("这个躯体不属于任何玩偶 ，不能进行操作");
            return;
        }
        Get<PuppetView>()!.Look = new PuppetLook
        {
            Head = Path(SkinSubTypes.Facade_Head), Fur = Path(SkinSubTypes.Facade_Skin),
            Top = Path(SkinSubTypes.Costume_Upper), Bottom = Path(SkinSubTypes.Costume_Lower),
            Things = [.. things.Select(place => equipped.GetValueOrDefault(place)).OfType<RoleSkin>().Select(Hang)],
        };
    }

    /// <summary>Who wears another's head wears hats and glasses as that puppet does.</summary>
    WornThing Hang(RoleSkin thing)
    {
        var wearer = thing.SubType == SkinSubTypes.Decorate_Handing ? role
            : RoleStaticData.RoleList.FirstOrDefault(other => RoleSkinStaticData.CheckIsDefaultSkinOf(SkinAt(SkinSubTypes.Facade_Head), other)) ?? role;
        return SkinModelData.GetOffsetInfo(wearer!.ID, thing.ID) is { } place ? new(thing.skinPath, place.Bone, place.Matrix) { PressesDown = place.other } : new(thing.skinPath);
    }

    string Path(SkinSubTypes place) => SkinAt(place)?.skinPath ?? "";

    RoleSkin? SkinAt(SkinSubTypes place) =>
        equipped.GetValueOrDefault(place) ?? RoleSkinStaticData.GetRoleSkinByID(RoleSkinStaticData.GetDefaultSkinOfRole(role, place));
}
