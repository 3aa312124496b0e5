namespace Quillet.Service.Endpoints;

/// <summary>
/// The weekly tournament: whom it invites, the stars that games tell, and the tables of its rooms. In a room sit those who came
/// one after the other, and computer players in the places that are still empty. A player has one seat, on however many computers,
/// and nobody is told the device of another one.
/// </summary>
internal sealed class TournamentEndpoints
{
    private const int Places = 20, Good = 200, Gone = 201;

    private static readonly ServiceResponse gone = ServiceResponse.Json(new BaseResponse { code = Gone, message = "It is over" });

    private readonly GameService service;
    private readonly Func<TournamentPlan> plan;

    private TournamentEndpoints(GameService service)
    {
        this.service = service;
        plan = service.CacheUntilChanged(() => TournamentPlan.Read(service), TournamentPlan.FileName, TournamentPlan.NamesFileName);
    }

    private DocumentStore Documents => service.Documents;
    private DateTime Now => service.Now.UtcDateTime;

    public static TournamentEndpoints AddTo(GameService service)
    {
        var endpoints = new TournamentEndpoints(service);
        service.Add("POST", "/api/glyphFair/getActivityInit", endpoints.Invite);
        // Test builds have addresses of their own, and the same answers.
        foreach (var build in new[] { "", "Test" })
        {
            service.Add("POST", "/activeGetLists" + build, call => endpoints.Respond(call, uploads: false));
            service.Add("POST", "/activeUpload" + build, call => endpoints.Respond(call, uploads: true));
        }
        return endpoints;
    }

    private ServiceResponse Invite(ServiceRequest call)
    {
        var plan = this.plan();
        if (!int.TryParse(call.GetFormField("Level"), out var level) || level < plan.StartLevel) return ServiceResponse.Json(new ActivityResponse { code = Good });
        var (last, next) = (plan.GetLatest(Now), plan.GetNext(Now));
        return ServiceResponse.Json(new ActivityResponse
        {
            code = Good,
            WeekendRank = new()
            {
                IsStart = Now < last.End,
                RankId = last.Id,
                RankType = last.Type,
                EndDateTime = new DateTimeOffset(last.End).ToUnixTimeSeconds(),
                // Whoever asks again after so many seconds mustn't be too early.
                CountDown = Math.Max(0, (int)Math.Ceiling((last.End - Now).TotalSeconds)),
                NextType = next.Type,
                NextTime = (long)Math.Ceiling((next.Begin - Now).TotalSeconds),
            },
        });
    }

    private ServiceResponse Respond(ServiceRequest call, bool uploads)
    {
        var asked = ServiceRequest.ReadJson<Asked>(call.GetFormField("row"));
        var (player, device) = (service.Players.GetPlayerId(call), ServiceRequest.ValidateId(asked.DeviceId));
        var plan = this.plan();
        // Who comes back after months still finds how it ended, and their prize.
        if (plan.GetLatest(Now).Id - asked.RankId is not (>= 0 and <= Tournament.WeeksKept)) return gone;
        var tournament = plan.GetTournament(asked.RankId);
        var over = Now >= tournament.End;
        var seat = Documents.Get<Seat>(tournament.SeatKey(player)) ?? Inherit(call, tournament, player, device);
        if (uploads && !over)
        {
            var free = seat ?? FreeSeat(tournament);
            seat = Documents.RunInTransaction(documents => Take(documents, tournament, free, player, asked));
        }
        if (seat is null && over) return gone;
        return ServiceResponse.Json(new UploadRecordResponse
        {
            code = Good,
            RankId = tournament.Id,
            IsEnd = over,
            IsPaid = over && !Documents.RunInTransaction(documents =>
                new ClaimRewardResponse(RewardEndpoints.TryClaim(documents, player, service.Players.GetComputerId(call), RewardEndpoints.Tournament, $"{tournament.Id}"))).IsYours,
            RoomId = seat?.Room ?? 0,
            RoomerIndex = $"{seat?.Place}",
            RankingList = seat is null ? [] : [.. Table(tournament, seat.Room, player, device)],
        });
    }

    /// <summary>In the room that fills up. Nobody else gets it; everybody comes through this door, so nothing else happens there.</summary>
    private Seat FreeSeat(Tournament tournament)
    {
        if (Documents.Get<Seat>(tournament.LastSeatKey) is null) Documents.DeleteRange(Tournament.KeyPrefix, tournament.OldestKeptKey);
        return Documents.Change<Seat>(tournament.LastSeatKey,
            static last => last is { Place: < Places } ? new(last.Room, last.Place + 1) : new((last?.Room ?? 0) + 1, 1));
    }

