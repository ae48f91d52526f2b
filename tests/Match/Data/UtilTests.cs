/*
 * Compares the helpers for dates, labels, names, rude words, packing and files with fixed results.
 * The language is a global setting in PlayerPrefsManager which the helpers look up when they are
 * called, so tests set it before they ask for a text that depends on it. The file tests write
 * below Folders.Data and chain their steps: each uses what the one before left on the disk, so
 * their order matters.
 */
using System.Globalization;
using System.Text;
using Knockabout.Data.Helpers;
using Knockabout.Data.Texts;
using Knockabout.Engine.Settings;

namespace Knockabout.Match.Tests.Data;

public class UtilTests : FreshGame
{
    [Theory]
    [InlineData("2026-12-20 23:59", "2026-12-21 00:00", false)]     // Sunday, Monday
    [InlineData("2026-12-21 00:00", "2026-12-27 23:59", true)]      // Monday, Sunday
    [InlineData("2026-12-23 12:00", "2026-12-30 12:00", false)]
    public void Weeks_begin_on_Monday(string one, string other, bool isSame)
    {
        Assert.Equal(isSame, Util.IsSameWeek(DateTime.Parse(one, CultureInfo.InvariantCulture), DateTime.Parse(other, CultureInfo.InvariantCulture)));
    }

    [Fact]
    public void Seconds_and_milliseconds_name_the_same_moment()
    {
        // No argument names the unit, so ToDateTime2 has to tell seconds from milliseconds by the
        // size of the number.
        Assert.Equal(Util.ToDateTime2(1500000000), Util.ToDateTime2(1500000000000));
        Assert.Equal(1500000000, Util.ToUnixSeconds(Util.ToDateTime2(1500000000)));
    }

    [Fact]
    public void Labels_are_short_and_in_the_players_language()
    {
        // The unit changes at 1024, not at 1000, and a negative number stays in bytes. 3 << 19 is
        // 1,572,864, which is 1.5 times 1024 * 1024.
        Assert.Equal(["-5B", "1023B", "1.00KB", "1.50MB"], new long[] { -5, 1023, 1024, 3 << 19 }.Select(Util.ToStringGMKB));
        Assert.Equal(("Z", "A"), ($"{Util.GetFirstCharOfSpell('中')}", $"{Util.GetFirstCharOfSpell('a')}"));
        // A Chinese character counts as two, so the result is 4 here and not the 6 bytes that
        // UTF-8 would need.
        Assert.Equal((4, 2), (Util.GetByteLength("你好"), Util.GetByteLength("go")));

        PlayerPrefsManager.SettingLanguage = (int)SystemLanguage.English;
        // These three are made while English is set and kept for the comparison below. Now is at
        // noon on 23 December, so 30 hours earlier is 06:00 on the day before.
        string near = Util.ToStringKM(99), far = Util.ToStringKM(1001), yesterday = Util.CustomConverTime(Now.AddHours(-30), Now);
        // Distances are rounded up: 1001 is just past one thousand and already shows a 2.
        Assert.StartsWith("2", far, StringComparison.Ordinal);
        Assert.EndsWith("06:00", yesterday, StringComparison.Ordinal);
        Assert.Equal("12-20", Util.CustomConverTime(Now.AddDays(-3), Now));

        PlayerPrefsManager.SettingLanguage = (int)SystemLanguage.ChineseSimplified;
        Assert.NotEqual([near, far, yesterday], [Util.ToStringKM(99), Util.ToStringKM(1001), Util.CustomConverTime(Now.AddHours(-30), Now)]);
    }

    [Theory]
    [InlineData("2026-12-23 00:10", "00:10")]
    [InlineData("2026-12-22 23:50", "Yesterday 23:50")]             // ten hours ago
    [InlineData("2026-12-21 12:00", "12-21")]                       // less than two days ago
    [InlineData("2025-12-21 12:00", "2025-12-21")]
    public void Old_days_are_told_apart(string time, string label)
    {
        // Calendar days decide, not spans of 24 hours. Seen from 10:00 on the 23rd, 23:50 is only
        // ten hours ago but yesterday, while noon on the 21st is 46 hours ago and gets a date. The
        // year is added only when it differs.
        PlayerPrefsManager.SettingLanguage = (int)SystemLanguage.English;
        Assert.Equal(label, Util.CustomConverTime(DateTime.Parse(time, CultureInfo.InvariantCulture), new(2026, 12, 23, 10, 0, 0)));
    }

    [Theory]
    [InlineData(SystemLanguage.English, "Gems")]
    [InlineData(SystemLanguage.Japanese, "Gems")]                   // not translated yet
    [InlineData(SystemLanguage.ChineseTraditional, "宝石")]
    public void A_missing_translation_falls_back(SystemLanguage language, string expected)
    {
        PlayerPrefsManager.SettingLanguage = (int)language;
        // Japanese falls back to the English text, and traditional Chinese gets the one in
        // simplified characters. A key that is in no table comes back as it is, so a gap shows on
        // the screen instead of throwing.
        Assert.Equal(expected, LanguageStaticData.GetInformationByCode("Item_Gems"));
        Assert.Equal("No_Such_Key", LanguageStaticData.GetInformationByCode("No_Such_Key"));
    }

    [Theory]
    [InlineData(SystemLanguage.English)]
    [InlineData(SystemLanguage.ChineseSimplified)]
    public void Random_names_fit_and_are_never_rude(SystemLanguage language)
    {
        // The names are drawn at random, hence many tries. The name is passed as the message,
        // because a failure could not be repeated without it.
        for (int i = 0; i < 200; i++)
        {
            var name = NameRandomizer.GetRandomName(language);
            Assert.True(NameRules.Fits(name) && NameRules.isLegalNumber(name), name);
            Assert.False(SensitiveWordsStaticData.CheckSensitiveWords(name), name);
        }
    }

