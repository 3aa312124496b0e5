/*
 * Joins two tables of texts into one list and checks it, then searches the C# files under src for
 * keys that the list lacks. ReadTexts builds the list, and FindUsedKeys matches a pattern against
 * the source text. Only keys written out at the place of use are found, not ones held in a
 * variable or put together at run time.
 */
using System.Text.RegularExpressions;
using Newtonsoft.Json;

namespace Quillet.Tools.Check;

/// <summary>Checks that every text which the code looks up exists once, and that its placeholders are valid.</summary>
internal sealed partial class TextCheck : ContentCheck
{
    public override IEnumerable<string> FindErrors(string root)
    {
        var texts = ReadTexts(root);
        // Counts over both tables together, so a key "12" in one and an Id 12 in the other
        // collide.
        foreach (var repeated in texts.CountBy(text => text.Key).Where(key => key.Value > 1)) yield return $"{repeated.Key} has two texts";
        foreach (var (key, text) in texts.Where(text => text.Text.Length == 0 || text.Text != text.Text.Trim()))
            yield return $"{key} is empty or begins or ends with a space";
        foreach (var (key, text) in texts.Where(text => !HasValidPlaceholders(text.Text))) yield return $"{key} has a broken place to fill in: {text}";

        // ExceptBy returns each key once, so a missing text is reported for just one of the files
        // that use it.
        foreach (var (file, key) in FindUsedKeys(root).ExceptBy(texts.Select(text => text.Key), used => used.Key))
            yield return $"{file} uses {key}, which has no text";
    }

    public override IEnumerable<string> GetSummary(string root) =>
        [$"{ReadTexts(root).Length} texts, {FindUsedKeys(root).DistinctBy(used => used.Key).Count()} of them used"];

    private static IEnumerable<(string File, string Key)> FindUsedKeys(string root) =>
        from file in Directory.EnumerateFiles(Path.Combine(root, "src"), "*.cs", SearchOption.AllDirectories)
        from match in UsedKey().Matches(File.ReadAllText(file))
        select (Path.GetFileName(file), match.Groups["key"].Value);

    /// <summary>Whether the placeholders are {0}, {1} ... without a gap, and there are no other braces.</summary>
    private static bool HasValidPlaceholders(string text)
    {
        // Order and repetition don't matter: "{1} of {0}" gives 0, 1 and is valid, but "{0} {2}"
        // gives 0, 2 where 0, 1 is expected.
        var numbers = Placeholder().Matches(text).Select(match => int.Parse(match.Groups[1].Value)).Distinct().Order().ToArray();
        // Any brace left after removing the placeholders is an error, which also rules out "{12}"
        // and "{0:N0}".
        return numbers.SequenceEqual(Enumerable.Range(0, numbers.Length)) && !Placeholder().Replace(text, "").AsSpan().ContainsAny('{', '}');
    }

    private static (string Key, string Text)[] ReadTexts(string root)
    {
        var common = Read(root, "EN_Google Sheets", new { dataList = new[] { new { Key = "", Value = "" } } });
        // The numeric ids become text below, because FindUsedKeys returns bare numbers as text,
        // too.
        var tile = Read(root, "tile/LocalizationConfig_Sheet1", new { dataList = new[] { new { Id = 0, English = "" } } });
        return [.. common.dataList.Select(row => (row.Key, row.Value)), .. tile.dataList.Select(row => ($"{row.Id}", row.English))];
    }

    /// <summary>
    /// The shape only tells the compiler the anonymous type T; its values aren't used.
    /// </summary>
    private static T Read<T>(string root, string sheet, T shape) =>
        JsonConvert.DeserializeAnonymousType(File.ReadAllText(Path.Combine(root, "content", "config", sheet + ".json")), shape)!;

    [GeneratedRegex(@"\{(\d)\}")]
    private static partial Regex Placeholder();

    /// <summary>
    /// Both alternatives fill the same group: Get("Play") gives Play, and languageKey = 12 gives
    /// 12.
    /// </summary>
    [GeneratedRegex("""(?:LanguageManager\.Get\(|languageKey = )(?:"(?<key>\w+)"|(?<key>\d+))""")]
    private static partial Regex UsedKey();
}
