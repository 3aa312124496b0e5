namespace Quillet.Game;

/// <summary>The lives of a mode: how many there are, since when the next one is on its way, and what helps who has none.</summary>
public abstract class Lives
{
    public static readonly TimeSpan Wait = TimeSpan.FromMinutes(30);

    /// <summary>Those of the mode that is played; the gardens' where none is.</summary>
    public static Lives Current => ButterflyMode.Now.Lives;

    public abstract int Count { get; set; }
    /// <summary>Only ever moves on.</summary>
    public abstract DateTime Since { get; set; }
    /// <summary>Brings the next one that much nearer.</summary>
    public abstract void Reduce(int minutes);

    /// <summary>What three of them cost.</summary>
    public abstract int Price { get; }
    /// <summary>Tells the shop why it opens when the player can't pay.</summary>
    public abstract StoreDialog.OpenSource ShopSource { get; }
    public abstract DialogType BuyDialog { get; }

    public abstract bool VideoIsAvailable { get; }
    public abstract void ShowVideo();
    public abstract int VideoTimes { get; set; }
    protected abstract int VideoMinutes(int index);

    /// <summary>What reports call lives by their source: waited for, bought, and from a video.</summary>
    public abstract (string Natural, string Bought, string Video) Sources { get; }

    /// <summary>Tells that more of them are offered, with a video or without one, and that this was closed.</summary>
    public virtual void ReportOffer(bool withVideo) { }
    public abstract void ReportClose();

    public virtual bool IsInfinite => false;
    /// <summary>While they are without end, it is that which ends.</summary>
    protected virtual DateTime WaitedFrom => Since;

    public TimeSpan TimeToNextLife => Wait - XUtils.Since(WaitedFrom) is var left && left > TimeSpan.Zero ? left : TimeSpan.Zero;

    /// <summary>How much sooner the next life comes after a video; 0 for the first video, which gives a life at once.</summary>
    public int MinutesSavedByVideo => VideoTimes > 0 ? VideoMinutes(VideoTimes - 1) : 0;

    /// <summary>A level takes one, which comes back with a win; the first one missing starts the clock for the next.</summary>
    public void Take()
    {
        if (Count == Const.LifeMaxCount) Since = Stage.Clock.Now;
        Count--;
    }

    /// <summary>Whole half hours that have passed each brought a life; the rest counts towards the next.</summary>
    public virtual void Recover()
    {
        var elapsed = XUtils.Since(Since);
        // The clock was set back: the wait begins anew.
        if (elapsed < TimeSpan.Zero) Reduce((int)Math.Ceiling(-elapsed.TotalMinutes));
        var periods = (int)Math.Max(elapsed / Wait, 0);
        if (periods == 0) return;
        var before = Count;
        // First, since those who hear of new lives look at it.
        Since = XUtils.Ago(elapsed - periods * Wait);
        Count = before + Math.Min(periods, Const.LifeMaxCount);
        if (before < Const.LifeMaxCount) BQAnalyReport.Output(periods, 0, 0, 0, 0, 0, Sources.Natural, "", "", "", 0);
    }
}

/// <summary>Those of the gardens. They can be without end for a while.</summary>
public sealed class GardenLives : Lives
{
    private static PlayerData Player => Data.PlayerData;
    private static AdManager Ads => AppFacade.Instance.GetAdManager;

    public override int Count { get => Player.LifeCount; set => Player.LifeCount = value; }
    public override DateTime Since { get => Player.RecoveryLifeStartTime; set => Player.RecoveryLifeStartTime = value; }
    public override void Reduce(int minutes) => Player.ReduceRecoveryLifeTime(minutes);

    public override int Price => Data.ButterflyData.LifeCoin;
    public override StoreDialog.OpenSource ShopSource => StoreDialog.OpenSource.BuyLife;
    public override DialogType BuyDialog => DialogType.BuyLifeDialog;

    public override bool VideoIsAvailable => Ads.ButterFlyVideoIsAvailable();
    public override void ShowVideo() => Ads.ShowButterFlyRewardVideo();
    public override int VideoTimes { get => Player.ButterflyVideoShowTimes; set => Player.ButterflyVideoShowTimes = value; }
    protected override int VideoMinutes(int index) => AdManager.GetButterFlyRewardTime(index);

    public override (string Natural, string Bought, string Video) Sources => ("natureRecovery", "coinRecovery", "butterfly_buylife_ad");

    public override void ReportClose() => ReportDataManager.ButterflyLifeClose();

    public override bool IsInfinite => Count == Const.LifeCountInfinity;
    protected override DateTime WaitedFrom => IsInfinite ? Player.InfinityLifeStartTime : Since;

    public override void Recover()
    {
        if (!IsInfinite) base.Recover();
        else if (XUtils.Since(Player.InfinityLifeStartTime) > Wait) Count = Const.LifeMaxCount;
    }
}
