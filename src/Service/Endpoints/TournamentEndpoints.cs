namespace Quillet.Service.Endpoints;

/// <summary>
/// The weekly tournament. Players compete in rooms of 20. Players who join one after the other share a room, and computer players fill the empty
/// places. A player has only one place, even on several computers. The ids of devices are only sent to their owners.
/// </summary>
internal sealed class TournamentEndpoints
{
    private const int StatusOver = 201;

    private static readonly BaseResponse TournamentOverResponse = new() { code = StatusOver, message = "It is over" };

    private readonly GameService service;
    private readonly Func<TournamentPlan> getPlan;

    private TournamentEndpoints(GameService service)
    {
        this.service = service;
        getPlan = service.Content.CacheUntilChanged(() => TournamentPlan.Read(service), TournamentPlan.FileName, ComputerPlayerNames.FileName);
    }

    private DocumentStore Documents => service.Documents;
    private DateTime Now => service.Now.UtcDateTime;

    public static TournamentEndpoints AddTo(GameService service)
    {
        var endpoints = new TournamentEndpoints(service);
        service.AddEndpoint("POST", "/api/glyphFair/getActivityInit", endpoints.GetSchedule);
        service.AddEndpointWithTestPath("POST", "/activeGetLists", request => endpoints.GetTable(request, isUpload: false));
        service.AddEndpointWithTestPath("POST", "/activeUpload", request => endpoints.GetTable(request, isUpload: true));
        return endpoints;
    }

    /// <summary>
    /// Called when two players turn out to be the same person. Only one of them stays in the current tournament, so that they don't play against
    /// themselves. Past tournaments don't change, because their prizes may have been paid.
    /// </summary>
    public void MergePlayers(DocumentStore documents, string fromId, string toId)
    {
        var tournament = getPlan().GetLatest(Now);
        if (Now < tournament.End) TournamentSeats.Move(documents, tournament, fromId, toId);
    }

    /// <summary>Returns the current or latest tournament, and when the next one starts.</summary>
    private ActivityResponse GetSchedule(ServiceRequest request)
    {
        var plan = getPlan();
        if (!int.TryParse(request.GetFormField("Level"), out var level) || level < plan.StartLevel)
            return new ActivityResponse { code = DataResponse.StatusOk };
        var latest = plan.GetLatest(Now);
        var next = plan.GetNext(Now);
        return new ActivityResponse
        {
            code = DataResponse.StatusOk,
            WeekendRank = new()
            {
                IsStart = Now < latest.End,
                RankId = latest.Id,
                RankType = latest.Type,
                EndDateTime = new DateTimeOffset(latest.End).ToUnixTimeSeconds(),
                // Round up, because the game sends its next request after this time and must not be too early.
                CountDown = Math.Max(0, (int)Math.Ceiling((latest.End - Now).TotalSeconds)),
                NextType = next.Type,
                NextTime = (long)Math.Ceiling((next.Begin - Now).TotalSeconds),
            },
        };
    }

    /// <summary>Returns the ranking of the players who compete with this player.</summary>
    /// <param name="isUpload">Whether to store the player's stars first. A player who isn't in the tournament yet joins it.</param>
    private BaseResponse GetTable(ServiceRequest request, bool isUpload)
    {
        var tableRequest = ServiceRequest.ParseJson<TableRequest>(request.GetFormField("row"));
        var playerId = service.Players.GetPlayerId(request);
        var deviceId = ServiceRequest.ValidateId(tableRequest.DeviceId);
        if (FindTournament(tableRequest.RankId) is not { } tournament) return TournamentOverResponse;
        var isOver = Now >= tournament.End;

        var seat = TournamentSeats.Find(Documents, tournament, playerId) ?? MoveSeatFromDevice(request, tournament, playerId, deviceId);
        if (isUpload && !isOver)
        {
            var freeSeat = seat ?? TournamentSeats.AssignNext(Documents, tournament);
            seat = Documents.RunInTransaction(documents => SaveStars(documents, tournament, freeSeat, playerId, tableRequest));
        }
        if (seat is null && isOver) return TournamentOverResponse;

        // The game gives the player the prize when it receives the final ranking. Only one of the player's computers may do that.
        var mayPayPrize = isOver && TryClaimPrize(request, tournament, playerId);
        return new UploadRecordResponse
        {
            code = DataResponse.StatusOk,
            RankId = tournament.Id,
            IsEnd = isOver,
            IsPaid = isOver && !mayPayPrize,
            RoomId = seat?.Room ?? 0,
            RoomerIndex = $"{seat?.Place}",
            RankingList = seat is null ? [] : [.. CreateTable(tournament, seat.Room, playerId, deviceId)],
        };
    }

