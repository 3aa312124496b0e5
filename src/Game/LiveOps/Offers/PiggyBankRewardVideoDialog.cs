namespace Quillet.Game;

/// <summary>Offers a video that makes a full jar free at once.</summary>
public sealed class PiggyBankRewardVideoDialog : Dialog
{
    /// <summary>Among the dialog's values: how long the player would have to wait.</summary>
    public const string SecondsKey = "seconds";

    private int reduceSeconds;

    protected override Node CreateView() => new Card("Open it now?", Theme.Purple)
    {
        Close = ClickClose,
        Children = [
            new Panel { Picture = "ui/icon-jar-full", Size = (170, 170) },
            new Paragraph("Watch a video, and the jar is free right away."),
            new Button(Theme.Green, "Watch") { Name = "Watch", Click = Once(PlayAdClick) },
        ],
    };

    public override void RefreshData()
    {
        reduceSeconds = dialogParams?.getExtraInt(SecondsKey, 0) ?? 0;
        ReportDataManager.PiggyBankVideoAdClick();
    }

    private void PlayAdClick()
    {
        var seconds = reduceSeconds;
        AppFacade.Instance.GetAdManager.ShowPiggyBankVideo(_ => Shorten(seconds));
        Close();
    }

    private static void Shorten(int seconds)
    {
        Data.PiggyBankData.ClaimTime = XUtils.GetTimeAgo(XUtils.GetTimeSince(Data.PiggyBankData.ClaimTime) + TimeSpan.FromSeconds(seconds));
        KeelLog.Log.Info("奖励减少cd时间" + seconds);
        EventDispatcher.TriggerEvent(GlobalEvents.PiggyBankClaimTimeChanged);
    }
}
