using System.Text.RegularExpressions;
using Newtonsoft.Json;

namespace Quillet.Tools.Check;

/// <summary>Every text that the code asks for by its key is there, once, and can be filled in.</summary>
internal sealed partial class TextCheck : ContentCheck
{
    public override IEnumerable<string> FindErrors(string root)
    {
        var texts = Texts(root);
        foreach (var twice in texts.CountBy(text => text.Key).Where(key => key.Value > 1)) yield return $"{twice.Key} has two texts";
        foreach (var (key, text) in texts.Where(text => text.Text.Length == 0 || text.Text != text.Text.Trim()))
            yield return $"{key} is empty or has blanks at an end";
        foreach (var (key, text) in texts.Where(text => !CanBeFilled(text.Text))) yield return $"{key} has a broken place to fill in: {text}";

        foreach (var (file, key) in KeysAskedFor(root).ExceptBy(texts.Select(text => text.Key), asked => asked.Key))
            yield return $"{file} asks for {key}, which has no text";
    }

    public override IEnumerable<string> GetSummary(string root) =>
        [$"{Texts(root).Length} texts, {KeysAskedFor(root).DistinctBy(asked => asked.Key).Count()} of them asked for so far"];

    private static IEnumerable<(string File, string Key)> KeysAskedFor(string root) =>
        from file in Directory.EnumerateFiles(Path.Combine(root, "src"), "*.cs", SearchOption.AllDirectories)
        from match in Asked().Matches(File.ReadAllText(file))
        select (Path.GetFileName(file), match.Groups["key"].Value);

    /// <summary>{0}, {1} ... without a gap, and no other brace.</summary>
    private static bool CanBeFilled(string text)
    {
        var places = Place().Matches(text).Select(match => int.Parse(match.Groups[1].Value)).Distinct().Order().ToArray();
        return places.SequenceEqual(Enumerable.Range(0, places.Length)) && !Place().Replace(text, "").AsSpan().ContainsAny('{', '}');
    }

    private static (string Key, string Text)[] Texts(string root)
    {
        var common = Read(root, "EN_Google Sheets", new { dataList = new[] { new { Key = "", Value = "" } } });
        var tile = Read(root, "tile/LocalizationConfig_Sheet1", new { dataList = new[] { new { Id = 0, English = "" } } });
        return [.. common.dataList.Select(row => (row.Key, row.Value)), .. tile.dataList.Select(row => ($"{row.Id}", row.English))];
    }

    private static T Read<T>(string root, string sheet, T shape) =>
        JsonConvert.DeserializeAnonymousType(File.ReadAllText(Path.Combine(root, "content", "config", sheet + ".json")), shape)!;

    [GeneratedRegex(@"\{(\d)\}")]
    private static partial Regex Place();

    [GeneratedRegex("""(?:LanguageManager\.Get\(|languageKey = )(?:"(?<key>\w+)"|(?<key>\d+))""")]
    private static partial Regex Asked();
}
