/*
 * Checks how Folders writes files when the place refuses them, and with which rights. The tests
 * make real obstacles in the file system and take them away again, and the one that changes the
 * static Folders.Data puts it back.
 */
using Knockabout.Engine.Settings;

namespace Knockabout.Engine.Tests.Settings;

public class FoldersTests
{
    [Fact]
    public void Where_nothing_can_be_written_the_run_gets_another_folder()
    {
        string before = Folders.Data, file = Path.GetTempFileName(), spare = "";
        try
        {
            Folders.Data = Path.Combine(file, "knockabout"); // below a file there can't be a folder
            // Reading the property gives the folder really in use, which need not be the one just
            // set.
            spare = Folders.Data;
            Folders.WriteSafely(Path.Combine(spare, "settings.json"), "{}");
            Assert.Equal(spare, Folders.Data);
        }
        finally
        {
            Folders.Data = before;
            File.Delete(file);
            // It is still empty if the lines above threw early, and then there is nothing to
            // delete.
            if (spare != "") Directory.Delete(spare, recursive: true);
        }
    }

    [Fact]
    public void A_full_disk_is_known_as_long_as_it_is_full()
    {
        if (!OperatingSystem.IsLinux()) return; // no other system has one to borrow
        string folder = Directory.CreateTempSubdirectory().FullName, file = Path.Combine(folder, "settings.json");
        // The text goes to the .new file first, and through this link it meets a device that
        // refuses each write for lack of space.
        File.CreateSymbolicLink(file + ".new", "/dev/full");
        Assert.False(Folders.TryWriteSafely(file, "{}"));
        Assert.Equal(folder, Folders.Unwritable);

        File.Delete(file + ".new");
        Assert.True(Folders.TryWriteSafely(file, "{}"));
        Assert.Null(Folders.Unwritable);
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void Nobody_else_on_the_machine_reads_the_keys_to_accounts()
    {
        if (OperatingSystem.IsWindows()) return; // there the folder itself is private
        var file = Path.GetTempFileName();
        Folders.WriteSafely(file, "a key");
        Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(file));
        File.Delete(file);
        File.Delete(file + ".old");
    }
}
