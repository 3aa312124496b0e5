/*
 * Tests the weekly tournament by handing requests directly to a GameService. Each test runs on its
 * own instance of the class, and so with its own folder, service and clock. The service asks a
 * delegate for the time, which returns the now field, so a test moves through the week by
 * assigning that field. SendStars builds a player's row and sends it through Post; GetRows and
 * GetOwnRow then pick the ranking from the answer. Dispose demands an empty log, so a test also
 * fails when the service logs something.
 */
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillet.Service;

namespace Quillet.Tests.Service;

/// <summary>Rooms, tables and invitations of the weekly tournament.</summary>
public sealed class TournamentServiceTests : IDisposable
{
    /// <summary>
    /// Begin and End are hours since Monday 00:00 UTC: 54 is Wednesday 06:00 and 164 is Sunday
    /// 20:00. The 110 hours between them are the time left in the first case of
    /// EachWeekHasATournamentAndAPause.
    /// </summary>
    private const string Invitation = "/api/glyphFair/getActivityInit", Lists = "/activeGetLists", Upload = "/activeUpload", Plan = """
        {
          "Begin": 54, "End": 164, "LargeEvery": 4, "StartLevel": 61, "MostStarsADay": 1500,
          "Rewards": [600, 400, 250, 100, 100, 80, 80, 60, 60, 60, 40, 40, 40, 40, 40],
          "LargeRewards": [800, 550, 350, 150, 150, 120, 120, 90, 90, 90, 60, 60, 60, 60, 60], "LargeExtra": [400, 250, 150],
          "Levels": [70, 58, 49, 42, 36, 31, 27, 24, 21, 18, 16, 14, 12, 10, 8, 7, 5, 4, 3], "LeastStars": 6, "MostStars": 12
        }
        """;

    private static readonly DateTimeOffset wednesday = new(2026, 3, 4, 12, 0, 0, TimeSpan.Zero);

    private readonly string folder = Directory.CreateTempSubdirectory("quillet-service-").FullName, content;
    private readonly List<string> log = [];
    private readonly DeviceSecrets secrets = new();
    private GameService service;
    private DateTimeOffset now = wednesday;

    public TournamentServiceTests()
    {
        content = TestContent.Create(folder, "tournament.json", Plan,
            "config/names.json", "config/LevelLoopConfig_Sheet1.json", "service/friends.json", "service/words.txt");
        service = OpenService();
    }

    private GameService OpenService() => new(new() { ContentFolder = content, DataFolder = folder, Now = () => now, Log = log.Add });

    /// <summary>
    /// Demands the HTTP status 200 even for refusals. When the tournament turns a player away, that
    /// shows only in the body, as code 201.
    /// </summary>
    private JObject Post(string path, string body, string device = "one")
    {
        var request = new ServiceRequest("POST", path, "", body) { Authorization = secrets.GetHeader(service, device) };
        var response = service.Handle(request, TestContext.Current.CancellationToken).Result;
        Assert.Equal(200, response.Status);
        return JObject.Parse(System.Text.Encoding.UTF8.GetString(response.Bytes));
    }

    private JToken? RequestInvitation(int level = 61) => Post(Invitation, $"Level={level}")["WeekendRank"];
    private int CurrentTournament => (int)RequestInvitation()!["RankId"]!;

    private JObject SendStars(string device, int star, int? id = null, string name = "Ann", string path = Upload)
    {
        // Without an id, the stars go to the tournament that is current at the time of now, which
        // costs an extra request. Tests that look back at an older tournament must pass its id.
        var row = JObject.FromObject(new
        {
            RankId = id ?? CurrentTournament, DeviceId = device, UserName = name, HeadImage = "file:///etc/passwd", Star = star,
        });
        return Post(path, "row=" + Uri.EscapeDataString(row.ToString()), device);
    }

