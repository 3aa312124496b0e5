/*
 * Displays a win whose rewards the player already owns, so nothing here changes points or coins.
 * The label first gets the old total, then counts up to the new one once the card has appeared.
 * Closing the card sends outstanding reports and leads back to the map, so every way out of the
 * level's win passes through OnClosed.
 */
namespace Quillet.Game;

/// <summary>The win card of the gardens and the Halloween event. Shows the points and coins that the player has won, and then returns to the map.</summary>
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
        var card = new Card(win.IsNew ? "All caught!" : "Caught again!", Theme.Green)
        {
            Children = [
                petals,
                new Node("Butterflies") { Size = (Card.InnerWidth, 130), Components = [new Butterflies()] },
                new Paragraph($"{win.Title} complete.\nYour points:"),
                points,
            ],
        };
        // A repeated older level earns no coins, and its card has no reward grid.
        if (win.Coins > 0) card.Add(new RewardGrid(new Prize(PrizeKind.Coins, win.Coins)));
        card.Add(nextButton);
        return card;
    }

    /// <summary>
    /// The old total has to be in the label early, because the count only starts after a delay and
    /// the label would have no number until then.
    /// </summary>
    protected override void OnShown() => points.SetNumber(win.Points.Before, "N0");

    protected override void OnAppeared()
    {
        petals.Burst(60);
        // The quest notice waits 0.5 + 0.8 = 1.3 seconds, until the points have finished counting.
        // It is scheduled before the check below, so it also comes when no points were won.
        After(CountDelay + CountDuration, static () => HolidayQuestNotice.Instance?.ShowTaskItem());
        if (win.Points.After == win.Points.Before) return;
        Sound.Instance?.Play(Sound.Others.WinAddScore, 1);
        // The tween yields fractions, and the cast cuts them off so that the label shows whole
        // points.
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

    /// <summary>Adds three animated butterflies to its node.</summary>
    private sealed class Butterflies : Component
    {
        protected override void OnCreate()
        {
            AddButterfly((-130, -12), size: 96);
            AddButterfly((0, 12), size: 130);
            AddButterfly((130, -12), size: 96);
        }

        private void AddButterfly(Vec2 position, float size)
        {
            var perch = Node.Add(new Node { Position = position });
            ButterFly.Create().SitOn(perch, size);
        }
    }
}
