namespace Quillet.Game;

/// <summary>
/// Remembers when the player was here, and tells the studio's statistics once they are back: of a game that is being left, nothing
/// can be sent any more.
/// </summary>
public sealed class OnlineTimes : Component
{
    private const int Most = 10, AtOnce = 3;
    /// <summary>Whoever is back so soon was hardly away.</summary>
    private static readonly TimeSpan glance = TimeSpan.FromSeconds(30);

    /// <summary>When each stay began, by its end, in seconds since 1970.</summary>
    private readonly ObjectPrefData<SortedDictionary<long, long>> outTimeSave = new(PrefKeys.OnlineTimes, []);
    /// <summary>None while the player is away.</summary>
    private DateTimeOffset? loginTime;
    private DateTimeOffset loginOutTime;
    private int reportOutTimes;

    protected override void OnStart() => Come();
    protected override void OnQuit() => Leave();

    protected override void OnPause(bool paused)
    {
        if (paused) Leave();
        else Come();
    }

    private void Come()
    {
        var now = Stage.Clock.UtcNow;
        loginTime = now;
        if (now - loginOutTime > glance) TarnAnalyticsN.Getonlinetime("in", now.ToUnixTimeSeconds(), 0);
        if (outTimeSave.Value.Count > 0) PortOutUser(outTimeSave.Value);
    }

    private void Leave()
    {
        if (loginTime is not { } begin) return;
        (loginTime, loginOutTime) = (null, Stage.Clock.UtcNow);
        if (outTimeSave.Value.Count < Most && outTimeSave.Value.TryAdd(loginOutTime.ToUnixTimeSeconds(), begin.ToUnixTimeSeconds())) outTimeSave.Save();
    }

    /// <summary>A few in each run, and then one with each return.</summary>
    private void PortOutUser(SortedDictionary<long, long> stays)
    {
        do
        {
            var (end, begin) = stays.First();
            stays.Remove(end);
            TarnAnalyticsN.Getonlinetime("out", begin, end);
        }
        while (++reportOutTimes < AtOnce && stays.Count > 0);
        outTimeSave.Save();
    }
}
