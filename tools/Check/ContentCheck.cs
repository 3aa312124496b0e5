using Quillet.Tools.Puzzles;

namespace Quillet.Tools.Check;

/// <summary>
/// Judges one kind of content. A new check derives from this class and stands in <see cref="All"/>: that is enough
/// for tools/check to run it and for the tests to fail with it.
/// </summary>
public abstract class ContentCheck
{
    public static IReadOnlyList<ContentCheck> All { get; } =
    [
        new LevelCheck(), new BonusWordCheck(), new DailyPuzzleCheck(), new DefinitionCheck(), new GardenCheck(), new HalloweenCheck(),
        new PostcardCheck(), new CalendarCheck(), new PictureCheck(), new QuestCheck(), new SoundCheck(), new TableCheck(), new TextCheck(),
        new SegmentCheck(), new ServiceCheck(), new PuzzleTableCheck(),
        .. LevelBook.All.SelectMany(static book =>
            Enumerable.Range(0, Editions.Count + 1).Select(edition => new LevelBookCheck(book, edition) { TimeLimit = edition == 0 ? 3 : 1 })),
    ];

    /// <summary>What is judged, as the tools call it: levels, pictures ...</summary>
    public virtual string Name => GetType().Name.Replace("Check", "s").ToLowerInvariant();

    /// <summary>Each broken rule in a sentence that names the culprit. Nothing may break in what ships.</summary>
    /// <param name="root">The folder of the project.</param>
    public abstract IEnumerable<string> FindErrors(string root);

    /// <summary>How many seconds a check that could go on for long may take. Whoever asks for it by name has more time than the tests.</summary>
    public float TimeLimit { get; set; } = 3;

    /// <summary>What is worth reading about the content although no rule is broken: counts, curves, worst offenders.</summary>
    public virtual IEnumerable<string> GetSummary(string root) => [];
}
