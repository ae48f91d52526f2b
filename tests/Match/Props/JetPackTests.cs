using System.Numerics;
using Knockabout.Data.Tables;
using Knockabout.Engine.Physics;
using Knockabout.Match.Events;

namespace Knockabout.Match.Tests.Props;

public sealed class JetPackTests : PropTest
{
    /// <summary>On the main button.</summary>
    string shown = "";

    [Fact]
    public void A_jet_pack_lifts_who_wears_it()
    {
        Use(30500);
        Run(0.5f);
        puppet.HumanActorAction1Down();
        Run(0.1f);
        puppet.HumanActorAction1Up();
        Run(2);
        Assert.InRange(puppet._interactionSystem.hips.Position.Y, 1.8f, 4);
    }

    /// <summary>It used to roll about in the air.</summary>
    [Fact]
    public void The_pack_with_mines_carries_its_flier_flat_and_head_first()
    {
        var body = puppet._interactionSystem;
        Use(130500);
        Run(1);
        var ahead = body.GetBodyFront().Flat.Unit;
        puppet.JetPackBoosting = true;
        Run(1);
        float widest = 0;
        Run(1, () => widest = MathF.Max(widest, Directions.DegreesBetween(body.GetBodyUp(), ahead)));
        Assert.InRange(widest, 0, 30);
        Assert.InRange(Directions.DegreesBetween(body.GetBodyFront(), -Vector3.UnitY), 0, 30);
    }

    /// <summary>For as long as it was worn the head hung back and looked at the sky.</summary>
    [Fact]
    public void Whoever_walks_about_with_a_jet_pack_looks_ahead()
    {
        Use(30500);
        Run(4);
        Assert.InRange(Directions.DegreesBetween(puppet._interactionSystem.head.Up, puppet._interactionSystem.lookDirection), 0, 25);
    }

    /// <summary>Or nobody could throw it any more once the pack is switched off or burnt out.</summary>
    [Fact]
    public void A_bomb_keeps_the_main_button_from_a_pack_with_mines()
    {
        string mines = ButtonAfter(130500), bomb = ButtonAfter(10100);
        puppet.JetPackBoosting = true;
        puppet.JetPackBoosting = false;
        puppet.RemoveStatus(BaseStatus.ssChangeKeyMapButtonMain);
        string kept = shown;
        puppet.RemoveStatus(BaseStatus.bsPrepareThrowProp);
        string after = shown;
        Assert.Equal((bomb, mines), (kept, after));
        Assert.NotEqual(mines, bomb);
    }

    /// <summary>Or whoever took it meanwhile stands there with a launcher that can't be shot.</summary>
    [Fact]
    public void A_jet_pack_that_is_off_leaves_a_launcher_its_button()
    {
        Use(30500);
        Run(1);
        Use(30900);
        Run(0.5f);
        puppet.RemoveStatus(BaseStatus.ssJetPack);
        Run(0.5f);
        Assert.False(puppet.WearsJetPack);
        Assert.Equal(11501, puppet.GetAlternativeSkillInfo(BaseStatus.ssChangeKeyMapButtonMain)?.alternativeSkillID);
    }

    [Fact]
    public void A_hammer_has_the_main_button_once_the_pack_with_mines_is_off()
    {
        string mines = ButtonAfter(130500), both = ButtonAfter(30100);
        puppet.RemoveStatus(BaseStatus.ssJetPackS);
        Run(0.2f);
        Assert.Equal(mines, both);
        Assert.Contains("swing-hammer", shown);
    }

    /// <summary>As winners do, who are lined up: it hummed on while they cheered.</summary>
    [Fact]
    public void A_jet_pack_falls_silent_when_its_flier_gets_a_new_body()
    {
        bool hums = false;
        GameEvents.onPlayerJetPackBoosting += Hear;
        Use(30500);
        Run(0.5f);
        puppet.JetPackBoosting = true;
        Assert.True(hums);
        puppet.Owner.Active = false;
        GameEvents.onPlayerJetPackBoosting -= Hear;
        Assert.False(hums);

        void Hear(uint group, string player, bool isOn) => hums = isOn;
    }

    string ButtonAfter(int prop)
    {
        FightEvents.ChangeFightButton = (button, look) => shown = button == BaseStatus.ssChangeKeyMapButtonMain ? look : shown;
        Use(prop);
        Run(0.5f);
        return shown;
    }

    public override void Dispose()
    {
        FightEvents.ChangeFightButton = null;
        base.Dispose();
    }
}
