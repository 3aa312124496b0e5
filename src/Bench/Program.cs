/*
 * Runs the benchmarks named in the arguments, or the whole table if there are none. The switch
 * comes first: it serves the child processes that benchmarks start from this program, and returns
 * before the table is reached.
 */
using Quillet.Bench;

// With arguments, the program only runs a part of a benchmark. Some benchmarks start it that way, because they need a new process.
switch (args)
{
    case ["empty-window"]:
        FirstFrame.ShowEmptyWindow();
        return 0;
    // Matches exactly two arguments. Without a port, the name falls through and is reported as
    // unknown.
    case ["empty-endpoint", var port]:
        ServerThroughput.RunEmptyServer(port);
        return 0;
    case ["software-frames"]:
        SoftwareRendering.MeasureInThisProcess();
        return 0;
    case ["patch"]:
        Patches.MeasureInThisProcess();
        return 0;
}

(string Name, Action Measure)[] benchmarks =
[
    ("start", FirstFrame.Measure), ("patches", Patches.Measure), ("drawing", Drawing.Measure), ("software", SoftwareRendering.Measure),
    ("services", EventsAndPreferences.Measure), ("playing", WordLevels.Measure), ("next-level", NextLevel.Measure),
    ("blocks", Blocks.Measure), ("butterflies", Butterflies.Measure), ("bowls", Bowls.Measure), ("tiles", Tiles.Measure), ("map", Map.Measure),
    ("friends", Friends.Measure), ("rankings", Rankings.Measure), ("resting", IdleScreens.Measure), ("serving", ServerThroughput.Measure),
    ("saving", ServiceWrites.Measure), ("saves", WinUpload.Measure),
];
// Checks the names before measuring, so a misspelt last name doesn't surface after minutes of
// work.
if (args.FirstOrDefault(name => !benchmarks.Any(benchmark => benchmark.Name == name)) is { } unknownName)
{
    Console.Error.WriteLine($"There is no benchmark '{unknownName}'. Choose from: {string.Join(", ", benchmarks.Select(static benchmark => benchmark.Name))}");
    return 2;
}

Log.Written += (level, text, error) =>
{
    if (level == LogLevel.Error) Console.Error.WriteLine($"{text}\n{error}");
};
// The table sets the order: "map drawing" runs drawing first, and a repeated name runs once.
foreach (var (name, measure) in benchmarks)
    if (args.Length == 0 || args.Contains(name)) measure();
return 0;