    /// <summary>
    /// Rude words count in either case and inside a run of letters. 你去死 must be found here but not
    /// within 你去死角 or 你去死守 in the next test, so a plain search for parts of the text can't satisfy
    /// both.
    /// </summary>
    [Theory]
    [InlineData("You fucking idiot")]
    [InlineData("xXFuckYouXx")]
    [InlineData("你是sb")]
    [InlineData("大白痴！")]
    [InlineData("脑残")]
    [InlineData("你去死")]
    public void Rude_words_are_found(string text) => Assert.True(SensitiveWordsStaticData.CheckSensitiveWords(text));

    /// <summary>Each has a rude word inside another, or across two of them.</summary>
    [Theory]
    [InlineData("A class of assassins passes the cocktail glass in Scunthorpe, Essex")]
    [InlineData("The therapist's cocoon button: analyse the title document, Mr Dickens, and grapes for the snigger")]
    [InlineData("我操作失误，支援交给你，加强暴击，发射精准！")]
    [InlineData("今天生日你来吗？这里有几把锤子，一支那样的枪，角色情况不错")]
    [InlineData("那个电脑残血了，怪兽交给我！他太强，没办法克制，结果照样输了")]
    [InlineData("我妈逼我去睡觉。你去死角躲着，我又摔了个狗吃屎")]
    [InlineData("你去死守左边，我设法克服。苹果照样打不过他，他怎么老不死？")]
    public void Harmless_words_are_not_rude_because_of_a_part(string text) => Assert.False(SensitiveWordsStaticData.CheckSensitiveWords(text));

    [Fact]
    public void Packed_bytes_come_back_whole_or_not_at_all()
    {
        // 14 bytes repeated 500 times make 7000, long and regular enough for the packers to have
        // something to refer back to.
        var bytes = Encoding.UTF8.GetBytes(string.Concat(Enumerable.Repeat("knock, knock. ", 500)));
        var block = Util.LZ4Compress(bytes, 9);
        var stream = Util.LZMACompress(bytes);
        Assert.Equal(bytes, Util.LZ4Decompress(block));
        Assert.Equal(bytes, Util.LZMADecompress(stream));
        Assert.Equal("你好", Util.GZipDecompressString(Util.GZipCompressString("你好")));

        // Damaged input has to give null, neither an exception nor half a result. A byte too many
        // moves the four bytes at the end of the block, where the length stands.
        Assert.Null(Util.LZ4Decompress([.. block, 0]));
        // Read from the lowest byte up, these four are 2,147,483,647, the largest int.
        Assert.Null(Util.LZ4Decompress([.. block[..^4], 255, 255, 255, 127]));       // claims two gigabytes
        Assert.Null(Util.LZMADecompress(stream[..^9]));
    }

    [Fact]
    public void Files_are_packed_beside_each_other()
    {
        var (plain, packed, again) = (Path.Combine(Folders.Data, "plain"), Path.Combine(Folders.Data, "packed"), Path.Combine(Folders.Data, "again"));
        File.WriteAllText(plain, "knock, knock");
        // With delete: true the source goes once the work is done, with false it stays. So plain
        // is still there afterwards and packed is gone.
        Assert.True(Util.LZ4Compress(plain, packed, 9, delete: false) && Util.LZ4Decompress(packed, again, delete: true));
        Assert.Equal((true, false, "knock, knock"), (File.Exists(plain), File.Exists(packed), File.ReadAllText(again)));
        // Packing removes plain, so the text read below can only have come out of packed.
        Assert.True(Util.LZMACompress(plain, packed, delete: true) && Util.LZMADecompress(packed, plain, delete: false));
        Assert.Equal("knock, knock", File.ReadAllText(plain));
        Assert.False(Util.LZMADecompress(again, packed, delete: true)); // was never packed, so it stays
        Assert.True(File.Exists(again));
    }

    [Fact]
    public void A_shorter_text_replaces_a_longer_one()
    {
        var file = Path.Combine(Folders.Data, "notes", "a.txt");
        // Were the file not cut to its new length, the end of the first text would stay and
        // "shortg text" would be read.
        Assert.True(Util.WriteTextToFile("a long text", file) && Util.WriteTextToFile("short", file));
        Assert.Equal("short", Util.ReadTextFromFile(file));
        Util.Rename(file, file + ".old");
        // 0xEF is the first byte of the UTF-8 byte order mark. It is in the file, but
        // ReadTextFromFile leaves it out of the text.
        Assert.True(Util.ReadFileToBytes(file + ".old", out var bytes) && bytes[0] == 0xEF);
        Assert.False(Util.ReadFileToBytes(file, out _));
        // The parent is a file here, so no folder can be made of it; the failure is reported as
        // false and not thrown.
        Assert.False(Util.WriteTextToFile("below a file", Path.Combine(file + ".old", "b.txt")));
    }

    [Theory]
    [InlineData("13800138000", true, false, false)]
    [InlineData("ada@example.com", false, true, false)]
    [InlineData("10.0.0.255", false, false, true)]
    [InlineData("10.0.0.256", false, false, false)]
    [InlineData("", false, false, false)]
    public void Typed_texts_are_told_apart(string text, bool isMobile, bool isMail, bool isAddress)
    {
        // All three checks see each text, so one that accepts what belongs to another is caught
        // too. 256 is just above what a part of an address can hold.
        Assert.Equal((isMobile, isMail, isAddress), (Util.IsMobilePhone(text), Util.IsEmail(text), Util.IsIPv4(text)));
    }
}
