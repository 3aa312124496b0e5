/*
 * Draws the state held in PiggyBankData and passes the player's clicks on to it. RefreshData
 * freezes the offers, draws the jar through ShowJar and counts the view, while a coroutine started
 * in OnShown refreshes the free row once a second. A click on an offer goes through BuyJar to the
 * shop's purchase code, and a click on the free row goes to Claim, which pays out or opens the
 * video dialog. That dialog moves ClaimTime back and triggers PiggyBankClaimTimeChanged, which
 * runs ShowJar again.
 */
namespace Quillet.Game;

/// <summary>The dialog of the coin jar. It shows the coins in the jar, what they cost, and when the player can get them for free.</summary>
public sealed class PiggyBankDialog : ShopBaseDialog
{
    /// <summary>The key of the dialog's parameter that says whether the dialog opens after a win.</summary>
    public const string AfterWinKey = "piggybank";

    /// <summary>How often to check whether a video is available, in seconds.</summary>
    private const int VideoCheckInterval = 3;

    private readonly CoinJar jarPicture = new();
    private readonly JarMeter meter = new();
    private readonly Panel fullTag = new("Full")
    {
        Picture = Theme.Coral.Small, Size = (176, 74), Anchor = Anchor.Top, Y = -6,
        Children = [new Caption("Full!", 38, Theme.Coral) { Y = 3 }],
    };
    private readonly Paragraph description = new("") { Width = TallCard.InnerWidth };
    private readonly Column offerRows = new() { FitWidth = true, FitHeight = true, Spacing = 14 };
    private ShopPiggyBankClaimItem freeClaimRow = null!;
    private Coroutine? refreshCoroutine;

    private static PiggyBankData Jar => Data.PiggyBankData;

    private bool IsAfterWin => dialogParams?.getExtraBool(AfterWinKey, false) == true;

    protected override Node CreateView()
    {
        // Must be created before the card below, which takes the row as a child.
        freeClaimRow = new(Claim);
        jarPicture.Add(fullTag);
        return new Card("Coin jar", Theme.Gold)
        {
            Close = ClickClose, Picture = "ui/card-plain", Width = TallCard.InnerWidth + 88, Spacing = 22,
            Children = [
                jarPicture,
                meter,
                description,
                new Column { FitWidth = true, FitHeight = true, Spacing = 14, Children = [offerRows, freeClaimRow] },
            ],
        };
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        EventDispatcher.AddEventListener(GlobalEvents.PiggyBankClaimTimeChanged, ShowJar);
    }

    protected override void OnShown()
    {
        // Without this, showing the dialog again would leave two loops refreshing the same row.
        refreshCoroutine?.Stop();
        refreshCoroutine = StartCoroutine(RefreshEverySecond());
    }

    public override void RefreshData()
    {
        // Comes before ShowJar, so that the rows show the products that stay fixed until the jar
        // is bought.
        Jar.FreezeOffers();
        ShowJar();
        // Views of a jar that can't be bought yet aren't counted here. For a full jar, the count
        // also selects how many levels ShouldSettle waits.
        if (Jar.CurrentState >= PiggyBankData.State.AboveLimit) Jar.CountPopup();
        if (Jar.MainOffer is not null) ReportDataManager.PiggybankPopup(Jar.IsFull);
    }

    protected override DialogType GetSuccessDialog(IapItem item) =>
        IsAfterWin ? DialogType.ShopAccountSuccessDialog : base.GetSuccessDialog(item);

    protected override void OnPurchaseSucceed(IapItem item)
    {
        ShowCoins();
        base.OnPurchaseSucceed(item);
    }

    /// <summary>Updates the picture of the coin jar, its text, and the rows below it.</summary>
    private void ShowJar()
    {
        ShowCoins();
        // ShowJar runs repeatedly while the dialog exists, so the old rows must go or the offers
        // would appear twice.
        offerRows.DestroyChildrenNow();
        offerRows.Active = Jar.CurrencyBalance > 0;
        foreach (var item in Jar.Offers) offerRows.Add(new ShopPiggyBankItem(item, row => BuyJar(item, row)));
        freeClaimRow.Refresh(checksVideo: true);
    }

    private void ShowCoins()
    {
        meter.Show(Jar.CurrencyBalance);
        // Reads the value that the meter has just set, so the meter must be updated first.
        jarPicture.FillLevel = meter.Value;
        fullTag.Active = Jar.IsFull;
        description.Text = Jar.CurrentState switch
        {
            PiggyBankData.State.Empty => "Every new level puts coins into your jar.",
            PiggyBankData.State.Little => $"It fills with every win. Once it holds {Jar.MinCoinsToBuy:N0} coins, it's a bargain.",
            PiggyBankData.State.AboveLimit => "Well filled! Open it now, or let it grow.",
            _ => "Your jar is full! Open it to fill it again.",
        };
    }

    private void BuyJar(IapItem item, Node row)
    {
        // The rows are visible as soon as the jar holds one coin, so a click below the minimum has
        // to do nothing.
        if (Jar.CanBeBought) Buy(item, IsAfterWin ? PayType.piggybankAccount : PayType.piggybank, row);
    }

    /// <summary>Gives the player the coins of a full jar for free. If the player still has to wait, offers a video instead.</summary>
    private void Claim()
    {
        if (!isShowing || IsBusy) return;
        // TimeUntilFreeClaim doesn't check whether the jar is full. A jar that isn't full counts
        // as zero here, so no video is offered, and Claim then returns 0.
        var timeLeft = Jar.IsFull ? Jar.TimeUntilFreeClaim : TimeSpan.Zero;
        if (timeLeft > TimeSpan.Zero)
        {
            OfferVideo(timeLeft);
            return;
        }
        var coins = Jar.Claim();
        if (coins == 0) return;
        // Claim has already raised FreeClaimTimes, so the first free jar is reported as 1.
        ReportDataManager.PiggyBankClaimOnClick(Data.BusinessData.PlayerTag, Jar.FreeClaimTimes);
        ShowJar();
        Node.AddComponent(new CoinFlight(coins)).Fly(jarPicture);
    }

    private static void OfferVideo(TimeSpan timeLeft)
    {
        // Rounded up, because the video shortens the wait by exactly this number. With 90.4
        // seconds left, 91 ends the wait, but 90 would leave 0.4 seconds.
        var secondsLeft = (int)Math.Ceiling(timeLeft.TotalSeconds);
        var secondsParameter = new DialogParams().putExtraInt(PiggyBankRewardVideoDialog.SecondsKey, secondsLeft);
        DialogController.Instance?.ShowDialog(DialogType.PiggyBankRewardVideoDialog, secondsParameter);
    }

    private IEnumerator<Wait> RefreshEverySecond()
    {
        for (var second = 0; ; second++)
        {
            // The video check runs at seconds 0, 3, 6 and so on, and the passes between them
            // refresh the row without it.
            freeClaimRow.Refresh(checksVideo: second % VideoCheckInterval == 0);
            yield return Wait.Seconds(1);
        }
    }
}
