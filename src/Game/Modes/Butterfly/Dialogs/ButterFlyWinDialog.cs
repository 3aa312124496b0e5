namespace Quillet.Game;

/// <summary>Shows what a butterfly level has brought, and leads back to the map.</summary>
public sealed class ButterFlyWinDialog(ButterflyWin win) : Dialog
{
    private const float CountDelay = 0.5f, CountTime = 0.8f;

    private readonly Label points = new() { TextSize = 66, Color = Theme.Green.Dark, Size = (Card.InnerWidth, 80) };
    private readonly Petals petals = new() { Anchor = Anchor.Top };

    protected override Node CreateView()
    {
        var on = new Button(Theme.Green, "Next") { Name = "PlayOn" };
        on.Click = Once(() =>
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
                on,
            ],
        };
    }

    protected override void ReActive() => points.SetNumber(win.Points.Before, "N0");

    protected override void ShowComplete()
    {
        petals.Burst(60);
        After(CountDelay + CountTime, static () => HolidayQuestNotice.instance?.ShowTaskItem(null));
        if (win.Points.After == win.Points.Before) return;
        Sound.instance?.Play(Sound.Others.WinAddScore, 1);
        points.TweenValue(win.Points.Before, win.Points.After, CountTime, value => points.SetNumber((int)value, "N0")).Delay(CountDelay);
        points.PunchScale((0.15f, 0.15f), CountTime, 2);
    }

    protected override void OnClosed()
    {
        var data = Data;
        if (data.PropStatisticsData.IsRewardInGame()) ReportDataManager.shop_reword_all(0);
        if (data.PropStatisticsData.IsConsumeInGame()) ReportDataManager.shop_spend_all(0);
        ButterflyMode.CurrentOrDefault.ShowInterstitial();
        ButterflyMode.CurrentOrDefault.GoToMap();
    }

    /// <summary>Three of them sit on the card and beat their wings.</summary>
    private sealed class Butterflies : Node
    {
        public Butterflies() => (Size, Components) = ((Card.InnerWidth, 130), [new Sitting()]);

        private sealed class Sitting : Component
        {
            protected override void OnCreate()
            {
                for (var i = -1; i <= 1; i++)
                {
                    var place = Node.Add(new Node { Position = (i * 130, i == 0 ? 12 : -12) });
                    ButterFly.Create().SitOn(place, i == 0 ? 130 : 96);
                }
            }
        }
    }
}
