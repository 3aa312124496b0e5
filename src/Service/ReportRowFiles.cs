namespace Quillet.Service;

/// <summary>
/// Rows that games report, in a file a day. Each day has its share of the room that all may take, so that a flood spoils one day's rows
/// and leaves what players keep its place on the disk.
/// </summary>
internal sealed class ReportRowFiles(string folder, long room, Action<string> log)
{
    private const int Days = 30;

    private readonly Lock writing = new();
    private DateTime tidied, missed;

    public void Add(DateTimeOffset now, string line)
    {
        lock (writing)
        {
            if (tidied != now.Date) DeleteOld(now);
            var file = new FileInfo(Path.Combine(folder, $"rows-{now:yyyy-MM-dd}.jsonl"));
            try
            {
                if (file.Exists && file.Length + line.Length > room / Days) Miss(now, "they have filled their share of the room");
                else File.AppendAllText(file.FullName, line + "\n");
            }
            catch (IOException error) { Miss(now, error.Message); }
        }
    }

    /// <summary>A game would only ask again, so it hears nothing of it. The operator does, once a day.</summary>
    private void Miss(DateTimeOffset now, string why)
    {
        if (missed != now.Date) log($"From now on rows that games report are left out today: {why}");
        missed = now.Date;
    }

    private void DeleteOld(DateTimeOffset now)
    {
        tidied = now.Date;
        var oldest = $"rows-{now.AddDays(-Days):yyyy-MM-dd}.jsonl";
        foreach (var file in Directory.GetFiles(folder, "rows-*.jsonl"))
            if (string.CompareOrdinal(Path.GetFileName(file), oldest) < 0) File.Delete(file);
    }
}
