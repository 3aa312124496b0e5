namespace Quillet.Tests;

/// <summary>Without a network everybody who asked for something is told so, later and on the main thread.</summary>
public class OfflineTests : GameTest
{
    private readonly List<string> told = [];

    public OfflineTests()
    {
        Stage.Web.Offline = true;
        Start();
    }

    [Fact]
    public void WhoAsksIsToldOnceIfStillThere()
    {
        var (owner, gone) = (Stage.World.Add(new Node()), Stage.World.Add(new Node()));
        void Ask(Node by, string name) => new ConfigLoadUtils(by).GetServerConfigWithTimeOut("https://localhost/", (success, _) => told.Add(name + success), 3);
        Ask(owner, "owner ");
        Ask(gone, "gone ");
        gone.DestroyNow();
        XUtils.GetWebDateTime(_ => told.Add("time"), _ => told.Add("no time"));
        Assert.Empty(told);
        Assert.True(SpinWait.SpinUntil(StepUntilTold, 10_000));
        Step();
        Assert.Equal(["no time", "owner False"], told.Order());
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

    private bool StepUntilTold()
    {
        Step();
        return told.Count >= 2;
    }
}
