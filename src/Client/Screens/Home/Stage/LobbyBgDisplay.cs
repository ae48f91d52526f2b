/*
 * Shows one of five sets with a puppet, a chest or friends on it, driven by the UIEvents that are
 * hooked on creation. GoTo is the way to another set: it empties the stage and resets the view, so
 * puppets, friends and camera wishes must come after it. The shared state is place, which
 * PlaceCamera turns into a view angle and a shift, and _puppet with its path. OnSnapShot keeps
 * these and later rebuilds the stage from them.
 */
using System.Collections;
using System.Drawing;
using System.Numerics;
using Knockabout.Client.Stores;
using Knockabout.Data.Tables;
using Knockabout.Engine;
using Knockabout.Engine.Drawing;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;

namespace Knockabout.Client.Screens;

/// <summary>
/// The stage behind the lobby's screens. They never touch it: they say through <see cref="UIEvents"/> who should stand
/// there and how much of the picture they leave free.
/// </summary>
public sealed partial class LobbyBgDisplay : Component
{
    const string PuppetTemplate = "Puppets/Lobby";

    /// <summary>
    /// PlaceCamera reads only X and Y of Part, as shares of the picture's width. Distance is a
    /// divisor there and must not be zero.
    /// </summary>
    readonly record struct Place(StageSet Set, RectangleF Part, float Distance);

    /// <summary>
    /// Friends are kept only as a yes or no, since ShowFriends can find them again in the store.
    /// </summary>
    readonly record struct Snapshot(Place Place, bool HasFriends, string Path, int Role, IReadOnlyDictionary<SkinSubTypes, int>? Skins, Quaternion Turn);

    public StageSet mainSet = null!;
    public StageSet selectRoleSet = null!;
    public StageSet resultSet = null!;
    public StageSet welcomeSet = null!;
    public StageSet teamSet = null!;
    public Camera _3DCamera = null!;

    readonly TemplateLayoutAsset layouts = TemplateLayoutAsset.Read("Scenes/Layouts");
    /// <summary>
    /// Null until the first layout, so the first PlaceParts always does its work.
    /// </summary>
    Devicetype? screen;

    StageSet[] Sets => [mainSet, selectRoleSet, resultSet, welcomeSet, teamSet];

    Place place;
    Snapshot? snapshot;
    LobbyPlayer? _puppet;
    /// <summary>
    /// Belongs to _puppet and is reset with it; OnSnapShot needs it to bring the puppet back.
    /// </summary>
    string path = "";

    protected override void OnCreate()
    {
        Hook(true);
        // Before SetLobby, whose camera is placed by the positions of the set's roots.
        PlaceParts();
        SetLobby();
    }

    protected override void OnDestroy() => Hook(false);

    protected override void OnUpdate()
    {
        PlaceParts();
        // In each frame, because the window may change its shape and LiftLid moves place without
        // calling this itself.
        PlaceCamera();
    }

    void Hook(bool isOn)
    {
        HubExtensions.Hook(ref UIEvents.OnSetLobbyCamera, SetLobby, isOn);
        HubExtensions.Hook(ref UIEvents.OnSelectRoleCamera, SetSelectRole, isOn);
        HubExtensions.Hook(ref UIEvents.OnClearPuppet, ClearPuppet, isOn);
        HubExtensions.Hook(ref UIEvents.OnChangePuppet, ChangePuppet, isOn);
        HubExtensions.Hook(ref UIEvents.OnChangePuppetAsync, ChangePuppetAsync, isOn);
        HubExtensions.Hook(ref UIEvents.OnGetCurrentPuppet, OnGetCurrentPuppet, isOn);
        HubExtensions.Hook(ref UIEvents.OnNpcStatusChanged, OnStatusChanged, isOn);
        HubExtensions.Hook(ref UIEvents.OnChange2DBgAndPuppetPos, OnChange2DBgAndPuppetPos, isOn);
        HubExtensions.Hook(ref UIEvents.OnChange2DCameraPos, OnChange2DCameraPos, isOn);
        HubExtensions.Hook(ref UIEvents.OnChange2DPuppetRotation, OnChange2DPuppetRotation, isOn);
        HubExtensions.Hook(ref UIEvents.OnGet2DPuppetRotation, OnGet2DPuppetRotation, isOn);
        HubExtensions.Hook(ref UIEvents.OnLobbyBgDisplaySnapShot, OnSnapShot, isOn);
        HubExtensions.Hook(ref UIEvents.OnLobbyBgDisplayShow2DCamera, OnShow2DCamera, isOn);
        HubExtensions.Hook(ref UIEvents.OnShowTeam, ShowTeam, isOn);
        HookChest(isOn);
    }

