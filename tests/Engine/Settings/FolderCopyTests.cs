using Knockabout.Engine.Settings;

namespace Knockabout.Engine.Tests.Settings;

public sealed class FolderCopyTests : IDisposable
{
    readonly string home = Directory.CreateTempSubdirectory().FullName;

    string Copy => Path.Combine(home, "data", "program");

    /// <summary>Data that lies beside the program: the copy found itself, and itself in itself, until the disk was full.</summary>
    [Fact]
    public void A_copy_that_lies_within_the_folder_has_none_of_itself()
    {
        Write("game");
        Write("data/save");
        Write("data/program/old");
        Assert.True(Make());
        Assert.Equal(["data/save", "game"], Directory.GetFiles(Copy, "*", SearchOption.AllDirectories).Select(file => Path.GetRelativePath(Copy, file)).Order());
    }

    /// <summary>It kept the last of a full disk from the players' saves.</summary>
    [Fact]
    public void Of_a_copy_that_cant_be_whole_nothing_stays()
    {
        Write("game");
        File.CreateSymbolicLink(Path.Combine(home, "lost"), "nowhere");
        Assert.False(Make());
        Assert.False(Directory.Exists(Copy));
    }

    public void Dispose() => Directory.Delete(home, recursive: true);

    bool Make() => FolderCopy.TryMake(Copy, "No copy", (home, ""));

    void Write(string name)
    {
        var file = Path.Combine(home, name);
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllText(file, "");
    }
}
