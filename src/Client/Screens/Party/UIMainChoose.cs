using System.Collections;
using System.Globalization;
using System.Numerics;
using Knockabout.Client.Link;
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Match.Actor;
using Knockabout.Match.Rules;
using Knockabout.Match.Setup;

namespace Knockabout.Client.Screens;

/// <summary>Before a party for one: a name, and one of the puppets that have come along so far. Behind them lies the next map.</summary>
public sealed class UIMainChoose : UIView
{
    /// <summary>All of them are this one in other clothes.</summary>
    const int PartyRole = 10020;

    const float SecondsToTieShoes = 2, HighestGround = 10;

    public SceneObject UIChoose = null!;
    public SceneObject UIWaiting = null!;
    public SceneObject UILocked = null!;
    public SceneObject UILoading = null!;
    public UIText LoadingText = null!;
    public UISlider LoadingSlider = null!;
    public UIInput PlayerNameInput = null!;
    public UIButton playButton = null!;
    public UIText LevelText = null!;

    string map = "";

    /// <summary>On stage, perhaps behind a lock.</summary>
    int shown;

    static SceneObject? Player => SceneTree.FindObject("Player");

    static RobotFightData RowAt(int place) => RobotFightStaticData.Instance.Data[place];

    public override void OnShow()
    {
        (shown, map) = (PartyProgress.PlayerIndex, PartyProgress.MapName);
        LevelText.Text = UISinglePlayerData.Level.ToString(CultureInfo.InvariantCulture);
        PlayerNameInput.SetSilently(PartyProgress.PlayerName);
        UIWaiting.Active = false;
        Dress();
        StartRoutine(Open());
    }

    void ChengePlayer(int index)
    {
        int count = PartyProgress.LastPuppet + 1;
        shown = (shown + index + count) % count;
        if (shown <= PartyProgress.UnlockNum) PartyProgress.PlayerIndex = shown;
        Dress();
    }

    void SetPlayerName(string name)
    {
        if (name.Trim() is not "" and var wanted) PartyProgress.PlayerName = wanted;
        PlayerNameInput.SetSilently(PartyProgress.PlayerName);
    }

    void Play()
    {
        UISinglePlayerData.mapID = map;
        UISinglePlayerData.gameType = GameSettings.DEFAULT_GAMETYPE;
        UISinglePlayerData.PlayerInitView = new()
        {
            Account = UISinglePlayerData.PartyPlayerUID, RoleName = PartyProgress.PlayerName, PuppetId = PartyRole, SkinView = Clothes.Of(RowAt(shown)),
        };
        (UIChoose.Active, UIWaiting.Active) = (false, true);
        CallAfter(SecondsToTieShoes, () => PartyFlow.Fight(map));
        AnalyticsManager.RecordGameTimes(RowAt(shown).ID);
    }

    void LoadParty(string openScene) => PartyFlow.ReturnToModes();

    void Dress()
    {
        UILocked.Active = shown > PartyProgress.UnlockNum;
        playButton.Interactable = !UILocked.Active;
        Dress(RowAt(shown));
    }

    /// <summary>Puts somebody on the stage.</summary>
    public static void Dress(RobotFightData puppet)
    {
        CostumeDummyPoints.EquipAllSkins(Player, Clothes.Of(puppet), PartyRole);
        Player?.Get<LobbyPlayer>()?.SetRoleID(PartyRole);
    }

    /// <summary>Whatever is wrong behind it, the choice has its way back.</summary>
    IEnumerator Open()
    {
        yield return StartRoutine(LoadMap()); // a routine of its own: if it breaks off, this one goes on
        (UILoading.Active, UIChoose.Active) = (false, true);
        UIMessageReceiver.TellWhoWaits();
    }

    IEnumerator LoadMap()
    {
        (UIChoose.Active, UILoading.Active) = (false, true);
        var load = SceneTree.LoadAsync(map, isAdditive: true);
        while (!load.IsOver)
        {
            LoadingSlider.SetSilently(load.Progress);
            LoadingText.Text = UIUtilities.Say("Solo_Loading", (int)(load.Progress * 100));
            yield return null;
        }
        yield return null; // until the map is solid
        int ground = Layers.Mask("Ground", "Static", "StaticGrab", "Wall");
        // Its stand: the puppet itself hops about on it.
        if (Player?.Parent is { } stand) stand.Position = PhysicsQueries.Ray(new Vector3(0, HighestGround / 2, 0), -Vector3.UnitY, HighestGround, ground, out var hit) ? hit.Point : default;
        UILoading.Active = false;
        var poster = PartyFlow.ShowPoster();
        while (poster.Exists()) yield return null;
        shown = PartyProgress.PlayerIndex;
        Dress();
    }
}