    void SetLobby()
    {
        GoTo(mainSet);
        // After GoTo, which would clear the friends away again.
        ShowFriends();
    }

    void SetSelectRole() => GoTo(selectRoleSet);

    void GoTo(StageSet set)
    {
        ClearPuppet();
        ClearChest();
        ClearFriends();
        foreach (var other in Sets) other.Owner.Active = other == set;
        place = new(set, new(0, 0, 1, 1), StagePlaces.Usual);
        // The turn sits on the root and not on the puppet, so it would otherwise greet the next
        // visitor of this set.
        set.puppetRoot.LocalRotation = Quaternion.Identity;
        PlaceCamera();
    }

    /// <summary>Again whenever the window has got another shape.</summary>
    void PlaceParts()
    {
        if (screen == TemplateLayoutAsset.Screen) return;
        screen = TemplateLayoutAsset.Screen;
        layouts.Place(Owner, screen.Value);
    }

    /// <summary>
    /// The camera stays: a larger distance narrows its view, so that what stands there grows. The picture moves by a part
    /// of its width, to where the screen leaves room. Narrow windows see as far to the sides as usual ones.
    /// </summary>
    void PlaceCamera()
    {
        const float breadth = 30, usualAspect = 16f / 9, widest = 2, widening = 0.9f;
        var mount = place.Set.cameraRoot;
        float aspect = Camera.Aspect;
        // The tangent of half the upright view angle. At 16:9 and distance 10 it is 30 / 1.778 / 2
        // / 10 = 0.844, an angle of about 80 degrees; distance 20 halves it to 0.422, about 46
        // degrees. At 4:3 it grows to 1.125, and times the aspect both give 1.5 to each side. From
        // an aspect of 2 on, the view is widened by a ninth.
        float slope = breadth / MathF.Min(aspect, usualAspect) / 2 / place.Distance / (aspect >= widest ? widening : 1);
        // 360 / π doubles the half angle and turns radians into degrees in one go.
        _3DCamera.angle = MathF.Atan(slope) * 360 / MathF.PI;
        // The picture's width at the puppet's depth: with 1.5 to each side and the puppet 4 away,
        // 2 * 4 * 1.5 = 12.
        float width = 2 * Vector3.Distance(mount.Position, place.Set.puppetRoot.Position) * slope * aspect;
        // The camera moves the opposite way to the picture: with a width of 12, an X of 0.25 takes
        // it 3 to the left, and the puppet appears a quarter of the picture further right. Y is
        // measured in widths too.
        _3DCamera.Owner.SetPlace(mount.Position - (mount.Right * place.Part.X + mount.Up * place.Part.Y) * width, mount.Rotation);
    }

    void ClearPuppet()
    {
        if (_puppet.Exists()) _puppet.Owner.Destroy();
        (_puppet, path) = (null, "");
    }

    void ChangePuppet(string path, int roleID)
    {
        ClearPuppet();
        if (path == "") return;
        // The model is built from roleID; the path is only remembered and named in the error. It
        // comes undressed, so callers put on skins afterwards.
        _puppet = Put(place.Set.puppetRoot, roleID, null);
        if (_puppet is null) Log.Error($"找不到当前路经下模型:{path}");
        else this.path = path;
    }

    IEnumerator ChangePuppetAsync(string path, int roleID, Action? onPuppetChanged)
    {
        ChangePuppet(path, roleID);
        // By now _puppet is set, so the callback can reach it through OnGetCurrentPuppet. It is
        // skipped when no puppet came.
        if (_puppet is not null) onPuppetChanged?.Invoke();
        yield return null;
    }