    private static List<JToken> GetRows(JObject response) => [.. response["RankingList"]!];
    /// <summary>
    /// The service fills DeviceID only in the row of the device that asks. Single fails if there is
    /// no such row or more than one.
    /// </summary>
    private static JToken GetOwnRow(JObject response) => GetRows(response).Single(static row => $"{row["DeviceID"]}" != "");

    [Theory]
    [InlineData("2026-03-04T06:00", true, "110:00:00", "7.00:00:00")] // Wednesday morning
    [InlineData("2026-03-08T19:59", true, "00:01:00", "2.10:01:00")]
    [InlineData("2026-03-08T19:59:59.4", true, "00:00:01", "2.10:00:01")] // rounded up, so that a game that asks again then finds it over
    [InlineData("2026-03-08T20:00", false, "0", "2.10:00:00")]
    [InlineData("2026-03-11T05:59", false, "0", "00:01:00")]
    public void EachWeekHasATournamentAndAPause(string time, bool isRunning, string timeLeft, string timeToNext)
    {
        var first = CurrentTournament;
        now = DateTimeOffset.Parse(time + "Z", null);
        var response = RequestInvitation()!;
        // ParseSeconds takes only the hours from 110:00:00, which gives 396000 seconds. The text
        // 7.00:00:00 starts with no whole number before its first colon, so TimeSpan.Parse reads
        // it as seven days.
        Assert.Equal((isRunning, first, ParseSeconds(timeLeft), ParseSeconds(timeToNext)),
            ((bool)response["IsStart"]!, (int)response["RankId"]!, (int)response["CountDown"]!, (int)response["NextTime"]!));

        // TimeSpan.Parse doesn't accept more than 23 hours.
        static int ParseSeconds(string text) => int.TryParse(text.Split(':')[0], out var hours) && hours > 23
            ? hours * 3600
            : (int)TimeSpan.Parse(text, null).TotalSeconds;
    }

    [Fact]
    public void EveryFourthTournamentIsLargeAndAnnounced()
    {
        var types = new List<int>();
        for (var week = 0; week < 8; week++, now += TimeSpan.FromDays(7))
        {
            // The type that one week announces as the next must be the type of the tournament a
            // week later.
            if (types.Count > 0) Assert.Equal(types[^1], (int)RequestInvitation()!["RankType"]!);
            types.Add((int)RequestInvitation()!["NextType"]!);
        }
        Assert.Equal(2, types.Sum());
    }

    [Fact]
    public void BeginnersArentInvited() => Assert.Null(RequestInvitation(60)?.First);

    [Fact]
    public void ComputerPlayersOnlyFillEmptyPlaces()
    {
        // A room has 20 places: player 20 still enters room 1, player 21 opens room 2 and player
        // 41 room 3. Real players are counted by their more than 1000 stars, so the count is 20
        // after player 20 and 1 after player 21. Since the stars rise with each player, the newest
        // one is first.
        for (var i = 1; i <= 41; i++)
        {
            var response = SendStars($"player{i}", 1000 + i, name: $"P{i}");
            Assert.Equal(((i + 19) / 20, 20), ((int)response["RoomId"]!, GetRows(response).Count));
            Assert.Equal((i - 1) % 20 + 1, GetRows(response).Count(static row => (int)row["Star"]! > 1000));
            Assert.Equal($"P{i}", $"{GetOwnRow(response)["UserName"]}");
            Assert.Equal(1, (int)GetOwnRow(response)["Rank"]!);
        }
    }

    [Fact]
    public void NamesAndPicturesOfOthersAreHarmless()
    {
        SendStars("ann", 5, name: "<size=900>A\nnn\u0007");
        // The second upload brings a new name but fewer stars: the name is replaced, while the
        // higher 5 stays. Brackets, line break and butterfly vanish from the name, and its end is
        // cut off.
        var row = GetOwnRow(SendStars("ann", 3, name: "<b>A\nnabell🦋a the first"));
        Assert.Equal(("bAnabella", "", 5), ($"{row["UserName"]}", $"{row["HeadUrl"]}", (int)row["Star"]!));
        var seen = GetRows(SendStars("bob", 4, path: Lists));
        Assert.Empty(seen);
        // The response must not contain the device ids of others.
        Assert.DoesNotContain("\"ann\"", SendStars("bob", 4).ToString());
    }

