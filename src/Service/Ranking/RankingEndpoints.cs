using System.Globalization;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Quillet.Service;

/// <summary>
/// The weekly ranking. Stores the points that players gain, and sends the tables of this week and last week. Players are identified by their secret,
/// not by the ids in the request.
/// </summary>
internal sealed class RankingEndpoints
{
    /// <summary>For how long the table of the ranking is cached. Only the player's own row is always current.</summary>
    private static readonly TimeSpan CacheDuration = TimeSpan.FromSeconds(1);

    private readonly GameService service;
    private readonly Func<RankingPlan> getPlan;

    /// <summary>The tables of this week and last week. Weeks with an even number use index 0, the others index 1.</summary>
    private readonly CachedTable?[] cachedTables = new CachedTable?[2];

    private RankingEndpoints(GameService service)
    {
        this.service = service;
        getPlan = service.CacheUntilChanged(() => RankingPlan.Read(service), RankingPlan.FileName, ComputerFriendPlan.NamesFileName);
    }

    private DateTime Now => service.Now.UtcDateTime;

    public static void AddTo(GameService service)
    {
        var endpoints = new RankingEndpoints(service);
        service.AddEndpoint("GET", RankingPaths.List, request =>
        {
            var data = endpoints.CreateTables(service.Players.GetPlayerId(request), ServiceRequest.ValidateId(request.GetQueryValue("deviceId")));
            return new { code = 200, data };
        });
        service.AddEndpointWithTestPath("POST", RankingPaths.Upload, request =>
        {
            var upload = ServiceRequest.ParseJson<ScoreUpload>(request.GetFormField("row"));
            return endpoints.SaveGain(service.Players.GetPlayerId(request), service.Players.GetComputerId(request), upload);
        });
    }

    private EmptyResponse SaveGain(string playerId, string computerId, ScoreUpload upload)
    {
        var previousTotal = ParseNumber(upload.lastScore);
        var gain = ParseNumber(upload.score);
        var maxPoints = getPlan().MaxPoints;
        if (gain > maxPoints) throw new BadRequestException("Nobody can gain so many points in a week");
        var week = RankingWeek.From(Now);
        return service.Documents.RunInTransaction(documents =>
        {
            var before = GetGains(documents, playerId, week);
            var after = before.Add(computerId, previousTotal, gain, maxPoints) with { Name = PlayerAppearance.CleanName(upload.tempName) };
            documents.Set(WeeklyGains.Key(playerId), after);
            if (after.Points > 0)
            {
                var player = CreatePlayer(documents, playerId, upload) with { Points = after.Points };
                new Standings(documents, week).SetPoints(playerId, before.Points, player);
            }
            return new EmptyResponse();
        });
    }

    /// <summary>Creates the response with both tables of the ranking. Games read it as <see cref="ScoreRankDataList"/>.</summary>
    private object CreateTables(string playerId, string deviceId)
    {
        var week = RankingWeek.From(Now);
        var gains = GetGains(service.Documents, playerId, week);
        var player = CreatePlayer(service.Documents, playerId, new() { tempName = gains.Name });
        var ownRow = CreateOwnRow(gains.Points);
        var (rows, place) = GetRows(week, ownRow);
        // If the player isn't among the best, or has no points yet, add their own row at the end of the table.
        if (!rows.Contains(ownRow.Json)) rows.Add(ownRow.Json);
        var (lastRows, lastPlace) = GetRows(week.Previous, CreateOwnRow(gains.LastWeekPoints));
        return new
        {
            gloInfoList = rows,
            myRanking = place,
            lastWeekgloInfoList = lastRows,
            lastWeekRanking = gains.LastWeekPoints > 0 ? lastPlace : 0,
            time = ToUnixTime(Now),
            refersTime = ToUnixTime(week.Start),
        };

        Row CreateOwnRow(int points)
        {
            var row = (player with { Points = points }).CreateRow();
            row.deviceId = deviceId;
            row.fbId = player.IsSignedIn ? playerId : "";
            return new(playerId, points, Serialize(row));
        }
    }

