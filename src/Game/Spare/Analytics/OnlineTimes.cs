namespace Quillet.Game;

/// <summary>
/// Reports to the studio's statistics when the player was in the game. As nothing can be sent while the game is closing, each session is stored and
/// reported when the player comes back.
/// </summary>
public sealed class OnlineTimes : Component
{
    private const int MaxStoredSessions = 10, MaxInitialReports = 3;

    /// <summary>After a shorter absence, the player's return isn't reported.</summary>
    private static readonly TimeSpan MinAbsence = TimeSpan.FromSeconds(30);

    /// <summary>The sessions that weren't reported yet. The key is the end, the value the start, both as Unix time in seconds.</summary>
    private readonly ObjectPrefData<SortedDictionary<long, long>> unreportedSessions = new(PrefKeys.OnlineTimes, []);

    /// <summary>The start of the current session. Null while the player is away.</summary>
    private DateTimeOffset? sessionStart;

    private DateTimeOffset lastSessionEnd;
    private int reportCount;

    protected override void OnStart() => StartSession();
    protected override void OnQuit() => EndSession();

    protected override void OnPause(bool paused)
    {
        if (paused) EndSession();
        else StartSession();
    }

    private void StartSession()
    {
        var now = Stage.Clock.UtcNow;
        sessionStart = now;
        if (now - lastSessionEnd > MinAbsence) TarnAnalyticsN.Getonlinetime("in", now.ToUnixTimeSeconds(), 0);
        if (unreportedSessions.Value.Count > 0) ReportStoredSessions(unreportedSessions.Value);
    }

    private void EndSession()
    {
        if (sessionStart is not { } start) return;
        sessionStart = null;
        lastSessionEnd = Stage.Clock.UtcNow;
        if (unreportedSessions.Value.Count >= MaxStoredSessions) return;
        if (unreportedSessions.Value.TryAdd(lastSessionEnd.ToUnixTimeSeconds(), start.ToUnixTimeSeconds())) unreportedSessions.Save();
    }

    /// <summary>Reports stored sessions: up to <see cref="MaxInitialReports"/> at first, and one at each later return.</summary>
    private void ReportStoredSessions(SortedDictionary<long, long> sessions)
    {
        do
        {
            var (end, start) = sessions.First();
            sessions.Remove(end);
            TarnAnalyticsN.Getonlinetime("out", start, end);
            reportCount++;
        }
        while (reportCount < MaxInitialReports && sessions.Count > 0);
        unreportedSessions.Save();
    }
}
