namespace Quillet.Game;

/// <summary>Stores when the player's next life began to recover. If nothing is stored, the recovery begins when the time is first read.</summary>
/// <param name="key">The key under which the time is stored.</param>
public sealed class LifeRecovery(string key)
{
    private DateTime? start;

    public DateTime Start => start ??= UPlayerPrefs.GetDate(key, Stage.Clock.Now);

    /// <summary>Sets a later start. Earlier times are ignored.</summary>
    public void Postpone(DateTime newStart)
    {
        var isLater = start is null || XUtils.GetTimeSince(newStart) < XUtils.GetTimeSince(start.Value);
        if (isLater) SetStart(newStart);
    }

    /// <summary>Shortens the time until the life has recovered, by moving the start back.</summary>
    public void Shorten(int minutes) => SetStart(XUtils.GetTimeAgo(XUtils.GetTimeSince(Start) + TimeSpan.FromMinutes(minutes)));

    private void SetStart(DateTime newStart)
    {
        start = newStart;
        UPlayerPrefs.SetDate(key, newStart);
    }
}
