using System.Collections;
using System.Drawing;
using System.Numerics;
using Knockabout.Engine.Scenes;

namespace Knockabout.Client.Stores;

public abstract partial class UIEvents
{
    // Where the lobby's stage is seen from
    public static Action? OnSetLobbyCamera;
    public static Action? OnSelectRoleCamera;
    public static Action<RectangleF, float>? OnChange2DCameraPos;           // part of the screen, distance
    public static Action<string, bool, RectangleF, float, bool>? OnChange2DBgAndPuppetPos;  // background, show the puppet, part of the screen, distance, mask for chests
    public static Action<bool>? OnLobbyBgDisplayShow2DCamera;
    public static Action<bool>? OnLobbyBgDisplaySnapShot;                   // remember the stage, or bring it back

    // The puppet on it
    public static Action<string, int>? OnChangePuppet;                      // model, role
    public static Func<string, int, Action?, IEnumerator>? OnChangePuppetAsync;
    public static Func<SceneObject?>? OnGetCurrentPuppet;
    public static Action? OnClearPuppet;
    public static Action<string>? OnNpcStatusChanged;
    public static Action<Quaternion>? OnChange2DPuppetRotation;
    public static Func<Quaternion>? OnGet2DPuppetRotation;

    public static Action<IReadOnlyList<TeamMemberView?>>? OnShowTeam;       // by place, the leader first

    // The chest on it
    public static Action<int, bool, bool>? OnLoadChest;                     // chest, remove the old one, let it fall in
    public static Action? OnOpenChest;
    public static Action<int>? OnShowChestNum;
    public static Action? OnChestOpenComplete;
    public static Action<bool>? OnSetChestCamera;
    public static Action<int>? OnChangeChestFxColor;                        // quality
    public static Action? OnCloseChestFx;
}
