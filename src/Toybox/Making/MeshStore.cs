/*
 * Keeps meshes on disk, so that make runs only when no usable file is found. Get tries Read first;
 * a null from it leads to make and then Write. Both sides share one raw layout of vertex count,
 * index count, vertices and 16-bit indices, so a change to one needs the same change in the other.
 * When the disk fails, it is logged and the caller still gets a mesh.
 */
using System.Runtime.InteropServices;
using Knockabout.Engine;
using Knockabout.Engine.Settings;

namespace Knockabout.Toybox.Making;

/// <summary>Keeps finished meshes as files.</summary>
static class MeshStore
{
    static readonly Lazy<string> folder = new(() => BuildCache.Folder("meshes", typeof(MeshStore).Assembly));

    /// <summary>
    /// The name is the whole key within the folder: make is not compared with what is kept, so
    /// different meshes need different names.
    /// </summary>
    public static Mesh Get(string name, Func<Mesh> make)
    {
        var file = Path.Combine(folder.Value, name + ".mesh");
        if (Read(file) is { } kept) return kept;
        var made = make();
        Write(file, made);
        return made;
    }

    static Mesh? Read(string file)
    {
        try
        {
            if (!File.Exists(file)) return null;
            var bytes = File.ReadAllBytes(file);
            // A file too short for both counts throws an ArgumentException, which the catch below
            // turns into null.
            int vertices = BitConverter.ToInt32(bytes), indices = BitConverter.ToInt32(bytes, sizeof(int));
            var data = bytes.AsSpan(2 * sizeof(int));
            int middle = vertices * Marshal.SizeOf<Vertex>();
            if (data.Length != middle + indices * sizeof(ushort)) return null; // the power has failed before all of it was on the disk
            return new Mesh(MemoryMarshal.Cast<byte, Vertex>(data[..middle]).ToArray(), MemoryMarshal.Cast<byte, ushort>(data.Slice(middle, indices * sizeof(ushort))).ToArray());
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or ArgumentException)
        {
            Log.Info($"{file} is made again: {e.Message}");
            return null;
        }
    }

    static void Write(string file, Mesh mesh)
    {
        try
        {
            // Written aside under the process's own number and then moved, so that Read in another
            // process does not meet a half-written file.
            var aside = $"{file}.{Environment.ProcessId}";
            using (var stream = File.Create(aside))
            {
                stream.Write(BitConverter.GetBytes(mesh.Vertices.Length));
                stream.Write(BitConverter.GetBytes(mesh.Indices.Length));
                stream.Write(MemoryMarshal.AsBytes(mesh.Vertices.AsSpan()));
                stream.Write(MemoryMarshal.AsBytes(mesh.Indices.AsSpan()));
            }
            File.Move(aside, file, overwrite: true);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.ErrorOnce($"Meshes can't be kept: {e.Message}");
        }
    }
}
