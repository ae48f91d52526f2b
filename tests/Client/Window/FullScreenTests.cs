/*
 * Opens a full-screen window on a real X display and checks that it is topmost only while it has
 * the input focus, and on a desktop named as GNOME not even then. The test moves the focus itself
 * through libX11, on a connection of its own, then presents and polls until Raylib's topmost flag
 * agrees or two seconds are over. It needs Linux and a display, and is skipped elsewhere.
 */
using System.Runtime.InteropServices;
using Knockabout.Window;
using Raylib_cs;

namespace Knockabout.Client.Tests.Window;

public partial class FullScreenTests : FreshGame
{
    const nint Nobody = 0;

    /// <summary>Alt and Tab led to windows that stayed behind the game.</summary>
    [Theory]
    [InlineData("XFCE", true)]
    [InlineData("ubuntu:GNOME", false)] // there the game came to the front once more as it left its place above others
    public void Whoever_turns_to_another_program_from_the_full_screen_sees_it(string desktop, bool hasPanelsInFront)
    {
        Assert.SkipUnless(OperatingSystem.IsLinux() && Environment.GetEnvironmentVariable("DISPLAY") is { Length: > 0 }, "there is no display");
        // Set before the window is made, so that the name is there whenever the window's code
        // looks for it.
        Environment.SetEnvironmentVariable("XDG_CURRENT_DESKTOP", desktop);
        using var window = new GameWindow("full screen", 320, 180) { IsFullScreen = true };
        nint display = XOpenDisplay(null);
        // Whatever has the focus now is taken for the game's window, and gets it back later.
        XGetInputFocus(display, out nint game, out _);
        Assert.True(Lies(above: hasPanelsInFront));
        TurnTo(Nobody);
        Assert.True(Lies(above: false));
        TurnTo(game);
        Assert.True(Lies(above: hasPanelsInFront));
        XCloseDisplay(display);

        void TurnTo(nint one)
        {
            XSetInputFocus(display, one, 0, 0);
            // Xlib keeps requests in a buffer: without this the change of focus might still lie
            // there while the window is polled.
            XSync(display, 0);
        }

        // The system may take a moment to tell.
        bool Lies(bool above) => SpinWait.SpinUntil(() =>
        {
            window.Present();
            window.Poll();
            return Raylib.IsWindowState(ConfigFlags.TopmostWindow) == above;
        }, TimeSpan.FromSeconds(2));
    }

    [LibraryImport("libX11.so.6", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint XOpenDisplay(string? name);

    [LibraryImport("libX11.so.6")]
    private static partial int XCloseDisplay(nint display);

    [LibraryImport("libX11.so.6")]
    private static partial int XGetInputFocus(nint display, out nint window, out int revertsTo);

    [LibraryImport("libX11.so.6")]
    private static partial int XSetInputFocus(nint display, nint window, int revertsTo, nuint time);

    [LibraryImport("libX11.so.6")]
    private static partial int XSync(nint display, int discards);
}
