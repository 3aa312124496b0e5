using Newtonsoft.Json;

namespace Quillet.Service.Endpoints;

/// <summary>
/// The weekly tournament. Players compete in rooms of 20. Players who join one after the other share a room, and computer players fill the empty
/// places. A player has only one place, even on several computers. The ids of devices are only sent to their owners.
/// </summary>
internal sealed class TournamentEndpoints
{
    private const int PlacesPerRoom = 20, StatusOk = 200, StatusOver = 201;

    private static readonly BaseResponse TournamentOverResponse = new() { code = StatusOver, message = "It is over" };

    private readonly GameService service;
    private readonly Func<TournamentPlan> getPlan;

    private TournamentEndpoints(GameService service)
    {
        this.service = service;
        getPlan = service.CacheUntilChanged(() => TournamentPlan.Read(service), TournamentPlan.FileName, TournamentPlan.NamesFileName);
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
        if (Now < tournament.End) MoveSeat(documents, tournament, fromId, toId);
    }

    /// <summary>Returns the current or latest tournament, and when the next one starts.</summary>
    private ActivityResponse GetSchedule(ServiceRequest request)
    {
        var plan = getPlan();
        if (!int.TryParse(request.GetFormField("Level"), out var level) || level < plan.StartLevel)
            return new ActivityResponse { code = StatusOk };
        var latest = plan.GetLatest(Now);
        var next = plan.GetNext(Now);
        return new ActivityResponse
        {
            code = StatusOk,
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

        var seat = Documents.Get<Seat>(tournament.SeatKey(playerId)) ?? MoveSeatFromDevice(request, tournament, playerId, deviceId);
        if (isUpload && !isOver)
        {
            var freeSeat = seat ?? AssignSeat(tournament);
            seat = Documents.RunInTransaction(documents => SaveStars(documents, tournament, freeSeat, playerId, tableRequest));
        }
        if (seat is null && isOver) return TournamentOverResponse;

        // The game gives the player the prize when it receives the final ranking. Only one of the player's computers may do that.
        var mayPayPrize = isOver && TryClaimPrize(request, tournament, playerId);
        return new UploadRecordResponse
        {
            code = StatusOk,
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
    /// Returns the next free place in the tournament. Don't call this within a longer transaction: all new players change the same document, so
    /// they would have to wait for each other.
    /// </summary>
    private Seat AssignSeat(Tournament tournament)
    {
        var isFirstPlayer = Documents.Get<Seat>(tournament.LastSeatKey) is null;
        if (isFirstPlayer) Documents.DeleteRange(Tournament.KeyPrefix, tournament.OldestKeptKey);
        return Documents.Update<Seat>(tournament.LastSeatKey,
            static last => last is { Place: < PlacesPerRoom } ? new(last.Room, last.Place + 1) : new((last?.Room ?? 0) + 1, 1));
    }

    /// <summary>
    /// Older versions stored a player's place in the tournament under the device's id. If there is such a place, moves it to the player and returns
    /// it.
    /// </summary>
    private Seat? MoveSeatFromDevice(ServiceRequest request, Tournament tournament, string playerId, string deviceId)
    {
        if (Documents.Get<Seat>(tournament.SeatKey(deviceId)) is null || !service.Players.TryClaimDevice(request, deviceId)) return null;
        return Documents.RunInTransaction(documents =>
        {
            MoveSeat(documents, tournament, deviceId, playerId);
            return documents.Get<Seat>(tournament.SeatKey(playerId));
        });
    }

    /// <summary>
    /// Moves a player's seat in the tournament to another player. If the other player already has a seat, they keep it, and the first player's seat
    /// is only deleted.
    /// </summary>
    private static void MoveSeat(DocumentStore documents, Tournament tournament, string fromId, string toId)
    {
        if (documents.Get<Seat>(tournament.SeatKey(fromId)) is not { } seat) return;
        var roomPrefix = tournament.RoomKeyPrefix(seat.Room);
        if (documents.Get<Seat>(tournament.SeatKey(toId)) is null)
        {
            documents.Set(tournament.SeatKey(toId), seat);
            documents.Set(roomPrefix + toId, documents.Get<RoomMember>(roomPrefix + fromId)!);
        }
        documents.Delete(tournament.SeatKey(fromId));
        documents.Delete(roomPrefix + fromId);
    }

    /// <summary>Stores how many stars the player has in the tournament, and returns the player's seat.</summary>
    /// <param name="freeSeat">The seat to use if the player has none yet.</param>
    private Seat SaveStars(DocumentStore documents, Tournament tournament, Seat freeSeat, string playerId, TableRequest tableRequest)
    {
        var seat = documents.Get<Seat>(tournament.SeatKey(playerId));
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

    private IEnumerable<RankPlayer> CreateTable(Tournament tournament, int room, string playerId, string deviceId)
    {
        var players = Documents.GetByPrefix<RoomMember>(tournament.RoomKeyPrefix(room))
            .ConvertAll(document => (Member: document.Value, DeviceId: document.Key.EndsWith($"/{playerId}") ? deviceId : "", IsComputer: false));
        var roomOpened = players.Min(static player => player.Member.JoinTime);
        string[] takenNames = [.. players.Select(static player => player.Member.Name)];
        var computerPlayers = getPlan().CreateComputerPlayers(tournament, room, roomOpened, Now, PlacesPerRoom - players.Count, takenNames)
            .Select(static member => (Member: member, DeviceId: "", IsComputer: true));
        return players.OrderBy(static player => player.Member.LastStarTime).Concat(computerPlayers)
            .OrderByDescending(static player => player.Member.StarCount)
            .Select((player, index) => new RankPlayer
            {
                UserName = player.Member.Name,
                HeadIndex = player.Member.AvatarNumber,
                // Players can upload the address of a picture. Never send it to others, because their games would load the picture from there.
                HeadUrl = "",
                Star = player.Member.StarCount,
                Rank = index + 1,
                DeviceID = player.DeviceId,
                IsComputer = player.IsComputer,
                RewardCoin = tournament.Rewards.ElementAtOrDefault(index),
                RewardCoinV2 = tournament.Extra.ElementAtOrDefault(index),
            });
    }

    /// <summary>The JSON that the game sends. The parameters are named like its keys.</summary>
    private sealed record TableRequest(string? DeviceId, int RankId, string? UserName, int HeadIndex, int Star);

    /// <summary>A player's place in a tournament. Stored as JSON, so the keys in the JSON can't change.</summary>
    private sealed record Seat(int Room, int Place);
}

/// <summary>A player in a tournament's room. Stored as JSON, so the keys in the JSON can't change.</summary>
/// <param name="LastStarTime">When the player got the latest star. Of players with the same number of stars, the earliest is ranked first.</param>
internal sealed record RoomMember(
    string Name,
    [property: JsonProperty("Head")] int AvatarNumber,
    [property: JsonProperty("Star")] int StarCount,
    [property: JsonProperty("Since")] DateTime JoinTime,
    [property: JsonProperty("Reached")] DateTime LastStarTime);
