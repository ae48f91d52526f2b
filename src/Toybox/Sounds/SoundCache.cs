using System.Security.Cryptography;
using System.Text;
using Knockabout.Engine;
using Knockabout.Engine.Assets;
using Knockabout.Engine.Settings;
using Knockabout.Engine.Sound;

namespace Knockabout.Toybox.Sounds;

/// <summary>Keeps finished sounds as files. Changed recipes or changed code begin a new folder; old ones go after a week.</summary>
static class SoundCache
{
    static readonly Kept<string> folder = new(Open);

    public static Samples Get(string name, Func<Samples> make)
    {
        string file = Path.Combine(folder.Value, name + ".wav");
        try
        {
            if (File.Exists(file) && Wav.Unpack(File.ReadAllBytes(file)) is { } kept) return kept;
            var samples = make();
            Keep(file, Wav.Pack(samples));
            return samples;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.ErrorOnce($"Sounds can't be kept in {folder.Value}: {e.Message}");
            return make();
        }
    }

    /// <summary>Nobody ever finds half a file.</summary>
    static void Keep(string file, byte[] bytes)
    {
        string aside = $"{file}.{Environment.ProcessId}";
        File.WriteAllBytes(aside, bytes);
        File.Move(aside, file, overwrite: true);
    }

    /// <summary>Also an empty file of a pack makes another folder: its silence would be heard in all other lobbies.</summary>
    static string Open()
    {
        string texts = string.Concat(Assets.Below("Sounds").SelectMany(path => Assets.Texts(path).Select(layer => $"{path} {layer.Text.Length} {layer.Text}")));
        string version = Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(typeof(SoundCache).Module.ModuleVersionId + texts)))[..16];
        string current = Path.Combine(Folders.Cache, "sounds", version);
        BuildCache.Open(current);
        return current;
    }
}
