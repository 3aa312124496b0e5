using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Quillet.Service;

/// <summary>
/// Writes telemetry rows into one file per day, and deletes old files. Each day has its own size limit. A flood of rows therefore costs only one day's
/// telemetry, and leaves room on the disk for the players' data.
/// </summary>
/// <param name="maxBytes">The maximum size of all files together.</param>
internal sealed class ReportRowFiles(string folder, long maxBytes, Action<string> log)
{
    private const int DaysKept = 30, MaxRowLength = 16 * 1024;

    private readonly Lock writeLock = new();
    private DateTime lastCleanupDate, lastLossDate;

    /// <summary>Writes a row to today's file. Personal data is masked, except for the ids that distinguish players.</summary>
    /// <exception cref="BadRequestException">The row is too long.</exception>
    public void Add(DateTimeOffset now, string table, JObject row)
    {
        var line = PersonalData.Mask(new() { ["time"] = now.UtcDateTime, ["row"] = table, ["with"] = row }).ToString(Formatting.None);
        if (line.Length > MaxRowLength) throw new BadRequestException("The row is too long");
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

    /// <summary>Logs that telemetry rows are lost, at most once a day. The game receives no error, because it would otherwise send the rows again.</summary>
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
