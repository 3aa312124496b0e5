using Newtonsoft.Json.Linq;
using Quillet.Service;

namespace Quillet.Tests;

/// <summary>The states of the weekly tournament, led by what the service answers.</summary>
public class TournamentStateTests : GameTest
{
    private static readonly DateTimeOffset sunday = new(2026, 3, 8, 20, 0, 0, TimeSpan.Zero);

    public TournamentStateTests()
    {
        StartGame();
        GoOnline();
        (Memory.LevelData.UnlockedWorld, Memory.LevelData.UnlockedLevel) = (1, 0);
    }

    private static DataManager Memory => AppFacade.Instance.GetDataManager;
    private static WeekendRankData Rank => Memory.WeekendRankData;
    private static WeekendRankManager Manager => AppFacade.Instance.GetWeekendRankManager;

    private static string State => Rank switch
    {
        { IsDuringRank.Value: true } => "running",
        { IsDone.Value: false } => "ended",
        _ => "none",
    };

    private static void Do(string step)
    {
        switch (step)
        {
            case "ask":
                Answered(GlobalEvents.RemoteActivityConfigLoaded, RemoteConfigUtil.RequestAllActivityState);
                break;
            case "win":
                Rank.Star.Value += 10;
                Answered(GlobalEvents.WeekendRankStateChanged, Manager.UploadRecord);
                break;
            case "list":
                Answered(GlobalEvents.WeekendRankStateChanged, static () => Manager.RefreshRankList(null, null));
                break;
            case "claim":
                Rank.IsDone.Value = Rank.IsRewardClaimed.Value = true;
                break;
            case "empty":
                Manager.OnActivityConfigLoaded(new());
                break;
            case "refused":
                ServiceConnection.LocalService!.Faults["/activeUpload"] = Fault.RespondWith("""{"code":201}""");
                Answered(GlobalEvents.RemoteActivityConfigLoaded, Manager.UploadRecord);
                ServiceConnection.LocalService.Faults.Clear();
                break;
            case "wrong":
                Stage.Clock.SetNow(sunday.AddDays(366));
                break;
            case "end":
                Stage.Clock.SetNow(sunday);
                break;
            case "back":
                Stage.Clock.SetNow(sunday.AddDays(-1));
                break;
            case "months":
                for (var week = 1; week < 9; week++)
                {
                    Stage.Clock.SetNow(sunday.AddDays(7 * week - 1));
                    Assert.Contains("RankingList", OthersPlay());
                }
                break;
            case "next":
                Stage.Clock.SetNow(sunday.AddDays(3));
                break;
        }
        if (State == "ended") PlayUntil(static () => State != "ended" || Rank.FinalRankList.Value is not null);
    }

    /// <summary>Somebody else takes a seat in the tournament that runs.</summary>
    private static string OthersPlay()
    {
        var (service, secrets) = (ServiceConnection.LocalService!, new Service.Secrets());
        string Ask(string path, string body) => System.Text.Encoding.UTF8.GetString(
            service.Handle(new("POST", path, "", body) { Authorization = secrets.GetHeader(service, "other") }).Result.Bytes);
        var running = (int)JObject.Parse(Ask("/api/glyphFair/getActivityInit", "Level=61"))["WeekendRank"]!["RankId"]!;
        return Ask("/activeUpload", $$"""row={"RankId":{{running}},"DeviceId":"other","UserName":"Bob","Star":3}""");
    }

    private static void Do(IEnumerable<string> steps) => steps.ToList().ForEach(Do);

    private static void Answered(string name, Action ask)
    {
        var come = false;
        void Hear() => come = true;
        EventDispatcher.AddEventListener(name, Hear);
        ask();
        PlayUntil(() => come);
        EventDispatcher.RemoveEventListener(name, Hear);
    }

