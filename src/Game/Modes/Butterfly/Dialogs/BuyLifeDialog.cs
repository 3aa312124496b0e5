namespace Quillet.Game;

/// <summary>Opens when the player has no lives left. They can wait for the next one, buy three, or watch a video.</summary>
public sealed class BuyLifeDialog : Dialog
{
    private readonly Label timeLabel = new() { TextSize = 60, Color = Theme.Ink, Size = (Card.InnerWidth, 70) };
    private readonly Caption videoText = new("", Theme.Heading, Theme.Purple);
    private readonly Button videoButton = new(Theme.Purple, "") { Name = "Video", Width = 400 };

    /// <summary>The price is read only once. So the player pays what the button shows, even if the configuration changes.</summary>
    private readonly int price = Lives.Price;

    private bool isOfferReported;

    private static Lives Lives => Lives.Current;

    public override void CloseButton()
    {
        Lives.ReportOfferClosed();
        base.CloseButton();
        SceneComponents.Find<ButterflyMapNewController>()?.HighlightBackButton();
    }

    protected override Node CreateView()
    {
        videoButton.Add(videoText);
        videoButton.Click = ShowAd;
        return new Card("Out of lives", Theme.Coral)
        {
            Close = ClickClose,
            Children = [
                new Panel { Picture = "ui/icon-heart", Size = (130, 130) },
                new Paragraph("The next life comes in"),
                timeLabel,
                .. ButterflyMapUserGuide.CreateTextOnce(
                    Data.GuideData.BuyLife, "Until then, new levels wait for you on the road.", ReportDataManager.UserGuide_BuyLife),
                new PriceButton(Theme.Green, "+3 lives", price) { Name = "BuyLife", Width = 400, Click = BuyLife },
                videoButton,
            ],
        };
    }

    protected override void OnShown()
    {
        videoButton.Active = Lives.IsVideoAvailable;
        // After a video, the same dialog is shown again. This doesn't count as a new offer.
        if (!isOfferReported) Lives.ReportOffer(videoButton.Active);
        isOfferReported = true;
        var savedMinutes = Lives.MinutesSavedByVideo;
        var onlyShortensWait = savedMinutes > 0 && Lives.TimeToNextLife.TotalMinutes > savedMinutes;
        videoText.Text = onlyShortensWait ? $"Video: -{savedMinutes} min" : "Video: +1 life";
    }

    protected override void OnClosed() => isOfferReported = false;

    protected override void OnUpdate()
    {
        var hasNewLife = Lives.Count > 0;
        if (isShowing && hasNewLife) Close();
        else timeLabel.Text = $"{new CountDownTime((int)Lives.TimeToNextLife.TotalSeconds)}";
    }

    private void BuyLife()
    {
        if (!isShowing) return;
        PlayButton();
        var isPaid = Data.CurrencyData.DebitBalance(price);
        if (!isPaid)
        {
            StoreDialog.Open(Lives.ShopSource);
            return;
        }
        Lives.Count = Const.LifeMaxCount;
        ButterflyMode.CurrentOrDefault.OnCoinsSpent(price);
        ReportPurchase();
        Close();
    }

    private void ReportPurchase()
    {
        ButterflyReports.ReportSpending(PropStatisticsData.ConsumeLocation.butterfly_life, price);
        BQAnalyReport.HintConsumeNew(
            percentSolved: -1, price: price, hintType: Lives.SpendingReportName, butterflyProgress: -1, percentOfPrice: 100);
        ButterflyReports.ReportReceived(Lives.ReportSources.Bought, lives: Const.LifeMaxCount);
    }

    /// <summary>Shows a video. The dialog stays open, because the player may close the video early and get no life.</summary>
    private void ShowAd()
    {
        if (!isShowing || TestAdLibrary.IsShowing) return;
        PlayButton();
        Lives.ShowVideo();
    }
}
