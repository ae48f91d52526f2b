namespace Knockabout.Engine.Ui;

/// <summary>What can be written on this machine.</summary>
public static class Fonts
{
    public static bool HasLetters => Lettering.Has('A');

    public static bool HasChinese => Lettering.Has('中');
}
