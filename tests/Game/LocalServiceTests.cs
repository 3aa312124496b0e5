using System.Collections.Concurrent;
using Quillet.Service;

namespace Quillet.Tests;

/// <summary>The service that runs in the game's own process.</summary>
public class LocalServiceTests : GameTest
{
    private const string TimePath = "/api/glyphFair/checkCurTime";

    public LocalServiceTests()
    {
        StartGame();
        GoOnline();
    }

    /// <summary>Requests the time from the service, and returns it as "12:00", or an error message.</summary>
    private static string RequestTime()
    {
        string? result = null;
        XUtils.GetWebDateTime(time => result = $"{time:HH:mm}", error => result = error);
        Assert.Null(result);
        PlayUntil(() => result is not null);
        return result!;
    }

    [Fact]
    public void ServiceAnswersWithoutANetwork() => Assert.Equal($"{Stage.Clock.Now:HH:mm}", RequestTime());

    public static TheoryData<string> FaultNames => [.. faults.Keys];
    private static readonly Dictionary<string, Fault> faults = new()
    {
        ["404"] = Fault.Status(404), ["500"] = Fault.Status(500), ["cut off"] = Fault.ConnectionReset,
        ["garbage"] = Fault.Garbage, ["silent"] = Fault.NoResponse,
    };

    [Theory, MemberData(nameof(FaultNames))]
    public void CallerIsNotifiedOfEveryFault(string fault)
    {
        LocalService.Faults[TimePath] = faults[fault];
        Assert.DoesNotMatch(@"^\d\d:\d\d$", RequestTime());
        // An unreadable response is logged as an error.
        Errors.Clear();
    }

    /// <summary>The game goes on without the response, so the log is the only place that shows why something is missing.</summary>
    [Fact]
    public void ExceptionInTheServiceIsLoggedInReleaseBuilds()
    {
        var warnings = new ConcurrentQueue<string>();
        LocalService.AddEndpoint("GET", "/fails", static _ => throw new InvalidOperationException("on purpose"));
        Log.Written += OnLog;
        var request = Stage.Web.Send(new Request(ServiceConnection.Address + "/fails"));
        PlayUntil(() => request.IsDone);
        Log.Written -= OnLog;
        Assert.Contains(warnings, static line => line.StartsWith("GET /fails failed", StringComparison.Ordinal));

        void OnLog(LogLevel level, string text, Exception? error)
        {
            if (level == LogLevel.Warning) warnings.Enqueue(text);
        }
    }

    /// <summary>A damaged database must not keep tournaments and friends away for good.</summary>
    /// <param name="remainingPart">Part of the file that is left.</param>
    [Theory]
    [InlineData(0.5)]
    [InlineData(0.99)]
    public void DamagedDatabaseIsReplacedAndThePlayerNotifiedOnce(double remainingPart)
    {
        for (var i = 0; i < 100; i++) LocalService.Documents.Set($"some/{i}", new string('a', 1000));
        var file = Path.Combine(Stage.DataFolder, "service", "service.db");
        Restart();
        using (var database = File.OpenWrite(file)) database.SetLength((long)(database.Length * remainingPart));
        Assert.Equal(1, CountNotices());
        Assert.True(File.Exists(Path.Combine(Stage.DataFolder, "service-damaged-1", "service.db")));
        Restart();
        Assert.Equal(0, CountNotices());

        // Starts the game, and counts the notices that have to be closed.
        static int CountNotices()
        {
            StartOnline();
            Assert.Matches(@"^\d\d:\d\d$", RequestTime());
            PlayFor(1);
            var notices = 0;
            while (CurrentDialog?.Node.FindDeep("Ok") is { } okButton)
            {
                Tap(okButton);
                PlayFor(1);
                notices++;
            }
            return notices;
        }
    }

    /// <summary>A file in the place of the folder stands for a disk that is full at the start.</summary>
    [Fact]
    public void ServiceThatFailedToOpenIsOpenedLater()
    {
        var folder = Path.Combine(Stage.DataFolder, "service");
        // Otherwise a worker that finishes while the game closes could still open the service.
        Stage.Web.IsOffline = true;
        Restart();
        File.WriteAllText(folder, "");
        StartOnline();
        Assert.DoesNotMatch(@"^\d\d:\d\d$", RequestTime());
        File.Delete(folder);
        // The database must also open if SQLite can't create its file for shared memory, which this folder prevents.
        Directory.CreateDirectory(Path.Combine(folder, "service.db-shm"));
        Assert.Matches(@"^\d\d:\d\d$", RequestTime());
    }

    [Fact]
    public void ActivitiesOfThisAndTheNextWeekAreLoaded()
    {
        var activities = Player.CurrentActivityData;
        activities.ServerTimeSynchroed = true;
        var level = Player.LevelData;
        level.UnlockedWorld = 1;
        level.UnlockedLevel = 0;
        ActivityConfigLoader.Load(Enum.GetValues<ActivityEnum>());
        PlayUntil(() => activities.ActivityData.Activities.Count > 0);
        var monday = Segments.GetMonday(Stage.Clock.UtcNow.DateTime);
        Assert.All(activities.ActivityData.Activities.Values, activity => Assert.InRange(activity.Start!.Value.UtcDateTime, monday, monday.AddDays(14)));
    }

    [Fact]
    public void DictionaryExplainsAWord()
    {
        DictionaryDialog.Open(DialogType.DictionaryDialog, ["TEA"]);
        var text = CurrentDialog!.Node.FindDeep("Text_Des_1") as Label;
        PlayUntil(() => text!.Text != "");
        Assert.StartsWith("<size=40> </size>\n<size=40>tea</size>\n<size=16> </size>\n<size=34>1. (noun)", text!.Text);
        Assert.EndsWith("powered by WordNet\n</color></size>", text.Text);
    }

    [Fact]
    public void DictionaryShowsAnErrorOrClosesWithoutAResponse()
    {
        foreach (var fault in new[] { Fault.Garbage, Fault.RespondWith("{}") })
        {
            LocalService.Faults[""] = fault;
            DictionaryDialog.Open(DialogType.DictionaryListDialog, ["TEA", "EAT"]);
            var text = CurrentDialog!.Node.FindDeep("Text_Des_1") as Label;
            PlayUntil(() => text!.Text != "");
            Assert.Equal("respone code -102", text!.Text);
            Dialogs.CloseCurrentDialog();
            PlayFor(1);
        }

        LocalService.Faults[""] = Fault.NoResponse;
        DictionaryDialog.Open(DialogType.DictionaryDialog, ["TEA"]);
        PlayFor(31);
        Assert.Null(Dialogs.Current);
    }
}
