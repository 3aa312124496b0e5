using System.Globalization;
using System.Text.RegularExpressions;

namespace Quillet.Game;

public static partial class CommUtil
{
    /// <summary>"1.05K" for 1,050 with two digits.</summary>
    public static string ShortNum(int num, int digits)
    {
        var (unit, sign) = num switch { < 1_000 => (1, ""), < 1_000_000 => (1_000, "K"), < 1_000_000_000 => (1_000_000, "M"), _ => (1_000_000_000, "B") };
        if (unit == 1) return $"{num}";
        var rest = num % unit / (unit / (int)Math.Pow(10, digits));
        return $"{num / unit}.{rest.ToString(CultureInfo.InvariantCulture).PadLeft(digits, '0')}{sign}";
    }

    public static int ParseInt(string? text, int fallback) => int.TryParse(text, CultureInfo.InvariantCulture, out var number) ? number : fallback;

    /// <summary>A price in cents. What is behind them is cut off.</summary>
    public static int ParseCent(string? text, int fallback) => string.IsNullOrEmpty(text) ? fallback : (int)((XUtils.ParseFloatOrNull(text) ?? fallback) * 100);

    /// <summary>Whatever the case and the spaces.</summary>
    public static bool ContainsString(string? str, string? other) => str is not null && other is not null && Plain(str).Contains(Plain(other));

    /// <summary>Whether the first version is the same or a later one: "v1.10" and "1.9".</summary>
    public static bool CompareStringValue(string? str1, string? str2) =>
        !string.IsNullOrEmpty(str1) && !string.IsNullOrEmpty(str2) && VersionIn(str1) >= VersionIn(str2);

    /// <summary>Where a word is parted, by the lengths of its parts: "3,4,2" gives 3 and 7.</summary>
    public static int[] GetWordSplit(string? word)
    {
        if (string.IsNullOrEmpty(word)) return [];
        var lengths = Array.ConvertAll(word.Split(','), static part => ParseInt(part, int.MinValue));
        if (lengths.Contains(int.MinValue)) return [];
        if (lengths.Length == 1) return lengths[0] >= 1 ? lengths : [];
        var sum = 0;
        return [.. lengths[..^1].Select(length => sum += length)];
    }

    public static int GetLevelStar(char star) => star is '2' or '3' ? star - '0' : 1;
    public static Color ConvertColor(string? colorString) => CUtils.ConvertColor(colorString ?? "");

    /// <summary>Takes one out of the list.</summary>
    public static T RandomOneFromList<T>(List<T> list)
    {
        var index = Stage.Random.Between(0, list.Count);
        var one = list[index];
        list.RemoveAt(index);
        return one;
    }

    /// <summary>So many of the list, which stays as it is; the list itself if there aren't more.</summary>
    public static List<T> RandomFromList<T>(List<T> list, int count)
    {
        if (count >= list.Count) return list;
        var left = list.ToList();
        return [.. Enumerable.Range(0, count).Select(_ => RandomOneFromList(left))];
    }

    private static string Plain(string text) => text.ToUpperInvariant().Replace(" ", "");

    private static Version VersionIn(string text) =>
        Number().Match(text).Value is var number && number.Contains('.') ? Version.Parse(number) : Version.Parse(number + ".0");

    [GeneratedRegex(@"[0-9]+(\.[0-9]+)*")]
    private static partial Regex Number();
}
