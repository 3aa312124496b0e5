using Quillet.Service;

namespace Quillet.Tests;

/// <summary>What the game tells the ranking of the week, and what that brings.</summary>
public class RankingTests : GameTest
{
    public RankingTests() => Begin();

    private static DataManager Player => AppFacade.Instance.GetDataManager;
    private static List<Gift> Rewards => Player.FireBaseData.giftList;

    private static void Begin() => StartGame(prepare: static () => Stage.Web.Offline = false);

    private static void Upload()
    {
        var told = false;
        Player.RankData.UpLoadInfos(false, () => told = true);
        PlayUntil(() => told);
    }

    private static int InList()
    {
        ScoreRankDataList? list = null;
        Player.RankData.RequestRanking(answer => list = answer);
        PlayUntil(() => list is not null);
        return RankData.GetPoints(list!.gloInfoList!.Single(row => Player.RankData.IsSelf(row!))!);
    }

    /// <summary>Whatever happens to an answer, and however much is won meanwhile, the sum is right to the point.</summary>
    [Fact]
    public void EachPointIsToldOnce()
    {
        Upload();
        Assert.Equal(0, InList());
        foreach (var fault in new[] { Fault.ResponseLost, Fault.ConnectionReset, Fault.Status(500), Fault.Delay(0.3f) })
        {
            ServiceConnection.LocalService!.Faults[RankingPaths.Upload] = ServiceConnection.LocalService.Faults[RankingPaths.TestUpload] = fault;
            Player.ScoreData.All_PlayerScore += 30;
            Player.ScoreData.All_PlayerScore += 7;
            Upload();
        }
        ServiceConnection.LocalService!.Faults.Clear();
        Player.ScoreData.All_PlayerScore += 2;
        Upload();
        Assert.Equal(4 * 37 + 2, InList());
        Assert.Equal($"{Player.ScoreData.All_PlayerScore}", Player.RankData.PreviousScore);
    }

    [Fact]
    public void AWeekIsPaidOnce()
    {
        PlayUntil(static () => Player.RankData.Currentweek == 1);
        Assert.Empty(Rewards);
        // As if that had been last week.
        CPlayerPrefs.SetString(PrefKeys.PlayerRefreshRewardTimes, $"{int.Parse(Player.RankData.RefreshTime) - RankData.WeekSeconds}");
        for (var start = 0; start < 3; start++)
        {
            Restart();
            Begin();
            PlayUntil(static () => Rewards.Count > 0);
            Assert.Equal(0, InList());
            Assert.Equal("6:1", Rewards.Single().RankRewardGifts);
        }
        // A service whose clock went back brings nothing either.
        Player.RankData.NeedGetRewards(new() { refersTime = int.Parse(Player.RankData.RefreshTime) - RankData.WeekSeconds, lastWeekRanking = 1 });
        Assert.Single(Rewards);
    }

    /// <summary>The computer sleeps over two Mondays, and wakes before its network does. Since 2038 a stamp needs more than 32 bits.</summary>
    [Theory, InlineData(7), InlineData(14 * 364)]
    public void AGameThatIsNeverClosedIsPaidToo(int days)
    {
        PlayUntil(static () => Player.RankData.Currentweek == 1);
        for (var week = 1; week <= 2; week++)
        {
            ServiceConnection.LocalService!.Faults[RankingPaths.List] = Fault.ConnectionReset;
            Stage.Clock.SkipAhead(TimeSpan.FromDays(week == 1 ? days : 7));
            PlayFor(3);
            Arrive();
            Assert.Equal(week - 1, Rewards.Count);
            ServiceConnection.LocalService.Faults.Clear();
            Arrive();
            PlayUntil(() => Rewards.Count == week);
        }

        static void Arrive()
        {
            AppFacade.Instance.GetSceneLoadManager.LoadScene(SceneNames.Map);
            PlayFor(3);
            PlayUntil(static () => !Stage.Web.HasPendingRequests);
        }
    }

    [Fact]
    public void AWeekThatEndsBeforeThePlayersEyesMakesRoomForTheNext()
    {
        Stage.Clock.SetNow(new(2026, 3, 8, 23, 59, 50, TimeSpan.Zero));
        var panel = Stage.World.Add(new Canvas()).Add(new GloFriendsPanel());
        PlayUntil(() => panel.FindDeep("Left") is Label { Text: ['0', ..] });
        PlayUntil(() => panel.FindDeep("Left") is Label { Text: "6d:23h" });
    }

    [Fact]
    public void APictureIsKeptOrTheSharingFails()
    {
        var answers = new List<string>();
        FireBaseGragh.UploadFileFirebaseStorage([1, 2, 3], "a.png", answers.Add);
        FireBaseGragh.UploadFileFirebaseStorage([1, 2, 3], "../a.png", answers.Add);
        PlayUntil(() => answers.Count == 2);
        Assert.Equal([1, 2, 3], File.ReadAllBytes(new Uri(answers[0]).LocalPath));
        // Where a file lies there can be no folder.
        var folder = Path.GetDirectoryName(new Uri(answers[0]).LocalPath)!;
        Directory.Delete(folder, recursive: true);
        File.WriteAllText(folder, "");
        FireBaseGragh.UploadFileFirebaseStorage([1, 2, 3], "b.png", answers.Add);
        PlayUntil(() => answers.Count == 3);
        Assert.Equal(["error", "error"], answers[1..]);
    }

    [Theory, InlineData(0, "6:1"), InlineData(1, "3:10"), InlineData(3, "3:5"), InlineData(10, "3:3"), InlineData(100, "3:2"),
        InlineData(500, "3:1"), InlineData(1000, "1:2"), InlineData(1001, "6:1")]
    public void EachPlaceHasItsReward(int place, string reward)
    {
        Player.RankData.GiveGifts(place);
        Assert.Equal(reward, Rewards[^1].RankRewardGifts);
    }
}
