using Quillet.Bench;

// What some of them are measured beside runs in a process of its own.
switch (args)
{
    case ["empty-window"]:
        FirstFrame.ShowEmptyWindow();
        return 0;
    case ["empty-endpoint", var port]:
        ServerThroughput.ServeNothing(port);
        return 0;
    case ["software-frames"]:
        Software.Draw();
        return 0;
    case ["patch"]:
        Patches.Load();
        return 0;
}

(string Name, Action Measure)[] all =
[
    ("start", FirstFrame.Measure), ("patches", Patches.Measure), ("drawing", Drawing.Measure), ("software", Software.Measure),
    ("services", EventsAndPreferences.Measure), ("playing", Playing.Measure), ("next-level", NextLevel.Measure),
    ("blocks", Blocks.Measure), ("butterflies", Butterflies.Measure), ("bowls", Bowls.Measure), ("tiles", Tiles.Measure), ("map", Map.Measure),
    ("friends", Friends.Measure), ("rankings", Rankings.Measure), ("resting", Resting.Measure), ("serving", ServerThroughput.Measure),
    ("saving", ServiceWrites.Measure), ("saves", WinUpload.Measure),
];
if (args.FirstOrDefault(name => !all.Any(one => one.Name == name)) is { } unknown)
{
    Console.Error.WriteLine($"There is no '{unknown}'; there are {string.Join(", ", all.Select(static one => one.Name))}");
    return 2;
}

Log.Written += (level, text, error) =>
{
    if (level == LogLevel.Error) Console.Error.WriteLine($"{text}\n{error}");
};
foreach (var (name, measure) in all)
    if (args.Length == 0 || args.Contains(name)) measure();
return 0;
