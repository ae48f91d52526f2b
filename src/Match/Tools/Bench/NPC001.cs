/*
 * OnUpdate compares the dummy's statuses with those of the frame before and lists the names of new
 * ones. Each name leaves by its own timer after four seconds, whether or not the status still
 * lasts.
 */
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Match.Tools;

/// <summary>Names what the first rival suffers, each status for long enough to be read.</summary>
public sealed class NPC001 : Component
{
    const int Dummy = 1;
    const float SecondsToRead = 4;

    readonly List<string> names = [];
    HashSet<BaseStatus> held = [];

    public bool IsFinished(string status) => !names.Contains(status);

    public void OnStatusStart(string status)
    {
        // A status that comes back within four seconds is listed twice, and each timer removes one
        // entry.
        names.Add(status);
        CallAfter(SecondsToRead, () => RemoveStatus(status));
    }

    public void RemoveStatus(string status)
    {
        names.Remove(status);
        Show();
    }

    protected override void OnUpdate()
    {
        if (SceneTree.FindAny<Yard>()?.Find(Dummy) is not { } dummy) return;
        HashSet<BaseStatus> now = [.. dummy.Statuses.Select(s => s.targetStatus)];
        if (now.SetEquals(held)) return;
        foreach (var status in now.Except(held)) OnStatusStart(status.ToString());
        // Noted even when statuses only ended, so that their return counts as new.
        held = now;
        Show();
    }

    void Show() => Get<UIText>()!.Text = string.Join('\n', names);
}
