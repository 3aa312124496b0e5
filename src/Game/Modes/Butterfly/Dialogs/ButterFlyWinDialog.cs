namespace Quillet.Game;

/// <summary>Shows the points and coins that the player has won in a level with butterflies. Then returns to the map.</summary>
public sealed class ButterFlyWinDialog(ButterflyWin win) : Dialog
{
    private const float CountDelay = 0.5f, CountDuration = 0.8f;

    private readonly Label points = new() { TextSize = 66, Color = Theme.Green.Dark, Size = (Card.InnerWidth, 80) };
    private readonly Petals petals = new() { Anchor = Anchor.Top };

    protected override Node CreateView()
    {
        var nextButton = new Button(Theme.Green, "Next") { Name = "PlayOn" };
        nextButton.Click = Once(() =>
        {
            PlayButton();
            Close();
        });
        canClose = true;
        return new Card(win.IsNew ? "All caught!" : "Caught again!", Theme.Green)
        {
            Children = [
                petals,
                new Butterflies(),
                new Paragraph($"{win.Title} complete.\nYour points:"),
                points,
                .. win.Coins > 0 ? [new RewardGrid(new Prize(PrizeKind.Coins, win.Coins))] : Array.Empty<Node>(),
                nextButton,
            ],
        };
    }

    protected override void OnShown() => points.SetNumber(win.Points.Before, "N0");

    protected override void OnAppeared()
    {
        petals.Burst(60);
        After(CountDelay + CountDuration, static () => HolidayQuestNotice.Instance?.ShowTaskItem(null));
        if (win.Points.After == win.Points.Before) return;
        Sound.Instance?.Play(Sound.Others.WinAddScore, 1);
        points.TweenValue(win.Points.Before, win.Points.After, CountDuration, value => points.SetNumber((int)value, "N0")).Delay(CountDelay);
        points.PunchScale((0.15f, 0.15f), CountDuration, 2);
    }

    protected override void OnClosed()
    {
        if (Data.PropStatisticsData.IsRewardInGame()) ReportDataManager.ShopRewards(level: 0);
        if (Data.PropStatisticsData.IsConsumeInGame()) ReportDataManager.ShopSpending(level: 0);
        ButterflyMode.CurrentOrDefault.ShowInterstitial();
        ButterflyMode.CurrentOrDefault.GoToMap();
    }

    /// <summary>Three animated butterflies, a larger one in the middle.</summary>
    private sealed class Butterflies : Node
    {
        public Butterflies()
        {
            Size = (Card.InnerWidth, 130);
            Components = [new ButterflyCreator()];
        }

        private sealed class ButterflyCreator : Component
        {
            protected override void OnCreate()
            {
                for (var i = -1; i <= 1; i++)
                {
                    var isMiddle = i == 0;
                    var perch = Node.Add(new Node { Position = (i * 130, isMiddle ? 12 : -12) });
                    ButterFly.Create().SitOn(perch, isMiddle ? 130 : 96);
                }
            }
        }
    }
}
