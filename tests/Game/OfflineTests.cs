/*
 * Checks how requests fail when there is no network: each caller hears of it exactly once, later
 * than the call, and the log stays free of warnings. The constructor starts to listen to the log
 * and cuts the network before the game starts, so the start itself is covered as well. Callbacks
 * write to one list and log lines to another.
 */
namespace Quillet.Tests;

/// <summary>Without a network all requests report an error, asynchronously and on the main thread.</summary>
public class OfflineTests : GameTest
{
    private readonly List<string> calls = [];
    /// <summary>
    /// Log lines may come from other threads, so additions take a lock on this list.
    /// </summary>
    private readonly List<string> warnings = [];

    public OfflineTests()
    {
        Log.Written += OnLog;
        Stage.Web.IsOffline = true;
        StartGame();
    }

    [Fact]
    public void OfflineRequestsCallBackOnce()
    {
        var owner = Stage.World.Add(new Node());
        var destroyedOwner = Stage.World.Add(new Node());
        void LoadConfig(Node node, string name) =>
            new ConfigLoadUtils(node).DownloadWithTimeout("https://localhost/", (success, _) => calls.Add(name + success), 3);
        LoadConfig(owner, "owner ");
        LoadConfig(destroyedOwner, "destroyed ");
        // Destroying the owner cancels its callback. That is why four requests lead to only three
        // calls.
        destroyedOwner.DestroyNow();
        XUtils.GetWebDateTime(_ => calls.Add("time"), _ => calls.Add("no time"));
        new MSNetworkClass { OnError = _ => calls.Add("no page") }
            .SendForm("https://localhost/", new Dictionary<string, string> { ["a"] = "b" });
        // No callback may run inside the call that started the request.
        Assert.Empty(calls);

        PlayUntil(() => calls.Count == 3);
        // One more frame, in which a fourth or repeated call would show.
        PlayFrame();
        // Sorted, because the requests may fail in any order.
        Assert.Equal(["no page", "no time", "owner False"], calls.Order());
    }

    [Fact]
    public void FailedRequestIsNotLoggedAsAWarning()
    {
        // Also in a developer build, which logs more, as long as no server is configured.
        ConsoleManager.Instance!.AppIsRelease = false;
        // The success handler may be null when only the error is of interest.
        XUtils.GetWebDateTime(null, calls.Add);
        PlayUntil(() => calls.Count == 1);
        Assert.Empty(warnings);
    }

    [Fact]
    public void TournamentIsOnlyReadFromASuccessfulResponse()
    {
        EventDispatcher.AddEventListener(GlobalEvents.RemoteActivityConfigLoaded, () => calls.Add("loaded"));
        RemoteConfigUtil.RequestAllActivityState();
        RemoteConfigUtil.OnTournamentReceived("""{"code":500}""", new Dictionary<string, string>());
        // A well-formed answer with code 500 must not announce a loaded config.
        Assert.Empty(calls);
        RemoteConfigUtil.OnTournamentReceived("""{"code":200,"WeekendRank":{"IsStart":true}}""", new Dictionary<string, string>());
        Assert.Equal(["loaded"], calls);
        // Text that can't be parsed is logged as an error and doesn't throw.
        RemoteConfigUtil.OnTournamentReceived("no JSON", new Dictionary<string, string>());
        Assert.NotEmpty(Errors);
        Errors.Clear();
    }

    public override void Dispose()
    {
        // Shuts the game down while the log is still heard, and only then unsubscribes, so the
        // event doesn't hold on to this instance.
        base.Dispose();
        Log.Written -= OnLog;
        GC.SuppressFinalize(this);
    }

    private void OnLog(LogLevel level, string text, Exception? error)
    {
        if (level < LogLevel.Warning) return;
        lock (warnings) warnings.Add(text);
    }
}
