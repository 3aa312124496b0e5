using Newtonsoft.Json.Linq;

namespace Quillet.Service;

/// <summary>
/// Creates the tables of the weekly ranking from the best real players and computer players. The tables are cached. Only the row of the player who
/// requests a table is always current.
/// </summary>
internal sealed class RankingTables(GameService service, Func<RankingPlan> getPlan)
{
    private static readonly TimeSpan CacheDuration = TimeSpan.FromSeconds(1);

    /// <summary>The tables of this week and last week. Weeks with an even number use index 0, the others index 1.</summary>
    private readonly CachedTable?[] cachedTables = new CachedTable?[2];

    private DateTime Now => service.Now.UtcDateTime;

    /// <summary>Returns the rows of a week's table, and the place of the player who requests it.</summary>
    /// <param name="ownRow">The current row of that player.</param>
    public (List<JRaw> Rows, int Place) Get(RankingWeek week, RankingRow ownRow)
    {
        var table = GetCached(week);
        var rows = table.BestRows.ConvertAll(row => row.PlayerId == ownRow.PlayerId ? ownRow : row);
        if (ownRow.Points > 0 && !rows.Exists(row => row.PlayerId == ownRow.PlayerId)) rows.Add(ownRow);
        var best = rows.OrderByDescending(static row => row.Points).Take(getPlan().TableLength);
        return ([.. best.Select(static row => row.Json)], CountPlayersAbove(ownRow, week, table) + 1);
    }

    private int CountPlayersAbove(RankingRow ownRow, RankingWeek week, CachedTable table)
    {
        if (ownRow.Points == 0) return table.PlayerCount + table.ComputerPlayers.Count;
        var realPlayersAbove = new Standings(service.Documents, week).CountAbove(ownRow.PlayerId, ownRow.Points);
        return realPlayersAbove + table.ComputerPlayers.Count(player => player.Points > ownRow.Points);
    }

    private CachedTable GetCached(RankingWeek week)
    {
        var index = week.Number & 1;
        var cached = cachedTables[index];
        var isCurrent = cached is not null && cached.Week == week && (Now - cached.Time).Duration() < CacheDuration;
        if (!isCurrent) cachedTables[index] = cached = Create(week);
        return cached!;
    }

    private CachedTable Create(RankingWeek week)
    {
        var plan = getPlan();
        var standings = new Standings(service.Documents, week);
        var playerCount = standings.Count();
        var computerPlayers = plan.CreateComputerPlayers(week, Now, playerCount).ToList();
        var bestRows = standings.GetTop(plan.TableLength)
            .Concat(computerPlayers.Select(static player => (Id: "", Player: player)))
            .OrderByDescending(static entry => entry.Player.Points)
            .Take(plan.TableLength)
            .Select(static entry => RankingRow.Create(entry.Id, entry.Player.Points, entry.Player.CreateRow()));
        return new(week, Now, playerCount, computerPlayers, [.. bestRows]);
    }

    /// <param name="PlayerCount">The number of real players who have points.</param>
    /// <param name="BestRows">The rows of the best players, both real ones and computer players.</param>
    private sealed record CachedTable(RankingWeek Week, DateTime Time, int PlayerCount, List<RankedPlayer> ComputerPlayers, List<RankingRow> BestRows);
}
