using System.Text;
using Newtonsoft.Json.Linq;
using Quillet.Service;

namespace Quillet.Tests;

/// <summary>The states of the weekly tournament, which follow the responses of the service.</summary>
public class TournamentStateTests : GameTest
{
    /// <summary>End of the tournament that runs when a test starts.</summary>
    private static readonly DateTimeOffset tournamentEnd = new(2026, 3, 8, 20, 0, 0, TimeSpan.Zero);

    public TournamentStateTests()
    {
        StartGame();
        GoOnline();
        Player.LevelData.UnlockedWorld = 1;
        Player.LevelData.UnlockedLevel = 0;
    }

    private static WeekendRankData Rank => Player.WeekendRankData;
    private static WeekendRankManager Manager => AppFacade.Instance.GetWeekendRankManager;

    private static string State => Rank switch
    {
        { IsDuringRank.Value: true } => "running",
        { IsDone.Value: false } => "ended",
        _ => "none",
    };

    /// <summary>Executes one step of a test, and waits for the final table if the tournament has ended.</summary>
    /// <param name="step">
    /// "ask" requests the state of the tournament, "win" earns ten stars and uploads them, "list" updates the table, "claim" takes the reward, "empty" is
    /// a response without a tournament, and "refused" an upload that the service doesn't accept. The others change the clock: "end" to the end of the
    /// first tournament, "back" to the day before, "next" to the next tournament, "months" to two months later, and "wrong" to
    /// more than a year later, when the service has deleted the first tournament.
    /// </param>
    private static void Do(string step)
    {
        switch (step)
        {
            case "ask":
                WaitForEvent(GlobalEvents.RemoteActivityConfigLoaded, RemoteConfigUtil.RequestAllActivityState);
                break;
            case "win":
                Rank.Star.Value += 10;
                WaitForEvent(GlobalEvents.WeekendRankStateChanged, Manager.UploadRecord);
                break;
            case "list":
                WaitForEvent(GlobalEvents.WeekendRankStateChanged, static () => Manager.RefreshRankList(null, null));
                break;
            case "claim":
                Rank.IsDone.Value = Rank.IsRewardClaimed.Value = true;
                break;
            case "empty":
                Manager.OnActivityConfigLoaded(new());
                break;
            case "refused":
                LocalService.Faults["/activeUpload"] = Fault.RespondWith("""{"code":201}""");
                WaitForEvent(GlobalEvents.RemoteActivityConfigLoaded, Manager.UploadRecord);
                LocalService.Faults.Clear();
                break;
            case "wrong":
                Stage.Clock.SetNow(tournamentEnd.AddDays(380));
                break;
            case "end":
                Stage.Clock.SetNow(tournamentEnd);
                break;
            case "back":
                Stage.Clock.SetNow(tournamentEnd.AddDays(-1));
                break;
            case "months":
                for (var week = 1; week < 9; week++)
                {
                    Stage.Clock.SetNow(tournamentEnd.AddDays(7 * week - 1));
                    Assert.Contains("RankingList", UploadAsOtherPlayer());
                }
                break;
            case "next":
                Stage.Clock.SetNow(tournamentEnd.AddDays(3));
                break;
        }
        if (State == "ended") PlayUntil(static () => State != "ended" || Rank.FinalRankList.Value is not null);
    }

    /// <summary>Another player joins the running tournament. Returns the response of the service.</summary>
    private static string UploadAsOtherPlayer()
    {
        var service = LocalService;
        var secrets = new Service.DeviceSecrets();
        string Send(string path, string body) => Encoding.UTF8.GetString(
            service.Handle(new("POST", path, "", body) { Authorization = secrets.GetHeader(service, "other") }).Result.Bytes);
        var runningId = (int)JObject.Parse(Send("/api/glyphFair/getActivityInit", "Level=61"))["WeekendRank"]!["RankId"]!;
        return Send("/activeUpload", $$"""row={"RankId":{{runningId}},"DeviceId":"other","UserName":"Bob","Star":3}""");
    }

    private static void Do(IEnumerable<string> steps) => steps.ToList().ForEach(Do);

    /// <summary>Sends a request, and plays until its response has raised an event.</summary>
    private static void WaitForEvent(string eventName, Action sendRequest)
    {
        var isRaised = false;
        void OnEvent() => isRaised = true;
        EventDispatcher.AddEventListener(eventName, OnEvent);
        sendRequest();
        PlayUntil(() => isRaised);
        EventDispatcher.RemoveEventListener(eventName, OnEvent);
    }

