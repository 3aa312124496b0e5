using Quillet.Tools.Puzzles;
using Quillet.Tools.Words;

namespace Quillet.Tools.Check;

/// <summary>
/// Checks one kind of content. To add a check, derive from this class and list it in <see cref="All"/>: tools/check and the tests run
/// everything in that list.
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

    /// <summary>The name of the check on the command line: "levels", "pictures" ...</summary>
    public virtual string Name => GetType().Name.Replace("Check", "s").ToLowerInvariant();

    /// <summary>Returns one sentence for each error, which says where it is. Content must not ship with errors.</summary>
    /// <param name="root">The folder of the project.</param>
    public abstract IEnumerable<string> FindErrors(string root);

    /// <summary>In seconds. Checks that simulate games stop after this time. tools/check allows more for a check that is named on the command line.</summary>
    public float TimeLimit { get; set; } = 3;

    /// <summary>Returns statistics about content without errors, line by line.</summary>
    public virtual IEnumerable<string> GetSummary(string root) => [];

    /// <summary>Creates the rules for crosswords from the project's word lists.</summary>
    protected static LevelRules CreateRules(string root) => new(new Lexicon(Path.Combine(root, "tools", "Words")));
}
