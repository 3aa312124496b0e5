namespace Quillet.Tests;

/// <summary>Without a network everybody who asked for something is told so, later and on the main thread.</summary>
public class OfflineTests : GameTest
{
    private readonly List<string> told = [];
    private readonly List<string> console = [];

    public OfflineTests()
    {
        Log.Written += Print;
        Stage.Web.Offline = true;
        StartGame();
    }

    [Fact]
    public void OfflineRequestsCallBackOnce()
    {
        var (owner, gone) = (Stage.World.Add(new Node()), Stage.World.Add(new Node()));
        void Ask(Node by, string name) => new ConfigLoadUtils(by).GetServerConfigWithTimeOut("https://localhost/", (success, _) => told.Add(name + success), 3);
        Ask(owner, "owner ");
        Ask(gone, "gone ");
        gone.DestroyNow();
        XUtils.GetWebDateTime(_ => told.Add("time"), _ => told.Add("no time"));
        new MSNetworkClass { m_OnErrorAction = _ => told.Add("no page") }.HttpPostRequest("https://localhost/", new Dictionary<string, string> { ["a"] = "b" });
        Assert.Empty(told);
        PlayUntil(() => told.Count == 3);
        PlayFrame();
        Assert.Equal(["no page", "no time", "owner False"], told.Order());
    }

    [Fact]
    public void APlayerReadsNothingOfItOnTheConsole()
    {
        // Nor does a developer, whose build says more, as long as no server is set.
        ConsoleManager._instacne!.AppIsRelease = false;
        XUtils.GetWebDateTime(null, told.Add);
        PlayUntil(() => told.Count == 1);
        Assert.Empty(console);
    }

    [Fact]
    public void ATournamentIsOnlyTakenFromAGoodReply()
    {
        EventDispatcher.AddEventListener(GlobalEvents.RemoteActivityConfigLoaded, () => told.Add("loaded"));
        RemoteConfigUtil.RequestAllActivityState();
        RemoteConfigUtil.OnRequestActivityCallBack("""{"code":500}""", new Dictionary<string, string>());
        Assert.Empty(told);
        RemoteConfigUtil.OnRequestActivityCallBack("""{"code":200,"WeekendRank":{"IsStart":true}}""", new Dictionary<string, string>());
        Assert.Equal(["loaded"], told);
        RemoteConfigUtil.OnRequestActivityCallBack("no JSON", new Dictionary<string, string>());
        Assert.NotEmpty(Errors);
        Errors.Clear();
    }

    public override void Dispose()
    {
        base.Dispose();
        Log.Written -= Print;
        GC.SuppressFinalize(this);
    }

    private void Print(LogLevel level, string text, Exception? error)
    {
        if (level < LogLevel.Warning) return;
        lock (console) console.Add(text);
    }
}
