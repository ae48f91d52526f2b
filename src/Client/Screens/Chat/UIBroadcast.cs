using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Texts;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>Shows the banner whose turn it is.</summary>
public abstract class UIBroadcastBaseView : UIView
{
    protected abstract void UpdateMsg(MsgData? msg, float leftPer);

    protected override void OnEnable() => ChatSystemData.OnUpdateBroadcast += UpdateMsg;

    protected override void OnDisable() => ChatSystemData.OnUpdateBroadcast -= UpdateMsg;
}

/// <summary>Trumpets and news run along the top of the lobby, again and again while it is their turn.</summary>
public sealed class UIBroadcastMainView : UIBroadcastBaseView
{
    public CanvasGroup canvasGroup = null!;
    public UIText msgText = null!;

    /// <summary>The window behind which the text runs.</summary>
    public UIScroll handle = null!;

    public SceneObject normalSign = null!;
    public SceneObject systemBroadcastSign = null!;

    /// <summary>Units a second.</summary>
    public float speed = 130;

    string? msgID;
    float run;

    protected override void UpdateMsg(MsgData? msg, float leftPer)
    {
        var views = UIViewManager.Instance;
        bool isSeen = views.IsViewOpen(UINames.UIMain);
        canvasGroup.Alpha = msg is not null && isSeen ? 1 : 0;
        if (msg is not null && !isSeen && !views.IsViewOpen(UINames.UIChat)) ChatSystemData.Instance.HoldBanner();
        if (msg?.msgID != msgID || !isSeen) Begin(msg);
        if (msg is null || !isSeen) return;
        run += Clock.FrameTime * speed;
        if (run > handle.ContentSize.X - handle.ViewportSize.X) run = 0;
        handle.Offset = new(run, 0);
    }

    /// <summary>What lies below can still be clicked, and nothing is to be seen before there is a banner.</summary>
    protected override void OnCreate() => (canvasGroup.blocksPointers, canvasGroup.Alpha) = (false, 0);

    void Begin(MsgData? msg)
    {
        (msgID, run) = (msg?.msgID, 0);
        if (msg is null) return;
        bool isNews = msg.chatChannel == ChatChannel.Systembroadcast;
        (systemBroadcastSign.Active, normalSign.Active) = (isNews, !isNews);
        string colon = UITexts.Say("UI_Colon");
        msgText.Text = isNews ? $"<color=#ffd672>{UITexts.Say("Chat_System")}{colon}</color>{msg.Words}" : $"{ChatText.Plain(msg.Speaker)}{colon}{ChatText.Show(msg.Words)}";
    }
}

/// <summary>The trumpet that sounds now, in the chat, with its blower.</summary>
public sealed class UIChatBroadcastView : UIBroadcastBaseView
{
    public SceneObject main = null!;
    public UIHeadIcon headIcon = null!;
    public UIText nickname = null!;
    public UIImage sex = null!;
    public UIImage rankIcon = null!;
    public UIText message = null!;

    /// <summary>Nothing was decided yet.</summary>
    string? msgID = "";

    protected override void UpdateMsg(MsgData? msg, float leftPer)
    {
        if (msg is { chatChannel: ChatChannel.Systembroadcast }) msg = null;
        if (msg?.msgID == msgID) return;
        msgID = msg?.msgID;
        main.Active = msg is not null;
        if (msg is null) return;
        headIcon.SetHeadIcon(msg.senderIcon, msg.senderIconFrame);
        (nickname.Text, message.Text) = (ChatText.Plain(msg.Speaker), ChatText.Show(msg.Words));
        PersonLook.ShowSex((Sex)msg.senderSex, sex);
        PersonLook.ShowRank(msg.rankLevel, rankIcon);
    }
}
