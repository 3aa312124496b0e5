/*
 * Uploads points as several players and checks the ranking that each of them gets back. Register
 * creates a player and returns the secret by which the service recognizes them. Upload and
 * GetRanking pass that secret to Send, and GetOwnRow picks the player's row from the list. The
 * week depends on the field now, which the service reads for each request, so the tests move it to
 * reach the end of a week. The plan below replaces the shipped one and sets the numbers that the
 * tests expect.
 */
using System.Net;
using System.Text;
using Newtonsoft.Json;
using Quillet.Service;

namespace Quillet.Tests.Service;

/// <summary>The weekly ranking.</summary>
public sealed class RankingServiceTests : IDisposable
{
    /// <summary>
    /// The tests rely on several of these: scores stop at 30,000, a list is filled up to 100 rows,
    /// and at most 1,000 places are listed before the player's own row.
    /// </summary>
    private const string Plan =
        """{ "MostPoints": 30000, "Places": 1000, "Crowd": 100, "FastestLevels": 40, "SlowestLevels": 0.4, "PointsALevel": 27, "Mood": 0.4 }""";

    private readonly string folder = Directory.CreateTempSubdirectory("quillet-service-").FullName;
    private readonly GameService service;
    // A Wednesday
    private DateTimeOffset now = new(2026, 3, 4, 12, 0, 0, TimeSpan.Zero);

    public RankingServiceTests() =>
        service = new(new() { ContentFolder = TestContent.Create(folder, "ranking.json", Plan, "config/names.json"), Now = () => now });

    private string Register() => service.Players.RegisterComputer().Secret;

    private ServiceResponse Send(string secret, ServiceRequest request) =>
        service.Handle(request with { Authorization = ServiceRequest.BearerPrefix + secret }, TestContext.Current.CancellationToken).Result;

    /// <summary>
    /// The service gets the points before a gain and the gain itself, both as text, so that tests
    /// can also send what isn't a number. The JSON is encoded because it travels as a form field.
    /// </summary>
    private int Upload(string secret, string from, string gain, string name = "ID12345678", string device = "me")
    {
        var row = new ScoreUpload { deviceId = device, fbId = device, fbName = name, tempName = name, lastScore = from, score = gain };
        return Send(secret, new("POST", RankingPaths.Upload, "", "row=" + WebUtility.UrlEncode(JsonConvert.SerializeObject(row)))).Status;
    }

    private ScoreRankDataList GetRanking(string secret, string device = "me")
    {
        var response = Send(secret, new("GET", RankingPaths.List, $"?deviceId={device}"));
        Assert.Equal(200, response.Status);
        return JsonConvert.DeserializeObject<ScoreRankData>(Encoding.UTF8.GetString(response.Bytes))!.data!;
    }

    /// <summary>
    /// The rows of all others have the device id "0", so one row remains. Single throws if the
    /// player is missing.
    /// </summary>
    private GloInfoCardModel GetOwnRow(string secret) => GetRanking(secret).gloInfoList!.Single(static row => row!.deviceId != "0")!;

    [Fact]
    public void EachUploadCountsOnce()
    {
        var ann = Register();
        // Each entry has the points before, the gain and the expected sum. What counts is the
        // highest total reached: 1000 + 75 = 1075 replaces 1000 + 30, then 1075 + 25 = 1100 makes
        // 100 points since the start at 1000. Older uploads that arrive again change nothing.
        var uploads = new[] { (1000, 0, 0), (1000, 30, 30), (1000, 30, 30), (1000, 75, 75), (1075, 25, 100), (1000, 75, 100), (1000, 30, 100), (1100, 1, 101) };
        foreach (var (from, gain, sum) in uploads)
        {
            Assert.Equal(200, Upload(ann, $"{from}", $"{gain}"));
            Assert.Equal($"{sum}", GetOwnRow(ann).score);
        }
    }

    [Fact]
    public void InvalidUploadsChangeNothing()
    {
        var (ann, eve) = (Register(), Register());
        Upload(ann, "0", "50");
        // The first number fits into an int but is far too large for a gain, and the last doesn't
        // even fit.
        Assert.Equal([400, 400, 400, 400], new[] { "2000000000", "-5", "much", "99999999999" }.Select(gain => Upload(ann, "50", gain)));
        Assert.Equal(401, Upload("nobody", "0", "5"));
        // Another player's device id gives no access, and tags are removed from names.
        Assert.Equal(200, Upload(eve, "0", "7", "<size=99>Ann", "me"));
        Assert.Equal(("50", "7", "size=99Ann"), (GetOwnRow(ann).score, GetOwnRow(eve).score, GetOwnRow(eve).tempName));
        // Each upload starts one point higher and claims the most points possible, yet the sum
        // must stop at 30,000.
        for (var i = 0; i < 5; i++) Upload(ann, $"{1000 + i}", "30000");
        Assert.Equal("30000", GetOwnRow(ann).score);
    }

