/*
 * Runs the results stage. OnUpdate lifts three cubes by itself for two seconds and then turns on
 * FX, while UIBalance calls Show to dress the winners and, after a win with puppets left to
 * unlock, ShowNewPlayer to reveal the next one and move the camera there.
 */
using System.Numerics;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;

namespace Knockabout.Client.Screens;

/// <summary>The stage of the results: crates that rise with the first three, and a place for a new puppet.</summary>
public sealed class BattleBalance : Component
{
    const float SecondsToRise = 2;
    const int PartyRole = 10020;

    /// <summary>Metres a second.</summary>
    static readonly float[] speeds = [1.5f, 1, 0.5f];

    static readonly Vector3 besideNewPlayer = new(14.96f, 2.15f, -5.96f);

    public SceneObject Cube1 = null!;
    public SceneObject Cube2 = null!;
    public SceneObject Cube3 = null!;
    public SceneObject FX = null!;
    public SceneObject NewPlayer = null!;
    public SceneObject NewPlayerFX = null!;
    public SceneObject[] winners = [];

    float _time;

    /// <summary>By their places.</summary>
    public void Show(IEnumerable<PuppetSkinView?> looks)
    {
        foreach (var (puppet, look) in winners.Zip(looks)) Dress(puppet, look);
    }

    public void ShowNewPlayer()
    {
        NewPlayer.Active = NewPlayerFX.Active = true;
        // Needs PartyProgress.HasMore, or the index runs past the table: with five puppets and
        // UnlockNum 3 it reads index 4, the last. Nothing is unlocked here.
        Dress(NewPlayer, Clothes.Of(RobotFightStaticData.Instance.Data[PartyProgress.UnlockNum + 1]));
        SceneTree.FindObject("Camera")!.Position = besideNewPlayer;
    }

    protected override void OnCreate()
    {
        foreach (var cube in (SceneObject[])[Cube1, Cube2, Cube3]) cube.Smooth = true;
    }

    protected override void OnUpdate()
    {
        if (_time >= SecondsToRise) return;
        _time += Clock.FrameTime;
        // Speeds of 1.5, 1 and 0.5 over two seconds lift the cubes by about 3, 2 and 1 metres.
        foreach (var (cube, speed) in new[] { Cube1, Cube2, Cube3 }.Zip(speeds)) cube.Position += new Vector3(0, speed * Clock.FrameTime, 0);
        FX.Active = _time >= SecondsToRise;
    }

    static void Dress(SceneObject puppet, PuppetSkinView? look)
    {
        CostumeDummyPoints.EquipAllSkins(puppet, look, PartyRole);
        puppet.Get<LobbyPlayer>()!.SetRoleID(PartyRole);
    }
}