    [Theory]
    [InlineData("ask", "running 0 stars, super")]
    [InlineData("ask win win ask", "running 20 stars, super")]
    [InlineData("end ask", "none 0 stars")]
    [InlineData("ask end ask", "none 0 stars, super")] // nobody has heard of the player
    [InlineData("ask end win", "none 0 stars, super")] // too late
    [InlineData("ask win end ask", "ended 10 stars, super, results, reward")]
    [InlineData("ask win end list", "ended 10 stars, super, results, reward")]
    [InlineData("ask win end win", "ended 20 stars, super, results, reward")]
    [InlineData("ask win end ask claim ask", "none 10 stars, super, results")]
    // What one owes comes before the next.
    [InlineData("ask win end ask next ask", "ended 10 stars, super, results, reward")]
    [InlineData("ask win end ask next ask claim ask", "running 0 stars")]
    [InlineData("ask win next list", "ended 10 stars, super, results, reward")] // before the new one is known
    [InlineData("ask win next ask", "ended 10 stars, super, results, reward")]
    [InlineData("ask next ask", "running 0 stars")]
    // Who comes back after two months still gets it, and then the next one.
    [InlineData("ask win months ask", "ended 10 stars, super, results, reward")]
    [InlineData("ask win months ask claim ask", "running 0 stars, super")]
    // A wrong clock, or a wrong answer, costs nothing once all is right again.
    [InlineData("ask win empty", "running 10 stars, super")]
    [InlineData("ask win refused", "running 10 stars, super")]
    [InlineData("ask win wrong ask ask back ask ask ask", "running 10 stars, super")]
    [InlineData("ask win wrong ask ask end ask ask ask", "ended 10 stars, super, results, reward")]
    [InlineData("ask win end ask claim wrong ask ask end ask ask ask", "ended 10 stars, super, results")]
    // One that goes on under the same id forgets how it had ended, and pays once.
    [InlineData("ask win end ask back ask", "running 10 stars, super")]
    [InlineData("ask win end ask claim back ask win end ask", "ended 20 stars, super, results")]
    public void TheServiceLeadsFromStateToState(string steps, string expected)
    {
        Do(steps.Split(' '));
        var (type, results, reward) = (Rank.RankType.Value == 1, Rank.FinalRankList.Value is not null, State == "ended" && !Rank.IsRewardClaimed.Value);
        Assert.Equal(expected, $"{State} {Rank.Star.Value} stars{(type ? ", super" : "")}{(results ? ", results" : "")}{(reward ? ", reward" : "")}");
    }

    /// <summary>Who has found the way, or plays in it already, isn't told that it has begun.</summary>
    [Fact]
    public void ATournamentIsNewsUntilThePlayerIsInIt()
    {
        var news = ArrivalPopups.All.Single(static step => step.Name == "tournament");
        Do("ask");
        Assert.True(news.IsDue);
        Rank.Star.Value = 1;
        Assert.False(news.IsDue);
        Rank.Star.Value = 0;
        Manager.OnClickEnterBtn();
        Assert.False(news.IsDue);
    }

    /// <summary>No new level is left that could bring stars.</summary>
    [Fact]
    public void NoneBeginsForWhoHasWonAllLevels()
    {
        (Memory.LevelData.UnlockedWorld, Memory.LevelData.UnlockedSubWorld, Memory.LevelData.UnlockedLevel) = LevelData.FromAbsoluteLevel(3775);
        Do("ask");
        Assert.Equal("none", State);
        // Nor is the next one promised.
        Do("end");
        Do("ask");
        Assert.Null(Tournament_Item.Create(runs: false));
    }

    [Fact]
    public void ATournamentBeginsAndEndsWhileTheMapIsOpen()
    {
        Do(["end", "ask"]);
        AppFacade.Instance.GetSceneLoadManager.LoadScene(SceneNames.Map);
        PlayUntil(static () => SceneComponents.Find<WeekendRankEnter>() is not null);
        // What it has asked for by itself is answered.
        PlayFor(3);
        Stage.Clock.SetNow(sunday.AddDays(3));
        PlayUntil(static () => State == "running");
        Do("win");
        Stage.Clock.SetNow(sunday.AddDays(7));
        PlayUntil(static () => State == "ended");
    }

    /// <summary>One was promised. Then an earlier game was taken, for whose player there is none yet.</summary>
    [Fact]
    public void WhereNoneComesItIsAskedForOnce()
    {
        Do(["end", "ask"]);
        Memory.LevelData.UnlockedWorld = 0;
        Stage.Clock.SetNow(sunday.AddDays(3));
        var answers = 0;
        EventDispatcher.AddEventListener(GlobalEvents.RemoteActivityConfigLoaded, () => answers++);
        Manager.RequestConfigWhenDue();
        PlayUntil(() => answers == 1);
        PlayFrame(61);
        Manager.RequestConfigWhenDue();
        Do("ask");
        PlayFor(1);
        Assert.Equal(2, answers);
    }

    /// <summary>The others have gone on meanwhile, and the door on the map tells the player's place.</summary>
    [Fact]
    public void AStartLooksUpThePlace()
    {
        Do(["ask", "win"]);
        var place = Manager.GetLocalRankIndex();
        Stage.Clock.SetNow(sunday.AddHours(-1));
        Manager.OnStartApp();
        PlayUntil(() => Manager.GetLocalRankIndex() > place);
        // Stars of which the service hasn't heard lead, too.
        Rank.Star.Value = 5000;
        Manager.OnStartApp();
        PlayUntil(static () => Manager.GetLocalRankIndex() == 1);
    }

