namespace Quillet.Game;

/// <summary>Offers a video after which a full coin jar is free at once.</summary>
public sealed class PiggyBankRewardVideoDialog : Dialog
{
    /// <summary>The key of the dialog's parameter with the seconds until the jar is free without a video.</summary>
    public const string SecondsKey = "seconds";

    private int secondsLeft;

    protected override Node CreateView() => new Card("Open it now?", Theme.Purple)
    {
        Close = ClickClose,
        Children = [
            new Panel { Picture = "ui/icon-jar-full", Size = (170, 170) },
            new Paragraph("Watch a video, and the jar is free right away."),
            new Button(Theme.Green, "Watch") { Name = "Watch", Click = Once(WatchVideo) },
        ],
    };

    public override void RefreshData()
    {
        secondsLeft = dialogParams?.getExtraInt(SecondsKey, 0) ?? 0;
        ReportDataManager.PiggyBankVideoAdClick();
    }

    private void WatchVideo()
    {
        var seconds = secondsLeft;
        AppFacade.Instance.GetAdManager.ShowPiggyBankVideo(_ => ShortenWait(seconds));
        Close();
    }

    /// <summary>Shortens the wait for the next free jar. To do so, moves the time of the last free jar back.</summary>
    private static void ShortenWait(int seconds)
    {
        var timeSinceClaim = XUtils.GetTimeSince(Data.PiggyBankData.ClaimTime);
        Data.PiggyBankData.ClaimTime = XUtils.GetTimeAgo(timeSinceClaim + TimeSpan.FromSeconds(seconds));
        // "The reward has shortened the wait by "
        KeelLog.Log.Info("奖励减少cd时间" + seconds);
        EventDispatcher.TriggerEvent(GlobalEvents.PiggyBankClaimTimeChanged);
    }
}
