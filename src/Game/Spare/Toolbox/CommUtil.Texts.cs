using System.Globalization;
using System.Text.RegularExpressions;

namespace Quillet.Game;

// Helper methods for numbers, texts and lists.
public static partial class CommUtil
{
    /// <summary>
    /// Shortens a large number to the given number of decimals. With two decimals, 1050 becomes "1.05K". The number is rounded down.
    /// </summary>
    public static string ShortenNumber(int number, int digits)
    {
        if (number < 1_000) return $"{number}";
        var (unit, suffix) = number switch
        {
            < 1_000_000 => (1_000, "K"),
            < 1_000_000_000 => (1_000_000, "M"),
            _ => (1_000_000_000, "B"),
        };
        // The size of one step of the last decimal. For example, with two decimals, it is 10 for thousands, because 1.01K is 1010.
        var part = unit / (int)Math.Pow(10, digits);
        var fraction = number % unit / part;
        return $"{number / unit}.{fraction.ToString(CultureInfo.InvariantCulture).PadLeft(digits, '0')}{suffix}";
    }

    public static int ParseInt(string? text, int fallback) => int.TryParse(text, CultureInfo.InvariantCulture, out var number) ? number : fallback;

    /// <summary>Reads a price such as "1.99", and returns it in cents.</summary>
    /// <param name="fallback">
    /// Returned as it is if the text is empty. If the text isn't a number, the result is the fallback multiplied by 100.
    /// </param>
    public static int ParseCent(string? text, int fallback)
    {
        if (string.IsNullOrEmpty(text)) return fallback;
        var price = XUtils.ParseFloatOrNull(text) ?? fallback;
        return (int)(price * 100);
    }

    /// <summary>Whether the first text contains the second one, ignoring case and spaces.</summary>
    public static bool ContainsText(string? text, string? searchText) =>
        text is not null && searchText is not null && Normalize(text).Contains(Normalize(searchText));

    /// <summary>Whether a version is at least as new as another one. Compares the numbers, so "v1.10" is newer than "1.9".</summary>
    public static bool IsSameOrLaterVersion(string? version, string? otherVersion) =>
        !string.IsNullOrEmpty(version) && !string.IsNullOrEmpty(otherVersion) && ParseVersion(version) >= ParseVersion(otherVersion);

    /// <summary>Returns the positions at which a word is divided. The parts' lengths "3,4,2" lead to the positions 3 and 7.</summary>
    public static int[] ParseWordBreaks(string? partLengths)
    {
        if (string.IsNullOrEmpty(partLengths)) return [];
        var lengths = Array.ConvertAll(partLengths.Split(','), static part => ParseInt(part, int.MinValue));
        if (lengths.Contains(int.MinValue)) return [];
        if (lengths.Length == 1) return lengths[0] >= 1 ? lengths : [];

        var breaks = new int[lengths.Length - 1];
        var position = 0;
        for (var i = 0; i < breaks.Length; i++)
        {
            position += lengths[i];
            breaks[i] = position;
        }
        return breaks;
    }

    /// <summary>Reads how many stars a level has. Every character except for "2" and "3" counts as one star.</summary>
    public static int ParseLevelStars(char digit) => digit is '2' or '3' ? digit - '0' : 1;

    public static Color ConvertColor(string? hexCode) => CUtils.ConvertColor(hexCode ?? "");

    /// <summary>Removes a random item from the list and returns it.</summary>
    public static T TakeRandomItem<T>(List<T> list)
    {
        var index = Stage.Random.Between(0, list.Count);
        var item = list[index];
        list.RemoveAt(index);
        return item;
    }

    /// <summary>
    /// Returns random items of a list, without changing the list. If the list doesn't have more than <paramref name="count"/> items, returns the list
    /// itself.
    /// </summary>
    public static List<T> ChooseRandomItems<T>(List<T> list, int count)
    {
        if (count >= list.Count) return list;
        var remaining = list.ToList();
        return [.. Enumerable.Range(0, count).Select(_ => TakeRandomItem(remaining))];
    }

    private static string Normalize(string text) => text.ToUpperInvariant().Replace(" ", "");

    private static Version ParseVersion(string text)
    {
        var number = VersionNumber().Match(text).Value;
        // `Version.Parse` fails if the text has only one number, so add a second one.
        return Version.Parse(number.Contains('.') ? number : number + ".0");
    }

    [GeneratedRegex(@"[0-9]+(\.[0-9]+)*")]
    private static partial Regex VersionNumber();
}
