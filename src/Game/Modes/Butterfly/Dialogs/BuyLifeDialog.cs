namespace Quillet.Game;

/// <summary>No lives are left: the next one comes by itself, three can be bought, and a video helps.</summary>
public sealed class BuyLifeDialog : Dialog
{
    private readonly Label NextLifeTime = new() { TextSize = 60, Color = Theme.Ink, Size = (Card.Inside, 70) };
    private readonly Caption offer = new("", Theme.Heading, Theme.Purple);
    private readonly Button video = new(Theme.Purple, "") { Name = "Video", Width = 400 };
    /// <summary>What is asked is taken, also when another price comes meanwhile.</summary>
    private readonly int price = Lives.Price;
    private bool told;

    private static Lives Lives => Lives.Current;

    protected override Node View()
    {
        video.Add(offer);
        video.Click = ShowAd;
        return new Card("Out of lives", Theme.Coral)
        {
            Close = ClickClose,
            Children = [
                new Panel { Picture = "ui/icon-heart", Size = (130, 130) },
                new Paragraph("The next life comes in"),
                NextLifeTime,
                .. ButterflyMapUserGuide.Line(Data.GuideData.BuyLife, "Until then, new levels wait for you on the road.", ReportDataManager.UserGuide_BuyLife),
                new PriceButton(Theme.Green, "+3 lives", price) { Name = "BuyLife", Width = 400, Click = BuyLife },
                video,
            ],
        };
    }

    protected override void ReActive()
    {
        video.Active = Lives.VideoIsAvailable;
        // Also after a video it is there again.
        if (!told) Lives.ReportOffer(video.Active);
        told = true;
        offer.Text = Lives.Minutes is > 0 and var minutes && Lives.Left.TotalMinutes > minutes ? $"Video: -{minutes} min" : "Video: +1 life";
    }

    protected override void OnClosed() => told = false;

    public override void CloseButton()
    {
        Lives.ReportClose();
        base.CloseButton();
        Front.Find<ButterflyMapNewController>()?.PointHome();
    }

    protected override void OnStep()
    {
        // It came while the player was waiting.
        if (isShowing && Lives.Count > 0) Close();
        else NextLifeTime.Text = $"{new CountDownTime((int)Lives.Left.TotalSeconds)}";
    }

    private void BuyLife()
    {
        if (!isShowing) return;
        PlayButton();
        if (!Data.CurrencyData.DebitBalance(price))
        {
            StoreDialog.Open(Lives.Shop);
            return;
        }
        Lives.Count = Const.LifeMaxCount;
        ButterflyMode.Now.OnHintBought(price);
        Data.PropStatisticsData.AddConsume(PropStatisticsData.ConsumeLocation.butterfly_life, 0, 0, 0, price, 0, 0);
        ReportDataManager.shop_spend_all(0);
        BQAnalyReport.HintConsumeNew(-1, price, ButterflyMode.Now.LifeSpending, -1, 100);
        BQAnalyReport.Output(Const.LifeMaxCount, 0, 0, 0, 0, 0, Lives.Sources.Bought, "", "", "", 0);
        Close();
    }

    /// <summary>Stays below: a video may be closed before its end, or only shorten the wait.</summary>
    private void ShowAd()
    {
        if (!isShowing || HouseAds.IsShowing) return;
        PlayButton();
        Lives.ShowVideo();
    }
}
