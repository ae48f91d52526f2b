/*
 * Picks one pattern of word kinds for the language and fills it from left to right with random
 * words. Each word may come from another row, so adjectives and nouns mix freely. The name is
 * empty if the table offers no usable word.
 */
namespace Knockabout.Data.Texts;

/// <summary>Makes up names for players who can't decide.</summary>
public static class NameRandomizer
{
    const int EnglishLetters = 14, ChineseLetters = 7;

    /// <summary>Columns of the word table. "Noun" is either of the two.</summary>
    enum Word { Adjective, Auxiliary, Noun, Noun_1, Noun_2 }

    static readonly Word[][] english = [[Word.Adjective, Word.Noun_2]];
    static readonly Word[][] chinese =
    [
        [Word.Adjective, Word.Auxiliary, Word.Noun],
        [Word.Adjective, Word.Auxiliary, Word.Adjective, Word.Noun_1],
        [Word.Noun, Word.Auxiliary, Word.Noun],
        [Word.Adjective, Word.Noun],
    ];

    /// <summary>A word that doesn't fit any more is left out.</summary>
    public static string GetRandomName(SystemLanguage language)
    {
        bool isChinese = language.IsChinese();
        var rows = RandomNameStaticData.Instance.Data.Where(row => row.Language == (isChinese ? "Chinese" : "English")).ToList();
        var name = "";
        foreach (var kind in Any(isChinese ? chinese : english))
        {
            var word = Draw(rows, kind);
            // With 5 Chinese letters so far, a word of 3 would make 8 and is skipped; a shorter
            // one after it may still fit.
            if (name.Length + word.Length <= (isChinese ? ChineseLetters : EnglishLetters)) name += word;
        }
        return name;
    }

    static string Draw(List<RandomName> rows, Word kind)
    {
        // Settled before Cell is asked, whose last case would read Noun as Noun_2.
        if (kind == Word.Noun) kind = Any([Word.Noun_1, Word.Noun_2]);
        string[] words = [.. rows.Select(row => Cell(row, kind).Trim()).Where(word => word != "" && !SensitiveWordsStaticData.CheckSensitiveWords(word))];
        return words.Length == 0 ? "" : Any(words);
    }

    static string Cell(RandomName row, Word kind) => kind switch
    {
        Word.Adjective => row.Adjective,
        Word.Auxiliary => row.Auxiliary,
        Word.Noun_1 => row.Noun_1,
        _ => row.Noun_2,
    };

    /// <summary>
    /// Throws on an empty array, hence the check in Draw.
    /// </summary>
    static T Any<T>(T[] things) => things[Random.Shared.Next(things.Length)];
}
