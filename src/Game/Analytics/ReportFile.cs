using System.Collections.Concurrent;
using System.Text;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillet.Service;

namespace Quillet.Game;

/// <summary>
/// Writes all reports to reports/events.jsonl in the data folder, one JSON object per line. When the file is full, it replaces events-before.jsonl
/// and a new one begins, so there are never more than two files. Writes about once a second, on a background thread.
/// </summary>
public sealed class ReportFile : Component
{
    private const int MaxFileSize = 300 * 1024;
    private const float WriteIntervalSeconds = 1;

    private static readonly PerStage<ReportFile> Instance = new(static () => Stage.Persistent.Add(new Node("Reports")).Add<ReportFile>());

    private readonly string folder = Path.Combine(Stage.DataFolder, "reports");
    private readonly ConcurrentQueue<Line> queue = [];
    private readonly Lock fileLock = new();
    private float secondsUntilWrite = WriteIntervalSeconds;

    /// <summary>Whether writing to the file has failed. Stored so that the error is logged only once.</summary>
    private bool hasFailed;

    private string FilePath => Path.Combine(folder, "events.jsonl");

    /// <param name="kind">The kind of report, such as "event". In the JSON object, this is the key of the report's name.</param>
    /// <param name="services">The names of the analytics services that the report is meant for.</param>
    public static void Add(string kind, string name, string services, IEnumerable<KeyValuePair<string, string>>? values) =>
        Instance.Value.queue.Enqueue(new(Stage.Clock.UtcNow, kind, name, services, values, Row: null));

    /// <summary>Returns a delegate that adds a table row to the file. The delegate can be called on any thread.</summary>
    public static Action<string, JObject> CreateRowWriter()
    {
        // These properties are read here, because they can't be read on other threads.
        var file = Instance.Value;
        var clock = Stage.Clock;
        return (table, row) => file.queue.Enqueue(new(clock.UtcNow, "row", table, Services: "", Values: null, row));
    }

    /// <summary>Writes all waiting lines to the file, and returns the lines of the file.</summary>
    public static string[] ReadLines()
    {
        var file = Instance.Value;
        lock (file.fileLock)
        {
            file.Write();
            return File.Exists(file.FilePath) ? File.ReadAllLines(file.FilePath) : [];
        }
    }

    protected override void OnUpdate()
    {
        secondsUntilWrite -= Stage.Clock.Delta;
        if (secondsUntilWrite > 0 || queue.IsEmpty) return;
        secondsUntilWrite = WriteIntervalSeconds;
        Task.Run(Write);
    }

    protected override void OnDestroy() => Write();

    private void Write()
    {
        lock (fileLock)
        {
            if (queue.IsEmpty) return;
            var text = new StringBuilder();
            while (queue.TryDequeue(out var line)) text.Append(line.ToJson()).Append('\n');
            try { AppendToFile(text.ToString()); }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                if (!hasFailed) Log.Warn($"Reports can't be written to {FilePath}, and are lost: {error.Message}");
                hasFailed = true;
            }
        }
    }

    /// <summary>Adds text to the file. If the file is already full, renames it first, so that a new one begins.</summary>
    private void AppendToFile(string text)
    {
        Directory.CreateDirectory(folder);
        if (File.Exists(FilePath) && new FileInfo(FilePath).Length > MaxFileSize)
            File.Move(FilePath, Path.Combine(folder, "events-before.jsonl"), overwrite: true);
        File.AppendAllText(FilePath, text);
    }

    /// <summary>A line of the file: either an event with its values, or a row of a table.</summary>
    private sealed record Line(DateTimeOffset Time, string Kind, string Name, string Services, IEnumerable<KeyValuePair<string, string>>? Values, JObject? Row)
    {
        public string ToJson()
        {
            var line = new JObject { ["time"] = Time.UtcDateTime, [Kind] = Name };
            if (Services != "") line["to"] = Services;
            if (Row is not null) line["with"] = Row;
            else if (Values?.Any() == true) line["with"] = new JObject(Values.Select(static value => new JProperty(value.Key, value.Value)));
            return PersonalData.Mask(line).ToString(Formatting.None);
        }
    }
}
