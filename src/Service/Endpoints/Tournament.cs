namespace Quillet.Service.Endpoints;

/// <summary>The tournament of one week, and the keys under which its data is stored.</summary>
/// <param name="Id">The number of the tournament's week. Week 0 began on 1 January of the year 1.</param>
/// <param name="Type">1 for a large tournament, otherwise 0.</param>
/// <param name="Rewards">How many coins each place wins, beginning with the first place.</param>
/// <param name="Extra">Additional coins for each place, beginning with the first place.</param>
internal sealed record Tournament(int Id, int Type, DateTime Begin, DateTime End, int[] Rewards, int[] Extra)
{
    public const string KeyPrefix = "tournament/";

    /// <summary>After this number of weeks, the stored data of a tournament is deleted.</summary>
    public const int WeeksKept = 52;

    private readonly string ownKeyPrefix = $"{KeyPrefix}{Id:D6}/";

    /// <summary>The start of the range of keys to keep. Data under lower keys belongs to older tournaments and can be deleted.</summary>
    public string OldestKeptKey => $"{KeyPrefix}{Id - WeeksKept:D6}/";

    /// <summary>The key that stores which seat in the tournament was assigned last.</summary>
    public string LastSeatKey => ownKeyPrefix + "door";

    public string SeatKey(string playerId) => $"{ownKeyPrefix}seat/{playerId}";
    public string RoomKeyPrefix(int room) => $"{ownKeyPrefix}room/{room}/";
}