    /// <summary>Seats were once those of devices. Whoever had one keeps it.</summary>
    private Seat? Inherit(ServiceRequest call, Tournament tournament, string player, string device)
    {
        if (Documents.Get<Seat>(tournament.SeatKey(device)) is null || !service.Players.TryClaimDevice(call, device)) return null;
        return Documents.RunInTransaction(documents =>
        {
            Move(documents, tournament, device, player);
            return documents.Get<Seat>(tournament.SeatKey(player));
        });
    }

    /// <summary>
    /// A player turns out to be another one, too. Nobody plays against themselves,
    /// but once a tournament is over, its prizes may have been paid.
    /// </summary>
    public void MergePlayers(DocumentStore documents, string other, string me)
    {
        if (plan().GetLatest(Now) is var tournament && Now < tournament.End) Move(documents, tournament, other, me);
    }

    /// <summary>Of two seats one is left.</summary>
    private static void Move(DocumentStore documents, Tournament tournament, string from, string to)
    {
        if (documents.Get<Seat>(tournament.SeatKey(from)) is not { } seat) return;
        var room = tournament.RoomKeyPrefix(seat.Room);
        if (documents.Get<Seat>(tournament.SeatKey(to)) is null)
        {
            documents.Set(tournament.SeatKey(to), seat);
            documents.Set(room + to, documents.Get<RoomMember>(room + from)!);
        }
        documents.Delete(tournament.SeatKey(from));
        documents.Delete(room + from);
    }

    /// <summary>Keeps the player's stars.</summary>
    /// <param name="free">For who has no place yet.</param>
    private Seat Take(DocumentStore documents, Tournament tournament, Seat free, string player, Asked asked)
    {
        if (documents.Get<Seat>(tournament.SeatKey(player)) is not { } seat) documents.Set(tournament.SeatKey(player), seat = free);
        var star = Math.Min(asked.Star, plan().MostStarsADay * (1 + (int)(Now - tournament.Begin).TotalDays));
        // Of two uploads the older one can come last.
        documents.Change<RoomMember>(tournament.RoomKeyPrefix(seat.Room) + player, known => new(
            PlayerAppearance.CleanName(asked.UserName), Math.Max(0, asked.HeadIndex), Math.Max(star, known?.Star ?? 0),
            known?.Since ?? Now, known?.Star >= star ? known.Reached : Now));
        return seat;
    }

    private IEnumerable<RankPlayer> Table(Tournament tournament, int room, string player, string device)
    {
        var people = Documents.GetByPrefix<RoomMember>(tournament.RoomKeyPrefix(room))
            .ConvertAll(one => (one.Value, Device: one.Key.EndsWith($"/{player}") ? device : "", IsComputer: false));
        var opened = people.Min(static one => one.Value.Since);
        var others = plan().CreateComputerPlayers(tournament, room, opened, Now, Places - people.Count, [.. people.Select(static one => one.Value.Name)]);
        return people.OrderBy(static one => one.Value.Reached).Concat(others.Select(static other => (Value: other, Device: "", IsComputer: true)))
            .OrderByDescending(static one => one.Value.Star)
            .Select((one, place) => new RankPlayer
            {
                UserName = one.Value.Name,
                HeadIndex = one.Value.Head,
                // A player's address would be opened by the games of all rivals.
                HeadUrl = "",
                Star = one.Value.Star,
                Rank = place + 1,
                DeviceID = one.Device,
                IsComputer = one.IsComputer,
                RewardCoin = tournament.Rewards.ElementAtOrDefault(place),
                RewardCoinV2 = tournament.Extra.ElementAtOrDefault(place),
            });
    }

    private sealed record Asked(string? DeviceId, int RankId, string? UserName, int HeadIndex, int Star);
    /// <summary>Where a player sits; also the place that was given away last.</summary>
    private sealed record Seat(int Room, int Place);
}

/// <summary>A player in a room.</summary>
/// <param name="Since">When they came.</param>
/// <param name="Reached">When they got their latest star. Of two with as many the first one leads.</param>
internal sealed record RoomMember(string Name, int Head, int Star, DateTime Since, DateTime Reached);
