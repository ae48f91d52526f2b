using System.Runtime.InteropServices;
using Knockabout.Engine;
using Knockabout.Engine.Sound;

namespace Knockabout.Window;

/// <summary>The speech library that Debian brings, with its English model.</summary>
public sealed partial class Dictation : IDictation
{
    const string Library = "libpocketsphinx.so.3", Base = "libsphinxbase.so.3", Model = "/usr/share/pocketsphinx/model/en-us/";
    const string Sounds = Model + "en-us", Grammar = Model + "en-us.lm.bin", Words = Model + "cmudict-en-us.dict";

    /// <summary>Twice the same setting, and the library refuses them all. The first word counts as the program's name.</summary>
    static readonly string[] settings = ["", "-hmm", Sounds, "-lm", Grammar, "-dict", Words, "-remove_noise", "no", "-logfn", "/dev/null"];

    readonly Lock oneByOne = new();

    /// <summary>Made once, at first use: it takes half a second and 115 MB, and the library never gives all of that back.</summary>
    nint decoder;

    Dictation() { }

    /// <summary>Null where the library or a part of its model is missing.</summary>
    public static Dictation? Find() =>
        OperatingSystem.IsLinux() && File.Exists(Sounds + "/mdef") && File.Exists(Grammar) && File.Exists(Words) && NativeLibrary.TryLoad(Library, out _) ? new() : null;

    public string Write(ReadOnlySpan<short> speech)
    {
        lock (oneByOne)
        {
            if (decoder == 0) decoder = Start();
            if (decoder == 0 || ps_start_utt(decoder) < 0) return "";
            ps_process_raw(decoder, speech, (nuint)speech.Length, 0, 1);
            ps_end_utt(decoder);
            return Marshal.PtrToStringUTF8(ps_get_hyp(decoder, out _)) ?? "";
        }
    }

    /// <summary>The library goes on reading its settings, so they stay where they are.</summary>
    static nint Start()
    {
        nint[] words = [.. settings.Select(Marshal.StringToCoTaskMemUTF8)];
        var made = cmd_ln_parse_r(0, ps_args(), words.Length, words, 1) is not 0 and var config ? ps_init(config) : 0;
        if (made == 0) Log.Error("Speech can't be written down here: the model is broken");
        return made;
    }

    [LibraryImport(Base)]
    private static partial nint cmd_ln_parse_r(nint settings, nint known, int count, nint[] words, int isStrict);

    [LibraryImport(Library)]
    private static partial nint ps_args();

    [LibraryImport(Library)]
    private static partial nint ps_init(nint settings);

    [LibraryImport(Library)]
    private static partial int ps_start_utt(nint decoder);

    [LibraryImport(Library)]
    private static partial int ps_process_raw(nint decoder, ReadOnlySpan<short> samples, nuint count, int isUnsearched, int isWhole);

    [LibraryImport(Library)]
    private static partial int ps_end_utt(nint decoder);

    [LibraryImport(Library)]
    private static partial nint ps_get_hyp(nint decoder, out int score);
}
