using System.Collections.Concurrent;
using System.Text;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillet.Service;

namespace Quillet.Game;

/// <summary>
/// Everything that is reported, a JSON object a line: reports/events.jsonl in the data folder. A worker writes it about once a
/// second. A full file takes the place of the one before, so that there are never more than two.
/// </summary>
public sealed class ReportFile : Component
{
    private const int Longest = 300 * 1024;
    private const float Pause = 1;

    private static readonly PerStage<ReportFile> here = new(static () => Stage.Persistent.Add(new Node("Reports")).Add<ReportFile>());

    private readonly string folder = Path.Combine(Stage.DataFolder, "reports");
    private readonly ConcurrentQueue<Line> waiting = [];
    private readonly Lock writing = new();
    private float wait = Pause;
    private bool failed;

    /// <summary>What has been written since the file was last full.</summary>
    private string Location => Path.Combine(folder, "events.jsonl");

    /// <param name="kind">Whether it is an event, or a row of a table.</param>
    /// <param name="to">Whom it is meant for.</param>
    public static void Add(string kind, string name, string to, IEnumerable<KeyValuePair<string, string>>? values) =>
        here.Value.waiting.Enqueue(new(Stage.Clock.UtcNow, kind, name, to, values, null));

    /// <summary>A way for rows that any thread may take.</summary>
    public static Action<string, JObject> CreateRowWriter()
    {
        var (file, clock) = (here.Value, Stage.Clock);
        return (table, row) => file.waiting.Enqueue(new(clock.UtcNow, "row", table, "", null, row));
    }

    /// <summary>Its lines, and those that still waited. Nobody writes meanwhile.</summary>
    public static string[] Read()
    {
        var file = here.Value;
        lock (file.writing)
        {
            file.Write();
            return File.Exists(file.Location) ? File.ReadAllLines(file.Location) : [];
        }
    }

    protected override void OnUpdate()
    {
        if ((wait -= Stage.Clock.Delta) > 0 || waiting.IsEmpty) return;
        wait = Pause;
        Task.Run(Write);
    }

    protected override void OnDestroy() => Write();

    private void Write()
    {
        lock (writing)
        {
            if (waiting.IsEmpty) return;
            var text = new StringBuilder();
            while (waiting.TryDequeue(out var line)) text.Append(line.ToJson()).Append('\n');
            try
            {
                Directory.CreateDirectory(folder);
                if (File.Exists(Location) && new FileInfo(Location).Length > Longest)
                    File.Move(Location, Path.Combine(folder, "events-before.jsonl"), overwrite: true);
                File.AppendAllText(Location, text.ToString());
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                if (!failed) Log.Warn($"Reports are lost: {error.Message}");
                failed = true;
            }
        }
    }

    private sealed record Line(DateTimeOffset Time, string Kind, string Name, string To, IEnumerable<KeyValuePair<string, string>>? Values, JObject? Row)
    {
        public string ToJson()
        {
            var line = new JObject { ["time"] = Time.UtcDateTime, [Kind] = Name };
            if (To != "") line["to"] = To;
            if (Row is not null) line["with"] = Row;
            else if (Values?.Any() == true) line["with"] = new JObject(Values.Select(static value => new JProperty(value.Key, value.Value)));
            return PersonalData.Mask(line).ToString(Formatting.None);
        }
    }
}
