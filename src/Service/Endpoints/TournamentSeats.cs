namespace Quillet.Service.Endpoints;

/// <summary>A player's place in a tournament. Stored as JSON, so the keys in the JSON can't change.</summary>
internal sealed record Seat(int Room, int Place);

/// <summary>Assigns players to the rooms of a tournament. Players in the same room compete with each other.</summary>
internal static class TournamentSeats
{
    public const int PlacesPerRoom = 20;

    public static Seat? Find(DocumentStore documents, Tournament tournament, string playerId) => documents.Get<Seat>(tournament.SeatKey(playerId));

    /// <summary>
    /// Returns the next free place in the tournament. For the first player, the data of old tournaments is deleted. Don't call this within a longer
    /// transaction: all new players change the same document, so they would have to wait for each other.
    /// </summary>
    public static Seat AssignNext(DocumentStore documents, Tournament tournament)
    {
        var isFirstPlayer = documents.Get<Seat>(tournament.LastSeatKey) is null;
        if (isFirstPlayer) documents.DeleteRange(Tournament.KeyPrefix, tournament.OldestKeptKey);
        return documents.Update<Seat>(tournament.LastSeatKey,
            static last => last is { Place: < PlacesPerRoom } ? new(last.Room, last.Place + 1) : new((last?.Room ?? 0) + 1, 1));
    }

    /// <summary>
    /// Moves a player's seat in the tournament to another player. If the other player already has a seat, they keep it, and the first player's seat
    /// is only deleted.
    /// </summary>
    public static void Move(DocumentStore documents, Tournament tournament, string fromId, string toId)
    {
        if (Find(documents, tournament, fromId) is not { } seat) return;
        var roomPrefix = tournament.RoomKeyPrefix(seat.Room);
        if (Find(documents, tournament, toId) is null)
        {
            documents.Set(tournament.SeatKey(toId), seat);
            documents.Set(roomPrefix + toId, documents.Get<RoomMember>(roomPrefix + fromId)!);
        }
        documents.Delete(tournament.SeatKey(fromId));
        documents.Delete(roomPrefix + fromId);
    }
}
