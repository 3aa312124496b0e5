using Quillet.Service;

namespace Quillet.Tests;

/// <summary>The weekly ranking: uploaded points, rewards, and sharing.</summary>
public class RankingTests : GameTest
{
    public RankingTests() => StartOnline();

    private static List<Gift> Rewards => Player.FireBaseData.giftList;

    private static void Upload()
    {
        var isDone = false;
        Player.RankData.UpLoadInfos(false, () => isDone = true);
        PlayUntil(() => isDone);
    }

    /// <summary>Returns the player's points in the ranking.</summary>
    private static int RequestOwnPoints()
    {
        ScoreRankDataList? list = null;
        Player.RankData.RequestRanking(response => list = response);
        PlayUntil(() => list is not null);
        return RankData.GetPoints(list!.gloInfoList!.Single(row => Player.RankData.IsSelf(row!))!);
    }

    /// <summary>
    /// A player of a version without a ranking starts the present one. The earlier points don't count, and later ones count even if the game is closed before
    /// it can upload them.
    /// </summary>
    [Fact]
    public void OnlyPointsSinceTheFirstStartCount()
    {
        Upload();
        CPlayerPrefs.DeleteKey(PrefKeys.PlayerInitRankScore);
        CPlayerPrefs.SetInt(PrefKeys.AllPlayerScore, 5000);
        Restart();
        StartOnline();
        Upload();
        Assert.Equal(0, RequestOwnPoints());
        Stage.Web.IsOffline = true;
        Player.ScoreData.All_PlayerScore += 30;
        Upload();
        Restart();
        StartOnline();
        Upload();
        Assert.Equal(30, RequestOwnPoints());
    }

    /// <summary>The sum is exact even if responses are lost or late, and more points are won before they arrive.</summary>
    [Fact]
    public void EachPointIsCountedOnce()
    {
        Upload();
        Assert.Equal(0, RequestOwnPoints());
        foreach (var fault in new[] { Fault.ResponseLost, Fault.ConnectionReset, Fault.Status(500), Fault.Delay(0.3f) })
        {
            LocalService.Faults[RankingPaths.Upload] = LocalService.Faults[RankingPaths.TestUpload] = fault;
            Player.ScoreData.All_PlayerScore += 30;
            Player.ScoreData.All_PlayerScore += 7;
            Upload();
        }
        LocalService.Faults.Clear();
        Player.ScoreData.All_PlayerScore += 2;
        Upload();
        Assert.Equal(4 * 37 + 2, RequestOwnPoints());
        Assert.Equal($"{Player.ScoreData.All_PlayerScore}", Player.RankData.PreviousScore);

        // The player takes over a saved game with another total. New points that weren't uploaded before still count.
        Stage.Web.IsOffline = true;
        Player.ScoreData.All_PlayerScore += 5;
        Player.ScoreData.SyncScore(1000);
        Upload();
        Stage.Web.IsOffline = false;
        Upload();
        Assert.Equal(4 * 37 + 2 + 5, RequestOwnPoints());
    }

    /// <summary>The service rejects more points at once than a week can have. Points of months without a network must not block later ones.</summary>
    [Fact]
    public void PlayerReturnsToTheRankingAfterMonthsOffline()
    {
        Stage.Web.IsOffline = true;
        Player.ScoreData.All_PlayerScore += 70_000;
        Upload();
        Stage.Web.IsOffline = false;
        Upload();
        Assert.Equal(30_000, RequestOwnPoints());
        Assert.Equal($"{Player.ScoreData.All_PlayerScore}", Player.RankData.PreviousScore);
    }