    [Fact]
    public void AWeekEndsOnMonday()
    {
        var (ann, bob) = (Register(), Register());
        Upload(ann, "0", "29000");
        Upload(bob, "0", "28000");
        var before = GetRanking(bob);
        Assert.Equal((2, 0, 100), (before.myRanking, before.lastWeekRanking, before.gloInfoList!.Count));
        // The last second of Sunday still belongs to the old week. One second later it is Monday,
        // 0:00 UTC.
        now = new(2026, 3, 8, 23, 59, 59, TimeSpan.Zero);
        Assert.Equal(2, GetRanking(bob).myRanking);
        now += TimeSpan.FromSeconds(1);
        var after = GetRanking(bob);
        // Bob has no points in the new week yet, so he comes after the 100 rows of the list. The
        // time in the answer is the start of the week, which is this very second.
        Assert.Equal((101, 2, now.ToUnixTimeSeconds()), (after.myRanking, after.lastWeekRanking, after.refersTime));
        Assert.Equal(["29000", "28000"], after.lastWeekgloInfoList!.Take(2).Select(static row => row!.score));
        Upload(bob, "28000", "5");
        // The week has only just begun, so five points are enough for the first place.
        Assert.Equal((1, 2), (GetRanking(bob).myRanking, GetRanking(bob).lastWeekRanking));
        // Last week's points are final, also those of the computer players.
        now += TimeSpan.FromDays(6);
        Assert.Equal(after.lastWeekgloInfoList!.Select(static row => row!.score), GetRanking(bob).lastWeekgloInfoList!.Select(static row => row!.score));
        // Goes back to Monday, 9 March and from there to the next Monday. Ann had no points in the
        // week between, so she has no rank in it, though its list is full.
        now -= TimeSpan.FromDays(6);
        now += TimeSpan.FromDays(7);
        Assert.Equal((100, 0), (GetRanking(ann).lastWeekgloInfoList!.Count, GetRanking(ann).lastWeekRanking));
    }

    /// <summary>A service inside the game uses the player's clock, which may jump. Each week then continues where it was left.</summary>
    [Fact]
    public void AWrongClockLosesNoPoints()
    {
        var (ann, right, total) = (Register(), now, 0);
        // Each entry has the distance from the right week, the gain, the expected points in that
        // week, and whether the week before has a rank. Week 0 gets 50 and later 8, which makes
        // 58, although other weeks were visited in between. Week 2 has no previous rank at first,
        // but has one after week 1 got its 4 points.
        var uploads = new[]
        {
            (0, 50, 50, false), (52, 1, 1, false), (2, 2, 2, false), (1, 4, 4, true), (0, 8, 58, false), (2, 16, 18, true),
            (-60, 1, 1, false), (52, 0, 1, false), (0, 0, 58, false),
        };
        foreach (var (week, gain, sum, last) in uploads)
        {
            // Counted from the fixed time and not from the last jump. The total goes on growing
            // across all weeks, as it would in the game.
            now = right.AddDays(7 * week);
            Assert.Equal(200, Upload(ann, $"{total}", $"{gain}"));
            total += gain;
            Assert.Equal(($"{sum}", last), (GetOwnRow(ann).score, GetRanking(ann).lastWeekRanking > 0));
        }
    }

    [Fact]
    public void EachPlayerSeesTheirOwnRank()
    {
        var chance = new Random(5);
        // The fixed seed gives the same points in each run. ToArray is needed because the players
        // are enumerated twice, and a lazy sequence would register new ones the second time.
        var players = Enumerable.Range(0, 1050).Select(_ => (Secret: Register(), Points: chance.Next(1, 3000))).ToArray();
        foreach (var (secret, points) in players) Upload(secret, "0", $"{points}");
        var order = players.OrderByDescending(static player => player.Points).ToArray();
        foreach (var place in new[] { 0, 1, 499, 998, 1001, 1049 })
        {
            var list = GetRanking(order[place].Secret);
            // Players with equal points may be in any order.
            Assert.Equal(order[place].Points, order[list.myRanking - 1].Points);
            var own = list.gloInfoList!.FindIndex(static row => row!.deviceId == "me");
            // Up to rank 1000 the own row stands at its place. Whoever is further behind is
            // appended after the 1,000 places, so rank 1050 is found at index 1000.
            Assert.Equal(Math.Min(list.myRanking - 1, 1000), own);
            Assert.DoesNotContain(list.gloInfoList, static row => row!.isComputer);
        }
    }

    /// <summary>The common list is cached for a second, but players always see their own latest points.</summary>
    [Fact]
    public void TheOwnRowIsAlwaysUpToDate()
    {
        var (ann, bob) = (Register(), Register());
        Upload(ann, "0", "29000");
        Upload(bob, "0", "28000");
        Assert.Equal((1, 2), (GetRanking(ann).myRanking, GetRanking(bob).myRanking));
        Upload(bob, "28000", "1500");
        var list = GetRanking(bob);
        // The clock hasn't moved since the last list, so Bob's new points must be put into the
        // cached one, and he must move ahead of Ann.
        Assert.Equal((1, "29500", "29000"), (list.myRanking, list.gloInfoList![0]!.score, list.gloInfoList[1]!.score));
        now += TimeSpan.FromSeconds(1);
        Assert.Equal((2, "29500"), (GetRanking(ann).myRanking, GetRanking(ann).gloInfoList![0]!.score));
    }

    [Fact]
    public void ComputerPlayersFillTheList()
    {
        var ann = Register();
        Upload(ann, "0", $"{27 * 10 * 3}");
        var list = GetRanking(ann);
        Assert.InRange(list.myRanking, 15, 45);
        Assert.Equal(99, list.gloInfoList!.Count(static row => row!.isComputer));
        var scores = list.gloInfoList!.Select(static row => int.Parse(row!.score)).ToArray();
        // Equal scores are fine here, as only the order of the numbers is compared.
        Assert.Equal(scores.OrderDescending(), scores);
        now += TimeSpan.FromHours(5);
        var later = GetRanking(ann).gloInfoList!.Where(static row => row!.isComputer)
            .ToDictionary(static row => row!.fbName, static row => int.Parse(row!.score));
        // The computer players must keep their names and may only gain points as the week goes on.
        // ToDictionary also fails if two of them share a name.
        Assert.All(list.gloInfoList!.Where(static row => row!.isComputer), row => Assert.InRange(int.Parse(row!.score), 0, later[row.fbName]));
    }

    public void Dispose()
    {
        service.Dispose();
        Directory.Delete(folder, recursive: true);
    }
}
