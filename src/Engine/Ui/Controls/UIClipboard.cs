namespace Knockabout.Engine.Ui;

/// <summary>What was copied. The window ties it to the clipboard of the system.</summary>
public static class UIClipboard
{
    static string own = "";

    public static Func<string> Read { get; set; } = () => own;

    public static Action<string> Write { get; set; } = text => own = text;
}