    [Fact]
    public void ComputerPlayersGainStarsThroughTheWeek()
    {
        // Goes back to Wednesday 06:00, when the tournament begins. The 21 readings, six hours
        // apart, last until Monday 06:00, so the final two come after the end.
        now -= TimeSpan.FromHours(6);
        SendStars("ann", 8);
        Dictionary<string, int>? before = null;
        var totals = new List<int>();
        for (; now < wednesday.AddDays(5); now += TimeSpan.FromHours(6))
        {
            // Reopens the service on the same folder at each midnight, so the stars must not drop
            // through a restart either.
            if (now.Hour == 0)
            {
                service.Dispose();
                service = OpenService();
            }
            var stars = GetRows(SendStars("ann", 8, CurrentTournament, path: Lists))
                .ToDictionary(static row => $"{row["UserName"]}", static row => (int)row["Star"]!);
            if (before is not null) Assert.All(before, one => Assert.True(stars[one.Key] >= one.Value));
            before = stars;
            totals.Add(stars.Values.Sum());
        }
        Assert.InRange(totals[0], 19 * 6, 19 * 40);
        Assert.InRange(before!.Values.Max(), 400, 900);
        Assert.True(totals.Distinct().Count() > totals.Count / 2);
    }

    [Fact]
    public void TheFinalTableNeverChanges()
    {
        var id = CurrentTournament;
        // The service limits the stars to what can be won in a day.
        SendStars("ann", 2000);
        now = new(2026, 3, 8, 20, 0, 0, TimeSpan.Zero);
        // After the end, neither new stars nor new players count.
        var end = SendStars("ann", 3000, id);
        var own = GetOwnRow(end);
        // The 2000 stars of one day were cut to MostStarsADay, 1500, and the 3000 sent after the
        // end change nothing. The prize of 800 is the first of LargeRewards, so this tournament is
        // a large one.
        Assert.Equal((true, 1500, 1, 800), ((bool)end["IsEnd"]!, (int)own["Star"]!, (int)own["Rank"]!, (int)own["RewardCoin"]!));
        Assert.Equal(201, (int)SendStars("bob", 1, id)["code"]!);
        now += TimeSpan.FromDays(4);
        Assert.Equal(id + 1, CurrentTournament);
        SendStars("ann", 1);
        Assert.True(JToken.DeepEquals(end, SendStars("ann", 0, id, path: Lists)));
        // The table must survive later tournaments, which somebody plays each week.
        for (var week = 0; week < 9; week++, now += TimeSpan.FromDays(7)) SendStars("bob", 1);
        Assert.True(JToken.DeepEquals(end, SendStars("ann", 0, id, path: Lists)));
        now += TimeSpan.FromDays(7 * 52);
        Assert.Equal(201, (int)SendStars("ann", 0, id, path: Lists)["code"]!);
    }

    /// <summary>The player wins stars on a new computer, and only then enters the words that lead to their game.</summary>
    [Fact]
    public void StarsAreKeptWhenThePassphraseIsEnteredLater()
    {
        SendStars("laptop", 300);
        Post(FriendPaths.SignIn, JsonConvert.SerializeObject(new SignInRequest("Ann", "avatar_1")), "desk");
        var words = Post(ComputerPaths.NewPassphrase, "{}", "desk");
        // The desk never uploads stars. It can show the laptop's 300 only if joining with the
        // words carries them over to the shared player.
        Post(ComputerPaths.Join, $"{words}", "laptop");
        Assert.Equal(300, (int)GetOwnRow(SendStars("desk", 0, path: Lists))["Star"]!);
    }

    public void Dispose()
    {
        Assert.Empty(log);
        service.Dispose();
        Directory.Delete(folder, true);
    }
}
