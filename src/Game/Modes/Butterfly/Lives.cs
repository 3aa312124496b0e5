namespace Quillet.Game;

/// <summary>
/// The player's lives in a mode with butterflies. A level costs a life, which the player gets back by winning. Lost lives recover with time, or
/// can be bought or earned with a video. Recovered lives are only added when <see cref="Recover"/> is called. <see cref="LifeComponent"/> does this
/// while it is shown.
/// </summary>
public abstract class Lives
{
    public static readonly TimeSpan RecoveryDuration = TimeSpan.FromMinutes(30);

    /// <summary>The lives for the current mode. If it has no lives, for example on the main map, these are the lives for the gardens.</summary>
    public static Lives Current => ButterflyMode.CurrentOrDefault.Lives;

    public abstract int Count { get; set; }
    public virtual bool IsInfinite => false;

    /// <summary>Takes a life when a level starts. If the player had all lives, the next one begins to recover now.</summary>
    public void UseLife()
    {
        if (Count == Const.LifeMaxCount) PostponeRecovery(Stage.Clock.Now);
        Count--;
    }

    // ---- lives that recover with time ----

    /// <summary>When the next life began to recover. Has no meaning while the player has all lives.</summary>
    protected abstract DateTime RecoveryStartTime { get; }

    /// <summary>Sets <see cref="RecoveryStartTime"/> to a later time. Earlier times are ignored; use <see cref="ShortenWait"/> for them.</summary>
    protected abstract void PostponeRecovery(DateTime startTime);

    /// <summary>Lets the next life recover this many minutes sooner.</summary>
    public abstract void ShortenWait(int minutes);

    /// <summary>When the countdown of <see cref="TimeToNextLife"/> began. If the player has infinite lives, this is when the infinite lives began.</summary>
    protected virtual DateTime CountdownStart => RecoveryStartTime;

    /// <summary>The time until the next life has recovered. 0 if a life has recovered, but <see cref="Recover"/> hasn't added it yet.</summary>
    public TimeSpan TimeToNextLife
    {
        get
        {
            var timeLeft = RecoveryDuration - XUtils.GetTimeSince(CountdownStart);
            return timeLeft > TimeSpan.Zero ? timeLeft : TimeSpan.Zero;
        }
    }

    /// <summary>Adds the lives that have recovered since <see cref="RecoveryStartTime"/>. The time that is left over counts towards the next life.</summary>
    public virtual void Recover()
    {
        var elapsed = XUtils.GetTimeSince(RecoveryStartTime);
        // If the clock was set back, the recovery begins again now. Otherwise the player would have to wait longer than usual.
        if (elapsed < TimeSpan.Zero) ShortenWait((int)Math.Ceiling(-elapsed.TotalMinutes));
        var recoveredLives = (int)Math.Max(elapsed / RecoveryDuration, 0);
        if (recoveredLives == 0) return;
        var previousCount = Count;
        PostponeRecovery(XUtils.GetTimeAgo(elapsed - recoveredLives * RecoveryDuration));
        Count = previousCount + Math.Min(recoveredLives, Const.LifeMaxCount);
        if (previousCount < Const.LifeMaxCount) ButterflyReports.ReportReceived(ReportSources.Natural, recoveredLives);
    }

    // ---- lives for coins ----

    /// <summary>The price of as many lives as a player can have (<see cref="Const.LifeMaxCount"/>), in coins.</summary>
    public abstract int Price { get; }

    /// <summary>The dialog in which the player can buy lives.</summary>
    public abstract DialogType BuyDialog { get; }

    /// <summary>The source that is reported when the shop opens because the player has too few coins for lives.</summary>
    public abstract StoreDialog.OpenSource ShopSource { get; }

    // ---- lives for a video ----

    public abstract bool IsVideoAvailable { get; }
    public abstract void ShowVideo();

    /// <summary>How many videos the player has watched to get lives of this kind.</summary>
    public abstract int WatchedVideoCount { get; set; }

    /// <summary>By how many minutes a video shortens the wait for the next life. 0 for the first video, which gives a whole life.</summary>
    public int MinutesSavedByVideo => WatchedVideoCount > 0 ? GetVideoMinutes(WatchedVideoCount - 1) : 0;

    /// <summary>Returns by how many minutes a video shortens the wait for the next life.</summary>
    /// <param name="index">0 for the second video. The first video gives a whole life instead.</param>
    protected abstract int GetVideoMinutes(int index);

    // ---- reports ----

    /// <summary>The names that reports use for lives that have recovered, that were bought, and that were earned with a video.</summary>
    public abstract (string Natural, string Bought, string Video) ReportSources { get; }

    /// <summary>The name that reports use when the player spends coins on lives.</summary>
    public abstract string SpendingReportName { get; }

    /// <summary>Reports that the player was offered more lives.</summary>
    public virtual void ReportOffer(bool isVideoOffered) { }

    /// <summary>Reports that the player has closed the dialog that sells lives.</summary>
    public abstract void ReportOfferClosed();
}