    /// <summary>
    /// Returns a tournament of the last 52 weeks; null if it is older. Players who return after months still get the prize of their last tournament.
    /// </summary>
    private Tournament? FindTournament(int id)
    {
        var plan = getPlan();
        var weeksAgo = plan.GetLatest(Now).Id - id;
        return weeksAgo is >= 0 and <= Tournament.WeeksKept ? plan.GetTournament(id) : null;
    }

    private bool TryClaimPrize(ServiceRequest request, Tournament tournament, string playerId)
    {
        var computerId = service.Players.GetComputerId(request);
        return Documents.RunInTransaction(documents =>
            RewardEndpoints.TryClaim(documents, playerId, computerId, RewardEndpoints.TournamentKind, $"{tournament.Id}"));
    }

    /// <summary>
    /// Older versions stored a player's place in the tournament under the device's id. If there is such a place, moves it to the player and returns
    /// it.
    /// </summary>
    private Seat? MoveSeatFromDevice(ServiceRequest request, Tournament tournament, string playerId, string deviceId)
    {
        if (TournamentSeats.Find(Documents, tournament, deviceId) is null || !service.Players.TryClaimDevice(request, deviceId)) return null;
        return Documents.RunInTransaction(documents =>
        {
            TournamentSeats.Move(documents, tournament, deviceId, playerId);
            return TournamentSeats.Find(documents, tournament, playerId);
        });
    }

    /// <summary>Stores how many stars the player has in the tournament, and returns the player's seat.</summary>
    /// <param name="freeSeat">The seat to use if the player has none yet.</param>
    private Seat SaveStars(DocumentStore documents, Tournament tournament, Seat freeSeat, string playerId, TableRequest tableRequest)
    {
        var seat = TournamentSeats.Find(documents, tournament, playerId);
        if (seat is null)
        {
            seat = freeSeat;
            documents.Set(tournament.SeatKey(playerId), seat);
        }
        var startedDays = 1 + (int)(Now - tournament.Begin).TotalDays;
        var stars = Math.Min(tableRequest.Star, getPlan().MaxStarsPerDay * startedDays);
        documents.Update<RoomMember>(tournament.RoomKeyPrefix(seat.Room) + playerId, member => new(
            PlayerAppearance.CleanName(tableRequest.UserName),
            Math.Max(0, tableRequest.HeadIndex),
            // Uploads can arrive in the wrong order, so a lower number of stars is ignored.
            Math.Max(stars, member?.StarCount ?? 0),
            JoinTime: member?.JoinTime ?? Now,
            LastStarTime: member?.StarCount >= stars ? member.LastStarTime : Now));
        return seat;
    }

    /// <summary>Returns the rows of a room's table, from the first place to the last.</summary>
    private List<RankPlayer> CreateTable(Tournament tournament, int room, string playerId, string deviceId)
    {
        var players = Documents.GetByPrefix<RoomMember>(tournament.RoomKeyPrefix(room)).OrderBy(static player => player.Value.LastStarTime).ToList();
        var roomOpened = players.Min(static player => player.Value.JoinTime);
        string[] takenNames = [.. players.Select(static player => player.Value.Name)];
        var computerPlayers = new ComputerPlayerDraw(getPlan(), tournament, room, Now)
            .DrawPlayers(TournamentSeats.PlacesPerRoom - players.Count, roomOpened, takenNames);

        var playerRows = players.Select(player => CreateRow(player.Value, IsOwnKey(player.Key) ? deviceId : "", isComputer: false));
        var computerRows = computerPlayers.Select(static member => CreateRow(member, deviceId: "", isComputer: true));
        var rows = playerRows.Concat(computerRows).OrderByDescending(static row => row.Star).ToList();
        foreach (var (index, row) in rows.Index())
        {
            row.Rank = index + 1;
            row.RewardCoin = tournament.Rewards.ElementAtOrDefault(index);
            row.RewardCoinV2 = tournament.Extra.ElementAtOrDefault(index);
        }
        return rows;

        bool IsOwnKey(string key) => key.EndsWith($"/{playerId}");
    }

    private static RankPlayer CreateRow(RoomMember member, string deviceId, bool isComputer) => new()
    {
        UserName = member.Name,
        HeadIndex = member.AvatarNumber,
        // Players can upload the address of a picture. Never send it to others, because their games would load the picture from there.
        HeadUrl = "",
        Star = member.StarCount,
        DeviceID = deviceId,
        IsComputer = isComputer,
    };

    /// <summary>The JSON that the game sends. The parameters are named like its keys.</summary>
    private sealed record TableRequest(string? DeviceId, int RankId, string? UserName, int HeadIndex, int Star);
}
