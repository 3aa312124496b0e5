namespace Quillet.Game;

/// <summary>The lives of a mode: how many there are, since when the next one is on its way, and what helps who has none.</summary>
public abstract class Lives
{
    public static readonly TimeSpan RecoveryDuration = TimeSpan.FromMinutes(30);

    /// <summary>Those of the mode that is played; the gardens' where none is.</summary>
    public static Lives Current => ButterflyMode.CurrentOrDefault.Lives;

    public abstract int Count { get; set; }
    /// <summary>Only ever moves on.</summary>
    public abstract DateTime RecoveryStartTime { get; set; }
    /// <summary>Brings the next one that much nearer.</summary>
    public abstract void ReduceRecoveryTime(int minutes);

    /// <summary>What three of them cost.</summary>
    public abstract int Price { get; }
    /// <summary>Tells the shop why it opens when the player can't pay.</summary>
    public abstract StoreDialog.OpenSource ShopSource { get; }
    public abstract DialogType BuyDialog { get; }

    public abstract bool IsVideoAvailable { get; }
    public abstract void ShowVideo();
    public abstract int WatchedVideoCount { get; set; }
    protected abstract int GetVideoMinutes(int index);

    /// <summary>What reports call lives by their source: waited for, bought, and from a video.</summary>
    public abstract (string Natural, string Bought, string Video) ReportSources { get; }

    /// <summary>Tells that more of them are offered, with a video or without one, and that this was closed.</summary>
    public virtual void ReportOffer(bool withVideo) { }
    public abstract void ReportClose();

    public virtual bool IsInfinite => false;
    /// <summary>While they are without end, it is that which ends.</summary>
    protected virtual DateTime CountdownStart => RecoveryStartTime;

    public TimeSpan TimeToNextLife => RecoveryDuration - XUtils.GetTimeSince(CountdownStart) is var left && left > TimeSpan.Zero ? left : TimeSpan.Zero;

    /// <summary>How much sooner the next life comes after a video; 0 for the first video, which gives a life at once.</summary>
    public int MinutesSavedByVideo => WatchedVideoCount > 0 ? GetVideoMinutes(WatchedVideoCount - 1) : 0;

    /// <summary>A level takes one, which comes back with a win; the first one missing starts the clock for the next.</summary>
    public void UseLife()
    {
        if (Count == Const.LifeMaxCount) RecoveryStartTime = Stage.Clock.Now;
        Count--;
    }

    /// <summary>Whole half hours that have passed each brought a life; the rest counts towards the next.</summary>
    public virtual void Recover()
    {
        var elapsed = XUtils.GetTimeSince(RecoveryStartTime);
        // The clock was set back: the wait begins anew.
        if (elapsed < TimeSpan.Zero) ReduceRecoveryTime((int)Math.Ceiling(-elapsed.TotalMinutes));
        var periods = (int)Math.Max(elapsed / RecoveryDuration, 0);
        if (periods == 0) return;
        var before = Count;
        // First, since those who hear of new lives look at it.
        RecoveryStartTime = XUtils.GetTimeAgo(elapsed - periods * RecoveryDuration);
        Count = before + Math.Min(periods, Const.LifeMaxCount);
        if (before < Const.LifeMaxCount) BQAnalyReport.Output(periods, 0, 0, 0, 0, 0, ReportSources.Natural, "", "", "", 0);
    }
}

/// <summary>Those of the gardens. They can be without end for a while.</summary>
public sealed class GardenLives : Lives
{
    private static PlayerData Player => Data.PlayerData;
    private static AdManager Ads => AppFacade.Instance.GetAdManager;

    public override int Count { get => Player.LifeCount; set => Player.LifeCount = value; }
    public override DateTime RecoveryStartTime { get => Player.RecoveryLifeStartTime; set => Player.RecoveryLifeStartTime = value; }
    public override void ReduceRecoveryTime(int minutes) => Player.ReduceRecoveryLifeTime(minutes);

    public override int Price => Data.ButterflyData.LifeCoin;
    public override StoreDialog.OpenSource ShopSource => StoreDialog.OpenSource.BuyLife;
    public override DialogType BuyDialog => DialogType.BuyLifeDialog;

    public override bool IsVideoAvailable => Ads.ButterFlyVideoIsAvailable();
    public override void ShowVideo() => Ads.ShowButterFlyRewardVideo();
    public override int WatchedVideoCount { get => Player.ButterflyVideoShowTimes; set => Player.ButterflyVideoShowTimes = value; }
    protected override int GetVideoMinutes(int index) => AdManager.GetButterFlyRewardTime(index);

    public override (string Natural, string Bought, string Video) ReportSources => ("natureRecovery", "coinRecovery", "butterfly_buylife_ad");

    public override void ReportClose() => ReportDataManager.ButterflyLifeClose();

    public override bool IsInfinite => Count == Const.LifeCountInfinity;
    protected override DateTime CountdownStart => IsInfinite ? Player.InfinityLifeStartTime : RecoveryStartTime;

    public override void Recover()
    {
        if (!IsInfinite) base.Recover();
        else if (XUtils.GetTimeSince(Player.InfinityLifeStartTime) > RecoveryDuration) Count = Const.LifeMaxCount;
    }
}
