using System.Globalization;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Quillet.Service;

/// <summary>Who gained most in this week and in the last one. Who asks is known by their secret alone.</summary>
internal sealed class RankingEndpoints
{
    private static readonly TimeSpan fresh = TimeSpan.FromSeconds(1);

    private readonly GameService service;
    private readonly Func<RankingPlan> crowd;
    /// <summary>That of this week and that of the last one.</summary>
    private readonly Board?[] boards = new Board?[2];

    private RankingEndpoints(GameService service)
    {
        this.service = service;
        crowd = service.CacheUntilChanged(() => RankingPlan.Read(service), RankingPlan.FileName, ComputerFriendPlan.NamesFileName);
    }

    private DateTime Now => service.Now.UtcDateTime;

    public static void AddTo(GameService service)
    {
        var ranking = new RankingEndpoints(service);
        service.Add("GET", RankingPaths.List,
            call => ServiceResponse.Json(new { code = 200, data = ranking.List(service.Players.GetPlayerId(call), ServiceRequest.ValidateId(call.GetQueryValue("deviceId"))) }));
        foreach (var path in new[] { RankingPaths.Upload, RankingPaths.TestUpload })
            service.Add("POST", path, call => ServiceResponse.Json(
                ranking.Take(service.Players.GetPlayerId(call), service.Players.GetComputerId(call), ServiceRequest.ReadJson<ScoreUpload>(call.GetFormField("row")))));
    }

    private EmptyResponse Take(string player, string computer, ScoreUpload upload)
    {
        var (from, gain, most) = (Number(upload.lastScore), Number(upload.score), crowd().MostPoints);
        if (gain > most) throw new BadRequestException("Nobody gains so much");
        var week = RankingWeek.From(Now);
        return service.Documents.RunInTransaction(documents =>
        {
            var before = (documents.Get<WeeklyGains>(WeeklyGains.Key(player)) ?? new(week.Number)).ForWeek(week);
            var now = before.Add(computer, from, gain, most) with { Name = PlayerAppearance.CleanName(upload.tempName) };
            documents.Set(WeeklyGains.Key(player), now);
            if (now.Points > 0) new Standings(documents, week).Move(player, before.Points, Shown(documents, player, upload) with { Points = now.Points });
            return new EmptyResponse();
        });
    }

    /// <summary>What games read as a <see cref="ScoreRankDataList"/>.</summary>
    private object List(string player, string device)
    {
        var week = RankingWeek.From(Now);
        var gains = (service.Documents.Get<WeeklyGains>(WeeklyGains.Key(player)) ?? new(week.Number)).ForWeek(week);
        var own = Shown(service.Documents, player, new() { tempName = gains.Name });
        var me = Me(gains.Points);
        var (now, place) = List(week, me);
        // Whoever isn't among the best, or hasn't begun, is told all the same where they stand.
        if (!now.Contains(me.Json)) now.Add(me.Json);
        var (last, lastPlace) = List(week.Previous, Me(gains.LastPoints));
        return new
        {
            gloInfoList = now,
            myRanking = place,
            lastWeekgloInfoList = last,
            lastWeekRanking = gains.LastPoints > 0 ? lastPlace : 0,
            time = Seconds(Now),
            refersTime = Seconds(week.Start),
        };

        Row Me(int points)
        {
            var row = (own with { Points = points }).CreateRow();
            (row.deviceId, row.fbId) = (device, own.IsSignedIn ? player : "");
            return new(player, points, Json(row));
        }
    }

    /// <summary>The best of a week, and the place of who asks. Their own points are those of now, whenever the others were looked up.</summary>
    private (List<JRaw> Rows, int Place) List(RankingWeek week, Row me)
    {
        var board = BoardOf(week);
        var others = board.Best.Select(one => one.Id == me.Id ? me : one);
        var rows = (me.Points == 0 || board.Best.Exists(one => one.Id == me.Id) ? others : others.Append(me))
            .OrderByDescending(static one => one.Points).Take(crowd().Places).Select(static one => one.Json).ToList();
        var above = me.Points == 0
            ? board.Players + board.Others.Count
            : new Standings(service.Documents, week).CountAbove(me.Id, me.Points) + board.Others.Count(one => one.Points > me.Points);
        return (rows, above + 1);
    }

    /// <summary>What all see alike is looked up once a second, however many open the map.</summary>
    private Board BoardOf(RankingWeek week)
    {
        ref var known = ref boards[week.Number & 1];
        if (known is { } board && board.Week == week && (Now - board.Time).Duration() < fresh) return board;
        var (plan, standings) = (crowd(), new Standings(service.Documents, week));
        var players = standings.Count();
        var others = plan.CreateComputerPlayers(week, Now, players).ToList();
        var best = standings.GetTop(plan.Places).Concat(others.Select(static one => (Id: "", Player: one)))
            .OrderByDescending(static one => one.Player.Points).Take(plan.Places)
            .Select(static one => new Row(one.Id, one.Player.Points, Json(one.Player.CreateRow())));
        return known = new(week, Now, players, others, [.. best]);
    }

    private static JRaw Json(GloInfoCardModel row) => new(JsonConvert.SerializeObject(row));

    /// <summary>Who has signed in can't appear as anybody else.</summary>
    private static RankedPlayer Shown(DocumentStore documents, string player, ScoreUpload upload) => documents.Get<PlayerAccount>(PlayerAccount.Key(player)) is { } known
        ? new(known.Name, known.Picture, true)
        : new(PlayerAppearance.CleanName(upload.tempName), PlayerAppearance.GetPictureName(PlayerAppearance.FindPictureNumber(upload.headUrl) ?? 0), false);

    private static int Number(string text) =>
        int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out var number)
            ? number
            : throw new BadRequestException("This is no number of points");

    private static long Seconds(DateTime time) => new DateTimeOffset(time).ToUnixTimeSeconds();

    /// <param name="Others">Those who are made up.</param>
    /// <param name="Best">Of all together.</param>
    private sealed record Board(RankingWeek Week, DateTime Time, int Players, List<RankedPlayer> Others, List<Row> Best);

    /// <summary>A player in the list. Most of an answer's time would go into writing them all.</summary>
    /// <param name="Id">None for who is made up.</param>
    private sealed record Row(string Id, int Points, JRaw Json);
}