    [Fact]
    public void TheClockRunsWheneverATournamentDoes()
    {
        var left = new List<int>();
        Manager.AddClockProgressEvent(left.Add);
        Do("ask");
        Assert.Equal(0, left[0]);
        Assert.InRange(left[1], 100 * 3600, 110 * 3600);
        Do(["win", "end", "ask"]);
        PlayFor(1.1f);
        Assert.Equal(0, left[^1]);
        Do(["back", "ask"]);
        left.Clear();
        PlayFor(2);
        Assert.Equal(2, left.Count);
        Assert.InRange(left[0] - left[1], 1, 2);
    }

    [Fact]
    public void AnAnswerAboutAnOlderTournamentChangesNothing()
    {
        Do(["ask", "win"]);
        string? told = null;
        Manager.RefreshRankList(null, error => told = error);
        Rank.RoomId.Value = 0;
        Manager.OnActivityConfigLoaded(new() { IsStart = true, RankId = 7, CountDown = 100 });
        PlayUntil(() => told is not null);
        Assert.Equal(("running", 7, 0), (State, Rank.RankId.Value, Rank.RankList.Value.Count));
    }

    [Fact]
    public void OfflineTheTableStaysAndTheNextLevelTakesAllStarsAlong()
    {
        Do(["ask", "win"]);
        var before = Names(Manager.GetRankList());
        Stage.Web.Offline = PlatformUtil.ForceOffline = true;
        Rank.Star.Value += 1000;
        Manager.UploadRecord();
        string? told = null;
        Manager.RefreshRankList(null, error => told = error);
        // Both answers come in their own time.
        PlayUntil(() => told is not null && !Rank.UploadDataSuccess.Value);
        Assert.False(Rank.UploadDataSuccess.Value);
        Assert.Equal(before, Names(Manager.GetRankList()));
        Assert.Equal((20, 1), (Manager.GetLocalRankList().Count, Manager.GetLocalRankIndex()));
        Manager.OnClickEnterBtn();
        Assert.Equal("No connection. Please try again later.", Toast.instance!.currentAToast!.msg);

        Restart();
        Boot.Start();
        PlayUntil(static () => Manager.Exists());
        Assert.Equal(1, Manager.GetLocalRankIndex());
        Stage.Web.Offline = PlatformUtil.ForceOffline = false;
        Do("win");
        Assert.Equal((true, 1020), (Rank.UploadDataSuccess.Value, Manager.GetRankList()[0].Star));

        static string[] Names(List<RankPlayer> rows) => [.. rows.Select(static row => row.UserName!)];
    }

    [Theory]
    [InlineData(20, "30 for 4, me 20 for 3, 20 for 3, 10 for 2")]
    [InlineData(2, "30 for 4, 20 for 3, 10 for 2, me 2 for 1")]
    [InlineData(40, "me 40 for 4, 30 for 4, 20 for 3, 10 for 2")]
    public void TheNewestStarsCountBeforeTheServiceHasRanked(int star, string expected)
    {
        Rank.RankList.Value = [Row(30, 4), Row(20, 3), Row(10, 2), Row(5, 1, WeekendRankManager.DeviceId)];
        Rank.Star.Value = star;
        var rows = Manager.GetLocalRankList();
        Assert.Equal(expected, string.Join(", ", rows.Select(static row => $"{(row.DeviceID == "" ? "" : "me ")}{row.Star} for {row.RewardCoin}")));
        Assert.Equal([1, 2, 3, 4], rows.Select(static row => row.Rank));
        Assert.Equal(rows.FindIndex(static row => row.DeviceID != "") + 1, Manager.GetLocalRankIndex());

        static RankPlayer Row(int star, int reward, string device = "") => new() { Star = star, RewardCoin = reward, DeviceID = device };
    }

    [Fact]
    public void RowsOfOthersAreData()
    {
        var rows = RankPlayer.Sanitize(new JArray(
            new JObject { ["UserName"] = "<size=99>A\n<b>", ["HeadIndex"] = -3, ["HeadUrl"] = "file:///home/me.png" }, JValue.CreateNull(), new JObject())
            .ToObject<List<RankPlayer?>>());
        Assert.Equal([("size=99Ab", 0, ""), ("", 0, "")], rows.Select(static row => (row.UserName!, row.HeadIndex, row.HeadUrl!)));
    }
}