    [Theory]
    [InlineData("ask", "running 0 stars, super")]
    [InlineData("ask win win ask", "running 20 stars, super")]
    [InlineData("end ask", "none 0 stars")]
    [InlineData("ask end ask", "none 0 stars, super")] // the player has uploaded no stars
    [InlineData("ask end win", "none 0 stars, super")] // too late
    [InlineData("ask win end ask", "ended 10 stars, super, results, reward")]
    [InlineData("ask win end list", "ended 10 stars, super, results, reward")]
    [InlineData("ask win end win", "ended 20 stars, super, results, reward")]
    [InlineData("ask win end ask claim ask", "none 10 stars, super, results")]
    // An unclaimed reward comes before the next tournament.
    [InlineData("ask win end ask next ask", "ended 10 stars, super, results, reward")]
    [InlineData("ask win end ask next ask claim ask", "running 0 stars")]
    [InlineData("ask win next list", "ended 10 stars, super, results, reward")] // the game doesn't know the next tournament yet
    [InlineData("ask win next ask", "ended 10 stars, super, results, reward")]
    [InlineData("ask next ask", "running 0 stars")]
    // After two months the player still gets the reward, and then the next tournament.
    [InlineData("ask win months ask", "ended 10 stars, super, results, reward")]
    [InlineData("ask win months ask claim ask", "running 0 stars, super")]
    // A wrong clock or response costs nothing once it is right again.
    [InlineData("ask win empty", "running 10 stars, super")]
    [InlineData("ask win refused", "running 10 stars, super")]
    [InlineData("ask win wrong ask ask back ask ask ask", "running 10 stars, super")]
    [InlineData("ask win wrong ask ask end ask ask ask", "ended 10 stars, super, results, reward")]
    [InlineData("ask win end ask claim wrong ask ask end ask ask ask", "ended 10 stars, super, results")]
    // A tournament that goes on with the same id clears its results, and pays once.
    [InlineData("ask win end ask back ask", "running 10 stars, super")]
    [InlineData("ask win end ask claim back ask win end ask", "ended 20 stars, super, results")]
    [InlineData("ask end ask back ask win end ask", "ended 10 stars, super, results, reward")]
    public void StateFollowsTheServiceAndTheClock(string steps, string expected)
    {
        Do(steps.Split(' '));
        var description = $"{State} {Rank.Star.Value} stars";
        if (Rank.RankType.Value == 1) description += ", super";
        if (Rank.FinalRankList.Value is not null) description += ", results";
        if (State == "ended" && !Rank.IsRewardClaimed.Value) description += ", reward";
        Assert.Equal(State == "ended", Manager.HasPendingResult);
        Assert.Equal(expected, description);
    }

    /// <summary>The player closes the game during a tournament, and comes back after two months. The first place is worth 1,200 coins.</summary>
    [Fact]
    public void RewardWaitsForThePlayerAndIsPaidOnce()
    {
        Do("ask");
        Rank.Star.Value = 1000;
        Do("win");
        Restart();
        Boot.Start();
        PlayUntilScene(SceneNames.Login);
        GoOnline();
        var coins = Player.CurrencyData.CurrentBalance;
        Do(["months", "ask"]);
        LoadScene(SceneNames.Map);
        PlayUntil(static () => CurrentDialog is WeekRankFinishDialog);
        PlayFor(1);
        Tap(CurrentDialog!.Node.FindDeep("Continue")!);
        PlayUntil(static () => CurrentDialog is WeekRankGiftDialog);
        // The player has seen the table, but the reward still comes before the next tournament.
        Do("ask");
        Assert.True(Manager.HasPendingResult);
        PlayFor(1);
        Tap(CurrentDialog!.Node.FindDeep("Collect")!);
        // The next tournament begins when the reward is claimed.
        PlayUntil(static () => State == "running");
        Assert.Equal(0, Rank.Star.Value);
        Do("win");
        Assert.Equal(10, Rank.Star.Value);
        Assert.False(Manager.HasPendingResult);
        Assert.Equal(coins + 1200, Player.CurrencyData.CurrentBalance);
    }

    /// <summary>The popup about a new tournament isn't shown to players who have opened it or won stars in it.</summary>
    [Fact]
    public void TournamentIsAnnouncedUntilThePlayerTakesPart()
    {
        var popup = ArrivalPopups.All.Single(static step => step.Name == "tournament");
        Do("ask");
        Assert.True(popup.IsDue);
        Rank.Star.Value = 1;
        Assert.False(popup.IsDue);
        Rank.Star.Value = 0;
        Manager.OnClickEnterBtn();
        Assert.False(popup.IsDue);
    }

    /// <summary>Only new levels bring stars, and there are none left.</summary>
    [Fact]
    public void NoTournamentStartsAfterTheLastLevel()
    {
        SetNewestLevel(3775);
        Do("ask");
        Assert.Equal("none", State);
        // The next tournament isn't announced either.
        Do("end");
        Do("ask");
        Assert.Null(Tournament_Item.Create(isRunning: false));
    }

    [Fact]
    public void TournamentStartsAndEndsWhileTheMapIsOpen()
    {
        Do(["end", "ask"]);
        LoadScene(SceneNames.Map);
        PlayUntil(static () => SceneComponents.Find<WeekendRankEnter>() is not null);
        // Waits for the responses to the map's own requests.
        PlayFor(3);
        Stage.Clock.SetNow(tournamentEnd.AddDays(3));
        PlayUntil(static () => State == "running");
        Do("win");
        Stage.Clock.SetNow(tournamentEnd.AddDays(7));
        PlayUntil(static () => State == "ended");
    }

