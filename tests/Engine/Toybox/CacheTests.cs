/*
 * Spoils or blocks files in Folders.Cache and checks that sounds, meshes and light are made anew
 * instead of failing. The getters take a name and a function that makes the thing, and a second
 * call shows whether the kept file or the function was used. Each test has a random name, by which
 * Files finds what it left in the cache, for spoiling as well as for cleaning up.
 */
using System.Numerics;
using Knockabout.Engine.Drawing;
using Knockabout.Engine.Settings;
using Knockabout.Engine.Sound;
using Knockabout.Toybox.Arenas;
using Knockabout.Toybox.Making;
using Knockabout.Toybox.Sounds;

namespace Knockabout.Engine.Tests.Toybox;

/// <summary>Where the power has failed, files that were just written may be empty, or full of nothing but zeros.</summary>
public sealed class CacheTests : IDisposable
{
    readonly string name = $"test-{Guid.NewGuid():N}";

    public void Dispose()
    {
        foreach (var file in Files()) File.Delete(file);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_sound_is_made_again(bool isEmpty)
    {
        var tone = new Samples([1, 2, 3, 4], 2);
        SoundCache.Get(name, () => tone);
        Spoil(isEmpty);
        var heard = SoundCache.Get(name, () => tone);
        Assert.Equal((tone.Frames, tone.Channels), (heard.Frames, heard.Channels));
        // The function throws if it is called, so this passes only if the call before has replaced
        // the spoilt file.
        Assert.Equal(tone.Data, SoundCache.Get(name, () => throw new InvalidOperationException("It was not kept")).Data);
    }

    /// <summary>A pack's empty file once silenced a sound in all other lobbies, too.</summary>
    [Fact]
    public void A_sound_is_another_one_with_a_pack()
    {
        var pack = Directory.CreateTempSubdirectory("pack").FullName;
        // Even an empty file in the pack must lead to another entry in the cache. Both calls use
        // the same name, and the value 0 made under the pack must not come back as the answer
        // without it.
        File.WriteAllText(Path.Combine(Directory.CreateDirectory($"{pack}/Sounds/music").FullName, $"{name}.txt"), "");
        Engine.Assets.Assets.Lay(new Engine.Assets.FolderLayer([pack]));
        SoundCache.Get(name, () => new Samples([0], 1));
        Engine.Assets.Assets.Lay(null);
        Directory.Delete(pack, recursive: true);
        Assert.Equal([1], SoundCache.Get(name, () => new Samples([1], 1)).Data);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_mesh_is_made_again(bool isEmpty)
    {
        // Three indices make one triangle, which is enough to tell the mesh from one read out of
        // zeros.
        var triangle = new Mesh(new Vertex[3], [0, 1, 2]);
        MeshStore.Get(name, () => triangle);
        Spoil(isEmpty);
        Assert.Equal(1, MeshStore.Get(name, () => triangle).Triangles);
    }

    [Fact]
    public void The_light_of_an_arena_is_worked_out_again()
    {
        // A random area gives this run an entry of its own, so light kept from an earlier run
        // isn't taken for the result.
        var area = new Vector4(Random.Shared.NextSingle(), 0, 0, 1);
        byte[] Work() => LightBaker.Get([], area, () => [Vector3.Zero, Vector3.UnitX, Vector3.UnitZ]);

        var light = Work();
        var file = Assert.Single(Directory.GetFiles(Folders.Cache, LightBaker.NameOf([], area) + ".light", SearchOption.AllDirectories));
        // The length stays right and only the content is lost, so a check of the size alone would
        // not notice.
        File.WriteAllBytes(file, new byte[light.Length]);
        Assert.Equal(light, Work());
        File.Delete(file);
    }

    /// <summary>It belongs to another user, say. Every single sound failed because of it.</summary>
    [Fact]
    public void An_old_folder_that_can_not_be_removed_silences_nobody()
    {
        if (OperatingSystem.IsWindows()) return;
        Assert.SkipWhen(Environment.IsPrivilegedProcess, "who may do everything can remove it");
        var old = Directory.CreateDirectory(Path.Combine(Folders.Cache, "sounds", name));
        File.WriteAllText(Path.Combine(old.FullName, "old.wav"), "");
        // Set after the file was written, since that renews the folder's time.
        Directory.SetLastWriteTimeUtc(old.FullName, DateTime.UtcNow.AddDays(-30));
        // Without the right to write in the folder, the file within can't be deleted, and so
        // neither can the folder.
        old.UnixFileMode = UnixFileMode.UserRead | UnixFileMode.UserExecute;
        Engine.Assets.Assets.Lay(null); // sounds look for their folder anew
        try
        {
            Assert.Equal(2, SoundCache.Get(name, () => new Samples([1, 2], 1)).Frames);
        }
        finally
        {
            // The right has to come back first, or the test could not remove the folder either.
            old.UnixFileMode |= UnixFileMode.UserWrite;
            old.Delete(recursive: true);
        }
    }

    /// <summary>A new build wants new folders. On a full disk there were none, and puppets had neither bodies nor voices.</summary>
    [Fact]
    public void A_folder_that_can_not_be_made_keeps_nothing_from_being_made()
    {
        File.WriteAllText(Path.Combine(Folders.Cache, name), ""); // in the folder's place
        // The call must return a path without throwing, even though no folder can stand there.
        var folder = BuildCache.Folder(name, typeof(MeshStore).Assembly);
        Assert.False(Directory.Exists(folder));
    }

    void Spoil(bool isEmpty)
    {
        var file = Assert.Single(Files());
        // Either no bytes at all, or as many zeros as the file had bytes, so its size gives
        // nothing away.
        File.WriteAllBytes(file, new byte[isEmpty ? 0 : new FileInfo(file).Length]);
    }

    string[] Files() => Directory.GetFiles(Folders.Cache, $"{name}*", SearchOption.AllDirectories);
}
