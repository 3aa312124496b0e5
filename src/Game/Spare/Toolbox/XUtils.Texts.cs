using System.Globalization;
using System.Security.Cryptography;

namespace Quillet.Game;

// Helper methods for hashes, escape sequences and random choices.
public static partial class XUtils
{
    public static string Md5File(string file)
    {
        try
        {
            using var stream = File.OpenRead(file);
            return CommonMethod.FormatMD5(MD5.HashData(stream));
        }
        catch (Exception error) { throw new IOException("md5file() fail, error:" + error.Message, error); }
    }

    /// <summary>Converts each character to an escape sequence, such as "\u00e9" for "é".</summary>
    public static string EscapeUnicode(string text) => string.Concat(text.Select(static unit => $"\\u{(int)unit:x4}"));

    /// <summary>
    /// Converts each character to an escape sequence with capital digits, such as "\u00E9" for "é". Emoji are lost, because they consist of two code
    /// units, each of which becomes the replacement character.
    /// </summary>
    public static string EscapeUnicodeWithoutSurrogates(string text) =>
        string.Concat(text.Select(static unit => $"\\u{(char.IsSurrogate(unit) ? 0xFFFD : unit):X4}"));

    /// <summary>Converts escape sequences such as "\u00e9" back to text. Ignores an incomplete sequence at the end.</summary>
    public static string UnescapeUnicode(string escaped)
    {
        const int sequenceLength = 6;
        var sequences = escaped.Chunk(sequenceLength).Where(static sequence => sequence.Length == sequenceLength);
        return string.Concat(sequences.Select(ParseCharacter));

        static char ParseCharacter(char[] sequence)
        {
            var digits = sequence.AsSpan("\\u".Length);
            return (char)ushort.Parse(digits, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture);
        }
    }

    /// <summary>Returns a random index.</summary>
    /// <param name="percentages">The probability of each index, such as "30%". If the sum is less than 100%, the rest counts for index 0.</param>
    public static int ChooseIndexByPercent(string?[]? percentages)
    {
        var remaining = Stage.Random.Between(0, 100);
        if (percentages is null) return 0;
        for (var i = 0; i < percentages.Length; i++)
        {
            if (percentages[i] is { } percentage) remaining -= int.Parse(percentage.Replace("%", ""));
            if (remaining < 0) return i;
        }
        return 0;
    }
}