    /// <summary>
    /// A tournament was announced. Then the player chose an older save, in which tournaments aren't unlocked yet, so the response contains none.
    /// </summary>
    [Fact]
    public void MissingTournamentIsRequestedOnce()
    {
        Do(["end", "ask"]);
        Player.LevelData.UnlockedWorld = 0;
        Stage.Clock.SetNow(tournamentEnd.AddDays(3));
        var responses = 0;
        EventDispatcher.AddEventListener(GlobalEvents.RemoteActivityConfigLoaded, () => responses++);
        Manager.RequestConfigWhenDue();
        PlayUntil(() => responses == 1);
        PlayFrame(61);
        Manager.RequestConfigWhenDue();
        Do("ask");
        PlayFor(1);
        Assert.Equal(2, responses);
    }

    /// <summary>The button on the map shows the player's place, which changes while others play.</summary>
    [Fact]
    public void StartUpdatesThePlayersPlace()
    {
        Do(["ask", "win"]);
        var place = Manager.GetLocalRankIndex();
        Stage.Clock.SetNow(tournamentEnd.AddHours(-1));
        Manager.OnStartApp();
        PlayUntil(() => Manager.GetLocalRankIndex() > place);
        // Stars that haven't been uploaded yet count for the place, too.
        Rank.Star.Value = 5000;
        Manager.OnStartApp();
        PlayUntil(static () => Manager.GetLocalRankIndex() == 1);
    }

    [Fact]
    public void CountdownRunsWhileATournamentRuns()
    {
        var secondsLeft = new List<int>();
        Manager.AddClockProgressEvent(secondsLeft.Add);
        Do("ask");
        Assert.Equal(0, secondsLeft[0]);
        Assert.InRange(secondsLeft[1], 100 * 3600, 110 * 3600);
        Do(["win", "end", "ask"]);
        PlayFor(1.1f);
        Assert.Equal(0, secondsLeft[^1]);
        Do(["back", "ask"]);
        secondsLeft.Clear();
        PlayFor(2);
        Assert.Equal(2, secondsLeft.Count);
        Assert.InRange(secondsLeft[0] - secondsLeft[1], 1, 2);
    }

    [Fact]
    public void ResponseAboutAnOlderTournamentIsIgnored()
    {
        Do(["ask", "win"]);
        string? errorMessage = null;
        Manager.RefreshRankList(null, error => errorMessage = error);
        Rank.RoomId.Value = 0;
        Manager.OnActivityConfigLoaded(new() { IsStart = true, RankId = 7, CountDown = 100 });
        PlayUntil(() => errorMessage is not null);
        Assert.Equal("running", State);
        Assert.Equal(7, Rank.RankId.Value);
        Assert.Empty(Rank.RankList.Value);
    }

    [Fact]
    public void StarsWonOfflineAreUploadedWithTheNextLevel()
    {
        Do(["ask", "win"]);
        var before = GetNames(Manager.GetRankList());
        Stage.Web.IsOffline = PlatformUtil.ForceOffline = true;
        Rank.Star.Value += 1000;
        Manager.UploadRecord();
        string? errorMessage = null;
        Manager.RefreshRankList(null, error => errorMessage = error);
        // The two responses can arrive in any order.
        PlayUntil(() => errorMessage is not null && !Rank.UploadDataSuccess.Value);
        Assert.False(Rank.UploadDataSuccess.Value);
        Assert.Equal(before, GetNames(Manager.GetRankList()));
        Assert.Equal(20, Manager.GetLocalRankList().Count);
        Assert.Equal(1, Manager.GetLocalRankIndex());

        Manager.OnClickEnterBtn();
        Assert.Equal("No connection. Please try again later.", Toast.Instance!.currentAToast!.Text);

        Restart();
        Boot.Start();
        PlayUntil(static () => Manager.Exists());
        Assert.Equal(1, Manager.GetLocalRankIndex());

        Stage.Web.IsOffline = PlatformUtil.ForceOffline = false;
        Do("win");
        Assert.True(Rank.UploadDataSuccess.Value);
        Assert.Equal(1020, Manager.GetRankList()[0].Star);

        static string[] GetNames(List<RankPlayer> rows) => [.. rows.Select(static row => row.UserName!)];
    }

    [Theory]
    [InlineData(20, "30 for 4, me 20 for 3, 20 for 3, 10 for 2")]
    [InlineData(2, "30 for 4, 20 for 3, 10 for 2, me 2 for 1")]
    [InlineData(40, "me 40 for 4, 30 for 4, 20 for 3, 10 for 2")]
    public void TableIsSortedWithTheNewestOwnStars(int star, string expected)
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
    public void RowsOfOtherPlayersAreSanitized()
    {
        var rows = RankPlayer.Sanitize(new JArray(
            new JObject { ["UserName"] = "<size=99>A\n<b>", ["HeadIndex"] = -3, ["HeadUrl"] = "file:///home/me.png" }, JValue.CreateNull(), new JObject())
            .ToObject<List<RankPlayer?>>());
        Assert.Equal([("size=99Ab", 0, ""), ("", 0, "")], rows.Select(static row => (row.UserName!, row.HeadIndex, row.HeadUrl!)));
    }
}
