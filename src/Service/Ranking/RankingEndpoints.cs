using System.Globalization;

namespace Quillet.Service;

/// <summary>
/// The weekly ranking. Stores the points that players gain, and sends the tables of this week and last week. Players are identified by their secret,
/// not by the ids in the request.
/// </summary>
internal sealed class RankingEndpoints
{
    private readonly GameService service;
    private readonly Func<RankingPlan> getPlan;
    private readonly RankingTables tables;

    private RankingEndpoints(GameService service)
    {
        this.service = service;
        getPlan = service.Content.CacheUntilChanged(() => RankingPlan.Read(service), RankingPlan.FileName, ComputerPlayerNames.FileName);
        tables = new(service, getPlan);
    }

    private DateTime Now => service.Now.UtcDateTime;

    public static void AddTo(GameService service)
    {
        var endpoints = new RankingEndpoints(service);
        service.AddEndpoint("GET", RankingPaths.List, request =>
        {
            var playerId = service.Players.GetPlayerId(request);
            var deviceId = ServiceRequest.ValidateId(request.GetQueryValue("deviceId"));
            return DataResponse.From(endpoints.CreateTables(playerId, deviceId));
        });
        service.AddEndpointWithTestPath("POST", RankingPaths.Upload, request =>
        {
            var upload = ServiceRequest.ParseJson<ScoreUpload>(request.GetFormField("row"));
            return endpoints.SaveGain(service.Players.GetPlayerId(request), service.Players.GetComputerId(request), upload);
        });
    }

    /// <summary>Stores the points that the player has gained since the last upload.</summary>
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
                var player = CreatePlayer(documents, playerId, upload.tempName, upload.headUrl) with { Points = after.Points };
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
        var player = CreatePlayer(service.Documents, playerId, gains.Name);
        var ownRow = CreateOwnRow(gains.Points);
        var (rows, place) = tables.Get(week, ownRow);
        // If the player isn't among the best, or has no points yet, add their own row at the end of the table.
        if (!rows.Contains(ownRow.Json)) rows.Add(ownRow.Json);
        var (lastRows, lastPlace) = tables.Get(week.Previous, CreateOwnRow(gains.LastWeekPoints));
        return new
        {
            gloInfoList = rows,
            myRanking = place,
            lastWeekgloInfoList = lastRows,
            lastWeekRanking = gains.LastWeekPoints > 0 ? lastPlace : 0,
            time = ToUnixTime(Now),
            refersTime = ToUnixTime(week.Start),
        };

        RankingRow CreateOwnRow(int points)
        {
            var values = (player with { Points = points }).CreateRow();
            values.deviceId = deviceId;
            values.fbId = player.IsSignedIn ? playerId : "";
            return RankingRow.Create(playerId, points, values);
        }
    }

    private static WeeklyGains GetGains(DocumentStore documents, string playerId, RankingWeek week) =>
        (documents.Get<WeeklyGains>(WeeklyGains.Key(playerId)) ?? new(week.Number)).ForWeek(week);

    /// <summary>Returns how the player appears in the ranking.</summary>
    /// <param name="generatedName">The name of a player who hasn't signed in. For others, the account's name and picture are used.</param>
    private static RankedPlayer CreatePlayer(DocumentStore documents, string playerId, string generatedName, string picture = "")
    {
        if (PlayerAccount.Find(documents, playerId) is { } account) return new(account.Name, account.Picture, IsSignedIn: true);
        var validPicture = PlayerAppearance.GetPictureName(PlayerAppearance.FindPictureNumber(picture) ?? 0);
        return new(PlayerAppearance.CleanName(generatedName), validPicture, IsSignedIn: false);
    }

    private static int ParseNumber(string text) =>
        int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out var number)
            ? number
            : throw new BadRequestException("The points aren't a valid number");

    private static long ToUnixTime(DateTime time) => new DateTimeOffset(time).ToUnixTimeSeconds();
}
