namespace Quillet.Game;

/// <summary>Opens when the player has no moves left. The player can buy more moves, look at the board again, or give up.</summary>
public sealed class ButterFlyFailDialog(ButterFlyGame game) : Dialog
{
    /// <summary>The price is read only once. So the player pays what the button shows, even if the configuration changes.</summary>
    private readonly int price = Mode.ExtraMovesPrice;

    private bool isBoardRequested;

    private static ButterflyMode Mode => ButterflyMode.CurrentOrDefault;

    protected override Node CreateView()
    {
        var buyButton = new PriceButton(Theme.Green, "+3 moves", price) { Name = "GoOn", Width = 400 };
        buyButton.Click = BuyMoves;
        return new Card("No moves left", Theme.Coral)
        {
            Close = ClickClose,
            Children = [
                new CaughtCount(game.catchedCount, game.Target),
                new Paragraph("Continue with three more moves?"),
                buyButton,
                new Button(Theme.Blue, "Look at the board") { Name = "Minimum", Width = 400, Click = ShowBoard },
            ],
        };
    }

    /// <summary>Buys more moves. If the player has too few coins, the shop opens, and then this dialog is shown again.</summary>
    public void BuyMoves()
    {
        if (!isShowing) return;
        PlayButton();
        var isPaid = Data.CurrencyData.DebitBalance(price);
        if (!isPaid)
        {
            StoreDialog.Open(Mode.MovesReportNames.Shop);
            return;
        }
        game.GameRebirth();
        Mode.OnCoinsSpent(price);
        ReportPurchase();
        Close();
    }

    /// <summary>Closes the dialog so that the player can look at the board. A click on the board opens the dialog again.</summary>
    public void ShowBoard()
    {
        isBoardRequested = true;
        PlayButton();
        Close();
    }

    /// <summary>Asks whether to give up the level, unless the player has bought moves or wants to look at the board.</summary>
    protected override void OnClosed()
    {
        if (isBoardRequested || !game.Exists() || !game.IsGameFinish()) return;
        DialogController.Instance?.Open(new ButterflyGiveUpDialog(game));
    }

    private void ReportPurchase()
    {
        ButterflyReports.ReportSpending(PropStatisticsData.ConsumeLocation.butterfly_move, price);
        ButterflyReports.ReportReceived(Mode.MovesReportNames.Received, continuedLevels: 1);
        BQAnalyReport.HintConsumeNew(
            percentSolved: game.GetCheckoutSchedule(), price: price, hintType: Mode.MovesReportNames.Spending,
            butterflyProgress: game.GetButterflySchedule(), percentOfPrice: 100);
    }
}
