using System.Text;
using Knockabout.Engine.Drawing;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Engine.Tools;

/// <summary>
/// Short-lived lines for developers, over the picture: what goes on all the time above what has just happened.
/// Ask <see cref="Wants"/> before making a text, so that nobody pays for lines that nobody sees.
/// </summary>
public sealed class QGGUI : QGSingleton<QGGUI>
{
    const int All = 4095;

    public UIText lines = null!;

    /// <summary>Lines live for a tick only, and each tick and step leaves a mark.</summary>
    public bool forceOneFrame;

    public Group groups = (Group)All;

    readonly List<Line> blockOfTextUpdates = [], blockOfTextEvents = [];
    readonly StringBuilder page = new();
    IDisposable? step;

    [Flags]
    public enum Group { Default = 1, Serialization = 2, ClientRpc_And_Command = 4, Message = 8 }

    public readonly record struct BlockOfText(string Text, Colour Color);

    readonly record struct Line(BlockOfText Block, double EndTime);

    /// <summary>In the order in which they are drawn.</summary>
    public IEnumerable<BlockOfText> Blocks => blockOfTextUpdates.Concat(blockOfTextEvents).Select(line => line.Block);

    public static bool Wants(Group group) => Exists && Instance.IsOn && Instance.GetGroup(group);

    public void ClearGroup(Group group) => groups &= ~group;

    public void SetGroup(Group group) => groups |= group;

    public void ToggleGroup(Group group) => groups ^= group;

    public bool GetGroup(Group group) => (groups & group) != 0;

    /// <summary>For what is said again in every tick.</summary>
    public void AddTextU(string text, Colour colour, float duration, Group group = Group.Default) => Add(blockOfTextUpdates, text, colour, duration, group);

    /// <summary>For what happens once. What happens again while its line is still there keeps it for longer: of a message that comes fifty times a second nobody reads fifty lines.</summary>
    public void AddTextE(string text, Colour colour, float duration, Group group = Group.Default)
    {
        if (!GetGroup(group)) return;
        int known = duration > 0 && !forceOneFrame ? blockOfTextEvents.FindIndex(line => line.Block.Text == text) : -1;
        if (known < 0) Add(blockOfTextEvents, text, colour, duration, group);
        else blockOfTextEvents[known] = blockOfTextEvents[known] with { EndTime = Clock.RealTime + duration };
    }

    protected override void OnPhysicsStep()
    {
        if (forceOneFrame) AddTextE("Physics step", Colour.Rgb(0x00FF00), 0);
    }

    protected override void OnUpdate()
    {
        if (forceOneFrame) AddTextE("Update", Colour.Rgb(0x4040FF), 0);
    }

    /// <summary>Behind everything that may still have something to say in this tick.</summary>
    protected override void OnEnable() => step = Loop.Add(Phase.End, WritePage);

    void WritePage()
    {
        page.Clear();
        Write(blockOfTextUpdates);
        Write(blockOfTextEvents);
        lines.Text = page.ToString();
    }

    /// <summary>What is switched off shows old news when it comes back.</summary>
    protected override void OnDisable()
    {
        step?.Dispose();
        blockOfTextUpdates.Clear();
        blockOfTextEvents.Clear();
    }

    void Add(List<Line> list, string text, Colour colour, float duration, Group group)
    {
        if (GetGroup(group)) list.Add(new(new(text, colour), Clock.RealTime + (forceOneFrame ? 0 : duration)));
    }

    void Write(List<Line> list)
    {
        list.RemoveAll(line => line.EndTime < Clock.RealTime);
        foreach (var (text, colour) in list.Select(line => line.Block)) page.Append($"<color=#{colour.Digits:X6}>{text}</color>\n");
    }
}
