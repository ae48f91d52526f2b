/*
 * Dresses a bare scene object through the static calls of CostumeDummyPoints and reads back the
 * PuppetLook that its PuppetView then holds. Skins are named by their IDs in the game's tables, so
 * the expected paths and offsets depend on that data. xUnit builds the class anew for each test,
 * so no puppet inherits clothes from another.
 */
using System.Numerics;
using Knockabout.Data.Tables;
using Knockabout.Engine.Drawing;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Protocol;
using PuppetView = Knockabout.Engine.Drawing.PuppetView;

namespace Knockabout.Match.Tests.Actor;

public sealed class CostumeTests : FreshGame
{
    const int Rusk = 10001, Shabao = 10006, Crown = 100501, HeadOfShabao = 100106;

    readonly SceneObject puppet = SceneTree.Create("puppet");

    public CostumeTests()
    {
        puppet.Add<PuppetView>();
        puppet.Add<CostumeDummyPoints>();
    }

    [Fact]
    public void An_empty_place_shows_the_puppets_own_clothes_and_a_hat_comes_off_for_good()
    {
        CostumeDummyPoints.EquipAllSkins(puppet, new Dictionary<SkinSubTypes, int> { [SkinSubTypes.Decorate_Head] = Crown }, Rusk);
        Assert.Equal("Puppets/Heads/Rusk", Look.Head);
        Assert.Equal("Puppets/Things/crown", Assert.Single(Look.Things).Path);
        CostumeDummyPoints.EquipSkin(puppet, SkinSubTypes.Decorate_Head, null);
        Assert.Empty(Look.Things);
    }

    /// <summary>Whoever sent a jacket as a hat used to be invisible for all others.</summary>
    [Fact]
    public void What_belongs_elsewhere_is_left_away()
    {
        // Each of the three IDs sits in a field of another kind, so all have to be dropped: the
        // head stays Rusk's own and no thing appears.
        CostumeDummyPoints.EquipAllSkins(puppet, new PuppetSkinView { Decoration1 = HeadOfShabao, Decoration2 = Crown, Body1 = Crown }, Rusk);
        Assert.Equal(("Puppets/Heads/Rusk", 0), (Look.Head, Look.Things.Length));
    }

    [Fact]
    public void Everything_that_was_put_on_comes_off_at_once()
    {
        var stand = SceneTree.Create("stand");
        puppet.SetParent(stand);
        CostumeDummyPoints.EquipAllSkins(puppet, new Dictionary<SkinSubTypes, int> { [SkinSubTypes.Decorate_Head] = Crown, [SkinSubTypes.Facade_Head] = HeadOfShabao }, Rusk);
        Assert.Equal([Crown, HeadOfShabao], puppet.Get<CostumeDummyPoints>()!.GetEquipedSkins.Select(skin => skin.ID));
        // The call gets the parent, not the puppet, so it has to find the costume further down the
        // tree.
        CostumeDummyPoints.UnequipAll(stand);
        Assert.Equal(("Puppets/Heads/Rusk", 0), (Look.Head, Look.Things.Length));
    }

    [Fact]
    public void A_hat_sits_as_the_table_says_for_the_head_that_is_worn()
    {
        CostumeDummyPoints.EquipAllSkins(puppet, new Dictionary<SkinSubTypes, int> { [SkinSubTypes.Decorate_Head] = Crown }, Rusk);
        Assert.Equal(SkinModelData.GetOffsetInfo(Rusk, Crown)!.pos, Place);
        // Just the head changes here, yet the crown has to move, because its offset is looked up
        // by head and hat together.
        CostumeDummyPoints.EquipSkin(puppet, SkinSubTypes.Facade_Head, RoleSkinStaticData.GetRoleSkinByID(HeadOfShabao));
        Assert.Equal(SkinModelData.GetOffsetInfo(Shabao, Crown)!.pos, Place);
        // Offsets of zero would satisfy both comparisons above.
        Assert.NotEqual(0, Place.X);
    }

    PuppetLook Look => puppet.Get<PuppetView>()!.Look;

    Vector3 Place => Look.Things[0].Place!.Value.Translation;
}
