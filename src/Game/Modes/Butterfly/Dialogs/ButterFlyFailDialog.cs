namespace Quillet.Game;

/// <summary>No moves are left. The player buys more, looks at the board first, or gives up.</summary>
public sealed class ButterFlyFailDialog(ButterFlyGame game) : Dialog
{
    /// <summary>What is asked is taken, also when another price comes meanwhile.</summary>
    private readonly int price = Mode.MovePrice;
    private bool looks;

    private static ButterflyMode Mode => ButterflyMode.CurrentOrDefault;

    protected override Node CreateView()
    {
        var more = new PriceButton(Theme.Green, "+3 moves", price) { Name = "GoOn", Width = 400 };
        more.Click = GoOnButtonClick;
        return new Card("No moves left", Theme.Coral)
        {
            Close = ClickClose,
            Children = [
                new CaughtCount(game.catchedCount, game.target),
                new Paragraph("Continue with three more moves?"),
                more,
                new Button(Theme.Blue, "Look at the board") { Name = "Minimum", Width = 400, Click = MinButtonClick },
            ],
        };
    }

    /// <summary>Who has too few coins is led to the shop, and finds the question again.</summary>
    public void GoOnButtonClick()
    {
        if (!isShowing) return;
        PlayButton();
        if (!Data.CurrencyData.DebitBalance(price))
        {
            StoreDialog.Open(Mode.MovesShopSource);
            return;
        }
        game.GameRebirth();
        Mode.OnCoinsSpent(price);
        Data.PropStatisticsData.AddConsume(PropStatisticsData.ConsumeLocation.butterfly_move, 0, 0, 0, price, 0, 0);
        ReportDataManager.shop_spend_all(0);
        BQAnalyReport.Output(0, 1, 0, 0, 0, 0, Mode.MovesReportSource, "", "", "", 0);
        BQAnalyReport.HintConsumeNew(game.GetCheckoutSchedule(), price, Mode.BuyMovesReportName, game.GetButterflySchedule(), 100);
        Close();
    }

    /// <summary>A tap on the board brings the question back.</summary>
    public void MinButtonClick()
    {
        looks = true;
        PlayButton();
        Close();
    }

    protected override void OnClosed()
    {
        if (!looks && game.Exists() && game.IsGameFinish()) DialogController.instance?.Open(new ButterflyGiveUpDialog(game));
    }

    /// <summary>How many were caught, beside one that wasn't.</summary>
    internal sealed class CaughtCount : Row
    {
        public CaughtCount(int caught, int target) => (FitWidth, FitHeight, Spacing, Children) = (true, true, 16,
        [
            new Panel { Picture = "ui/icon-butterfly", Size = (96, 96) },
            new Label { Text = $"{caught}/{target}", TextSize = 60, Color = Theme.Ink },
        ]);
    }
}
