using Newtonsoft.Json;
using Quillet.Tools.Words;

namespace Quillet.Tools.Levels;

/// <summary>Makes all levels of the classic game and the lists of bonus words. The same sources give the same files.</summary>
internal static class LevelsTool
{
    public static int Run(string[] _)
    {
        var lexicon = new Lexicon(Path.Combine("tools", "Words"));
        foreach (var list in lexicon.Bonus.GroupBy(word => word.Length))
            File.WriteAllText(Path.Combine("content", "extraword", $"{list.Key}.json"), JsonConvert.SerializeObject(list.Order(StringComparer.Ordinal)) + "\n");
        File.Copy(Path.Combine("tools", "Words", "LICENSE.txt"), Path.Combine("content", "extraword", "LICENSE.txt"), true);

        var themes = Lines("themes.txt").Select(line => line.Split(' ').ToHashSet()).ToArray();
        var opening = Lines("opening.txt").Select(line => line.Split(' ')).ToArray();
        var maker = new LevelMaker(lexicon, themes);
        var number = 0;
        foreach (var (world, place) in LevelFiles.All)
        {
            var levels = Enumerable.Range(0, LevelFiles.Count(world, place))
                .Select(index => ++number <= opening.Length ? maker.Make(opening[index]) : maker.Make(Aim.Of(world, place, index, number), world)).ToArray();
            LevelFiles.Write(Path.Combine("content", "level", LevelFiles.Name(world, place) + ".json"), levels);
            Console.WriteLine($"{LevelFiles.Name(world, place),-12} {levels.Length} levels, {levels.Min(level => level.Letters.Length)} to {levels.Max(level => level.Letters.Length)} letters, up to {levels.Max(level => level.Answers.Count)} words");
        }
        return 0;
    }

    private static IEnumerable<string> Lines(string name) =>
        File.ReadLines(Path.Combine("tools", "Levels", name)).Where(line => line != "" && !line.StartsWith('#'));
}