    /// <summary>Null for a puppet that there isn't.</summary>
    static LobbyPlayer? Put(SceneObject root, int roleID, IReadOnlyDictionary<SkinSubTypes, int>? skins)
    {
        // Asked before anything is created, so an unknown role leaves nothing behind on the root.
        if (RoleStaticData.GetRoleByID(roleID) is null) return null;
        var puppet = Templates.Create(PuppetTemplate, root);
        CostumeDummyPoints.EquipAllSkins(puppet, skins, roleID);
        var player = puppet.Get<LobbyPlayer>()!;
        player.SetRoleID(roleID);
        return player;
    }

    /// <summary>The player's other puppets wait behind the one on show.</summary>
    void ShowFriends()
    {
        var others = UIPlayerData.PuppetData.PuppetList.Where(puppet => puppet.CanUse && puppet.ID != UIPlayerData.BaseData.ShowPuppet);
        // Zip ends with the shorter side: with three roots and five puppets, the last two are not
        // shown.
        foreach (var (root, puppet) in mainSet.friendRoots.Zip(others)) Put(root, puppet.ID, puppet.skins);
    }

    void ClearFriends()
    {
        foreach (var root in Sets.SelectMany(set => set.friendRoots)) Clear(root);
        // Must go along with the figures: ShowTeam skips members it believes are already standing,
        // and would leave their places empty.
        team.Clear();
    }

    static void Clear(SceneObject root)
    {
        // A copy, because destroying children may change the list that is being walked.
        foreach (var puppet in root.Children.ToArray()) puppet.Destroy();
    }

    SceneObject? OnGetCurrentPuppet() => _puppet.Exists() ? _puppet.Owner : null;

    void OnStatusChanged(string status)
    {
        if (_puppet.Exists()) _puppet.SetNpcStatus(status);
    }

    /// <param name="bgPath">Ends with the name of a set; everybody without one shares the lobby's.</param>
    void OnChange2DBgAndPuppetPos(string bgPath, bool showPuppet, RectangleF camRect, float camDis, bool activeChestMask)
    {
        // The slash makes the whole last part count, not just its ending. GoTo resets the view, so
        // the camera wish follows it; it also removes the puppet, which the caller has to send
        // again.
        GoTo(Array.Find(Sets, set => bgPath.EndsWith($"/{set.Owner.Name}", StringComparison.Ordinal)) ?? mainSet);
        OnChange2DCameraPos(camRect, camDis);
    }

    void OnChange2DCameraPos(RectangleF camRect, float camDis)
    {
        place = place with { Part = camRect, Distance = camDis };
        PlaceCamera();
    }

    /// <summary>
    /// Turns the root, so the turn outlasts a change of puppet until GoTo resets it.
    /// </summary>
    void OnChange2DPuppetRotation(Quaternion rotation) => place.Set.puppetRoot.LocalRotation = rotation;

    Quaternion OnGet2DPuppetRotation() => place.Set.puppetRoot.LocalRotation;

    void OnShow2DCamera(bool isShown) => _3DCamera.Owner.Active = isShown;

    /// <summary>For a window that borrows the stage and gives it back.</summary>
    void OnSnapShot(bool takes)
    {
        if (takes)
        {
            int role = _puppet.Exists() ? _puppet.GetRoleID() : 0;
            // Taking again replaces the earlier snapshot; there is only one.
            snapshot = new(place, mainSet.friendRoots.Any(root => root.Children.Count > 0), path, role, UIPlayerData.GetUIPlayerPuppetByRoleID(role)?.skins, OnGet2DPuppetRotation());
            return;
        }
        if (snapshot is not { } kept) return;
        // Used up at once: a second giving back without a new taking does nothing.
        snapshot = null;
        // First, since it clears the figures and resets both view and turn; whatever is restored
        // before it would be lost.
        GoTo(kept.Place.Set);
        if (kept.HasFriends) ShowFriends();
        place = kept.Place;
        ChangePuppet(kept.Path, kept.Role);
        // ChangePuppet puts up the bare role, so the kept skins have to follow it.
        CostumeDummyPoints.EquipAllSkins(OnGetCurrentPuppet(), kept.Skins, kept.Role);
        OnChange2DPuppetRotation(kept.Turn);
    }
}
