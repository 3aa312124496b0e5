using Newtonsoft.Json.Linq;
using Quillet.Service;

namespace Quillet.Tests.Service;

/// <summary>Rooms, tables and invitations of the weekly tournament, as the service alone sees them.</summary>
public sealed class TournamentServiceTests : IDisposable
{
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
    private readonly Secrets secrets = new();
    private GameService service;
    private DateTimeOffset now = wednesday;

    public TournamentServiceTests()
    {
        content = TestContent.Create(folder, "tournament.json", Plan, "config/names.json");
        service = Open();
    }

    private GameService Open() => new(new() { ContentFolder = content, DataFolder = folder, Now = () => now, Log = log.Add });

    private JObject Ask(string path, string body, string device = "one")
    {
        var answer = service.Handle(new("POST", path, "", body) { Authorization = secrets.GetHeader(service, device) }, TestContext.Current.CancellationToken).Result;
        Assert.Equal(200, answer.Status);
        return JObject.Parse(System.Text.Encoding.UTF8.GetString(answer.Bytes));
    }

    private JToken? Invite(int level = 61) => Ask(Invitation, $"Level={level}")["WeekendRank"];
    private int Running => (int)Invite()!["RankId"]!;

    private JObject Tell(string device, int star, int? id = null, string name = "Ann", string path = Upload)
    {
        var row = JObject.FromObject(new { RankId = id ?? Running, DeviceId = device, UserName = name, HeadImage = "file:///etc/passwd", Star = star });
        return Ask(path, "row=" + Uri.EscapeDataString(row.ToString()), device);
    }

    private static List<JToken> Rows(JObject answer) => [.. answer["RankingList"]!];
    private static JToken Own(JObject answer) => Rows(answer).Single(static row => $"{row["DeviceID"]}" != "");

    [Theory]
    [InlineData("2026-03-04T06:00", true, "110:00:00", "7.00:00:00")] // Wednesday morning
    [InlineData("2026-03-08T19:59", true, "00:01:00", "2.10:01:00")]
    [InlineData("2026-03-08T19:59:59.4", true, "00:00:01", "2.10:00:01")] // who asks again then finds it over
    [InlineData("2026-03-08T20:00", false, "0", "2.10:00:00")]
    [InlineData("2026-03-11T05:59", false, "0", "00:01:00")]
    public void EachWeekHasATournamentAndAPause(string time, bool runs, string left, string next)
    {
        var first = Running;
        now = DateTimeOffset.Parse(time + "Z", null);
        var answer = Invite()!;
        Assert.Equal((runs, first, Seconds(left), Seconds(next)),
            ((bool)answer["IsStart"]!, (int)answer["RankId"]!, (int)answer["CountDown"]!, (int)answer["NextTime"]!));

        static int Seconds(string text) => text.Split(':') is [var hours, ..] && int.TryParse(hours, out var many) && many > 23
            ? many * 3600 : (int)TimeSpan.Parse(text, null).TotalSeconds;
    }

    [Fact]
    public void OneInFourIsLargeAndSaidBefore()
    {
        var types = new List<int>();
        for (var week = 0; week < 8; week++, now += TimeSpan.FromDays(7))
        {
            if (types.Count > 0) Assert.Equal(types[^1], (int)Invite()!["RankType"]!);
            types.Add((int)Invite()!["NextType"]!);
        }
        Assert.Equal(2, types.Sum());
    }

    [Fact]
    public void BeginnersArentInvited() => Assert.Null(Invite(60)?.First);

    [Fact]
    public void ComputerPlayersFillOnlyEmptyPlaces()
    {
        for (var i = 1; i <= 41; i++)
        {
            var answer = Tell($"player{i}", 1000 + i, name: $"P{i}");
            Assert.Equal(((i + 19) / 20, 20), ((int)answer["RoomId"]!, Rows(answer).Count));
            Assert.Equal((i - 1) % 20 + 1, Rows(answer).Count(static row => (int)row["Star"]! > 1000));
            Assert.Equal($"P{i}", $"{Own(answer)["UserName"]}");
            Assert.Equal(1, (int)Own(answer)["Rank"]!);
        }
    }

    [Fact]
    public void WhatOthersSendIsHarmless()
    {
        Tell("ann", 5, name: "<size=900>A\nnn\u0007");
        var row = Own(Tell("ann", 3, name: "<b>A\nnabell🦋a the first"));
        Assert.Equal(("bAnabella", "", 5), ($"{row["UserName"]}", $"{row["HeadUrl"]}", (int)row["Star"]!));
        var seen = Rows(Tell("bob", 4, path: Lists));
        Assert.Empty(seen);
        // Nobody learns who else is in the room.
        Assert.DoesNotContain("\"ann\"", Tell("bob", 4).ToString());
    }

    [Fact]
    public void ComputerPlayersGainThroughTheWeekAndNeverLose()
    {
        now -= TimeSpan.FromHours(6);
        Tell("ann", 8);
        Dictionary<string, int>? before = null;
        var totals = new List<int>();
        for (; now < wednesday.AddDays(5); now += TimeSpan.FromHours(6))
        {
            if (now.Hour == 0)
            {
                service.Dispose();
                service = Open();
            }
            var stars = Rows(Tell("ann", 8, Running, path: Lists)).ToDictionary(static row => $"{row["UserName"]}", static row => (int)row["Star"]!);
            if (before is not null) Assert.All(before, one => Assert.True(stars[one.Key] >= one.Value));
            totals.Add((before = stars).Values.Sum());
        }
        Assert.InRange(totals[0], 19 * 6, 19 * 40);
        Assert.InRange(before!.Values.Max(), 400, 900);
        Assert.True(totals.Distinct().Count() > totals.Count / 2);
    }

    [Fact]
    public void TheEndIsTheSameForever()
    {
        var id = Running;
        // Nobody is believed to have won more in a day.
        Tell("ann", 2000);
        now = new(2026, 3, 8, 20, 0, 0, TimeSpan.Zero);
        // Too late for new stars, and for new players.
        var end = Tell("ann", 3000, id);
        Assert.Equal((true, 1500, 1, 800), ((bool)end["IsEnd"]!, (int)Own(end)["Star"]!, (int)Own(end)["Rank"]!, (int)Own(end)["RewardCoin"]!));
        Assert.Equal(201, (int)Tell("bob", 1, id)["code"]!);
        now += TimeSpan.FromDays(4);
        Assert.Equal(id + 1, Running);
        Tell("ann", 1);
        Assert.True(JToken.DeepEquals(end, Tell("ann", 0, id, path: Lists)));
        // Others have run since, and somebody has played in each.
        for (var week = 0; week < 9; week++, now += TimeSpan.FromDays(7)) Tell("bob", 1);
        Assert.True(JToken.DeepEquals(end, Tell("ann", 0, id, path: Lists)));
        now += TimeSpan.FromDays(7 * 52);
        Assert.Equal(201, (int)Tell("ann", 0, id, path: Lists)["code"]!);
    }

    public void Dispose()
    {
        Assert.Empty(log);
        service.Dispose();
        Directory.Delete(folder, true);
    }
}
