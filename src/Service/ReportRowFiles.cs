namespace Quillet.Service;

/// <summary>
/// Writes the rows that games report into one file per day, and deletes old files. Each day can only use its share of the size limit, so
/// that a flood of rows costs a single day's reports and leaves room on the disk for the players' documents.
/// </summary>
/// <param name="maxBytes">The maximum size of all files together.</param>
internal sealed class ReportRowFiles(string folder, long maxBytes, Action<string> log)
{
    private const int DaysKept = 30;

    private readonly Lock writeLock = new();
    private DateTime lastCleanupDate, lastLossDate;

    public void Add(DateTimeOffset now, string line)
    {
        lock (writeLock)
        {
            if (lastCleanupDate != now.Date) DeleteOldFiles(now);
            var file = new FileInfo(Path.Combine(folder, $"rows-{now:yyyy-MM-dd}.jsonl"));
            try
            {
                if (file.Exists && file.Length + line.Length > maxBytes / DaysKept) LogLoss(now, "today's file has reached its maximum size");
                else File.AppendAllText(file.FullName, line + "\n");
            }
            catch (IOException error) { LogLoss(now, error.Message); }
        }
    }

    /// <summary>Logs once a day that rows are lost. The request doesn't fail, because the game would only send the row again.</summary>
    private void LogLoss(DateTimeOffset now, string reason)
    {
        if (lastLossDate != now.Date) log($"Reported rows are left out for the rest of the day: {reason}");
        lastLossDate = now.Date;
    }

    private void DeleteOldFiles(DateTimeOffset now)
    {
        lastCleanupDate = now.Date;
        var oldestName = $"rows-{now.AddDays(-DaysKept):yyyy-MM-dd}.jsonl";
        foreach (var file in Directory.GetFiles(folder, "rows-*.jsonl"))
            if (string.CompareOrdinal(Path.GetFileName(file), oldestName) < 0) File.Delete(file);
    }
}