    private static WeeklyGains GetGains(DocumentStore documents, string playerId, RankingWeek week) =>
        (documents.Get<WeeklyGains>(WeeklyGains.Key(playerId)) ?? new(week.Number)).ForWeek(week);

    /// <summary>Returns the table of a week, and the player's place in it. The player's own row is always current; the others can be cached.</summary>
    private (List<JRaw> Rows, int Place) GetRows(RankingWeek week, Row ownRow)
    {
        var table = GetTable(week);
        var isListed = table.BestRows.Exists(row => row.Id == ownRow.Id);
        var rows = table.BestRows.Select(row => row.Id == ownRow.Id ? ownRow : row);
        if (!isListed && ownRow.Points > 0) rows = rows.Append(ownRow);
        var best = rows.OrderByDescending(static row => row.Points).Take(getPlan().TableLength);
        return ([.. best.Select(static row => row.Json)], CountPlayersAbove(ownRow, week, table) + 1);
    }

    private int CountPlayersAbove(Row ownRow, RankingWeek week, CachedTable table)
    {
        if (ownRow.Points == 0) return table.PlayerCount + table.ComputerPlayers.Count;
        var realPlayersAbove = new Standings(service.Documents, week).CountAbove(ownRow.Id, ownRow.Points);
        return realPlayersAbove + table.ComputerPlayers.Count(player => player.Points > ownRow.Points);
    }

    private CachedTable GetTable(RankingWeek week)
    {
        var index = week.Number & 1;
        var cached = cachedTables[index];
        if (cached is not null && cached.Week == week && (Now - cached.Time).Duration() < CacheDuration) return cached;

        var plan = getPlan();
        var standings = new Standings(service.Documents, week);
        var playerCount = standings.Count();
        var computerPlayers = plan.CreateComputerPlayers(week, Now, playerCount).ToList();
        var allPlayers = standings.GetTop(plan.TableLength).Concat(computerPlayers.Select(static player => (Id: "", Player: player)));
        var bestPlayers = allPlayers.OrderByDescending(static entry => entry.Player.Points).Take(plan.TableLength);
        var bestRows = bestPlayers.Select(static entry => new Row(entry.Id, entry.Player.Points, Serialize(entry.Player.CreateRow())));
        var table = new CachedTable(week, Now, playerCount, computerPlayers, [.. bestRows]);
        cachedTables[index] = table;
        return table;
    }

    private static JRaw Serialize(GloInfoCardModel row) => new(JsonConvert.SerializeObject(row));

    /// <summary>Returns how the player appears in the ranking. For players who have signed in, the account's name and picture are used.</summary>
    private static RankedPlayer CreatePlayer(DocumentStore documents, string playerId, ScoreUpload upload)
    {
        if (documents.Get<PlayerAccount>(PlayerAccount.Key(playerId)) is { } account) return new(account.Name, account.Picture, IsSignedIn: true);
        var picture = PlayerAppearance.GetPictureName(PlayerAppearance.FindPictureNumber(upload.headUrl) ?? 0);
        return new(PlayerAppearance.CleanName(upload.tempName), picture, IsSignedIn: false);
    }

    private static int ParseNumber(string text) =>
        int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out var number)
            ? number
            : throw new BadRequestException("The points aren't a valid number");

    private static long ToUnixTime(DateTime time) => new DateTimeOffset(time).ToUnixTimeSeconds();

    /// <param name="PlayerCount">The number of real players who have points.</param>
    /// <param name="BestRows">The rows of the best players, both real ones and computer players.</param>
    private sealed record CachedTable(RankingWeek Week, DateTime Time, int PlayerCount, List<RankedPlayer> ComputerPlayers, List<Row> BestRows);

    /// <summary>A row of the ranking. Its JSON is reused, because creating it takes most of the time of a request.</summary>
    /// <param name="Id">The id of the player; empty for computer players.</param>
    private sealed record Row(string Id, int Points, JRaw Json);
}