    [Fact]
    public void WeeklyRewardIsGivenOnce()
    {
        AppFacade.Instance.GetFaceBookManager.OnLoginClick(new("Ann", "avatar_2"));
        PlayUntil(static () => Player.PlayerData.FbLoginGiftClaimed && Player.RankData.Currentweek == 1);
        Assert.Empty(Rewards);
        // Moves the upload to the week before.
        CPlayerPrefs.SetString(PrefKeys.PlayerRefreshRewardTimes, $"{int.Parse(Player.RankData.LatestWeekStart) - RankData.WeekSeconds}");
        for (var start = 0; start < 3; start++)
        {
            Restart();
            StartOnline();
            PlayUntil(static () => Rewards.Count > 0);
            Assert.Equal(0, RequestOwnPoints());
            Assert.Equal("6:1", Rewards.Single().RankRewardGifts);
        }
        // A service with a clock that was set back doesn't pay again.
        Player.RankData.NeedGetRewards(new() { refersTime = int.Parse(Player.RankData.LatestWeekStart) - RankData.WeekSeconds, lastWeekRanking = 1 });
        FBLogin.FBLogout();
        Assert.Single(Rewards);
    }

    /// <summary>
    /// The game stays open while the computer sleeps over two Mondays, and wakes up before its network does. The second case lies after 2038,
    /// when a timestamp no longer fits into 32 bits.
    /// </summary>
    [Theory, InlineData(7), InlineData(14 * 364)]
    public void GameThatStaysOpenGetsItsWeeklyRewards(int days)
    {
        PlayUntil(static () => Player.RankData.Currentweek == 1);
        for (var week = 1; week <= 2; week++)
        {
            LocalService.Faults[RankingPaths.List] = Fault.ConnectionReset;
            Stage.Clock.SkipAhead(TimeSpan.FromDays(week == 1 ? days : 7));
            PlayFor(3);
            VisitMap();
            Assert.Equal(week - 1, Rewards.Count);
            LocalService.Faults.Clear();
            // The ranking arrives, but not the reward.
            LocalService.Faults[ClaimRewardRequest.Path] = Fault.ConnectionReset;
            VisitMap();
            Assert.Equal(week - 1, Rewards.Count);
            LocalService.Faults.Clear();
            VisitMap();
            PlayUntil(() => Rewards.Count == week);
        }

        static void VisitMap()
        {
            LoadScene(SceneNames.Map);
            PlayFor(3);
            PlayUntil(static () => !Stage.Web.HasPendingRequests);
        }
    }

    [Fact]
    public void OpenRankingSwitchesToTheNextWeek()
    {
        Stage.Clock.SetNow(new(2026, 3, 8, 23, 59, 50, TimeSpan.Zero));
        var panel = Stage.World.Add(new Canvas()).Add(new GloFriendsPanel());
        PlayUntil(() => panel.FindDeep("Left") is Label { Text: ['0', ..] });
        PlayUntil(() => panel.FindDeep("Left") is Label { Text: "6d:23h" });
    }

    [Fact]
    public void SharedPictureIsSavedOrAnErrorReported()
    {
        // Paths of the saved pictures, or "error".
        var results = new List<string>();
        FireBaseGragh.UploadFileFirebaseStorage([1, 2, 3], "a.png", results.Add);
        FireBaseGragh.UploadFileFirebaseStorage([1, 2, 3], "../a.png", results.Add);
        PlayUntil(() => results.Count == 2);
        Assert.Equal([1, 2, 3], File.ReadAllBytes(new Uri(results[0]).LocalPath));
        // A file in the place of the folder makes saving fail.
        var folder = Path.GetDirectoryName(new Uri(results[0]).LocalPath)!;
        Directory.Delete(folder, recursive: true);
        File.WriteAllText(folder, "");
        FireBaseGragh.UploadFileFirebaseStorage([1, 2, 3], "b.png", results.Add);
        PlayUntil(() => results.Count == 3);
        Assert.Equal(["error", "error"], results[1..]);
    }

    [Theory, InlineData(0, "6:1"), InlineData(1, "3:10"), InlineData(3, "3:5"), InlineData(10, "3:3"), InlineData(100, "3:2"),
        InlineData(500, "3:1"), InlineData(1000, "1:2"), InlineData(1001, "6:1")]
    public void EachPlaceHasItsReward(int place, string reward)
    {
        Player.RankData.PutRewardIntoInbox(place);
        Assert.Equal(reward, Rewards[^1].RankRewardGifts);
    }
}
