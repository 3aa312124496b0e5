namespace Quillet.Game;

/// <summary>
/// Shows the coins that the player gets for their rank in the tournament. The player gets them once, however the dialog is closed.
/// </summary>
public sealed class WeekRankGiftDialog : Dialog
{
    private readonly Card card = new(" ", TournamentAppearance.Current.Tone) { Spacing = 28 };
    private readonly RewardGrid rewards = new();
    private readonly Button collectButton = new(Theme.Green, "Collect") { Name = "Collect" };
    private readonly Paragraph explanation = new("");
    private int rewardCoins, rank;

    private static WeekendRankManager Tournament => AppFacade.Instance.GetWeekendRankManager;
    private static WeekendRankData TournamentState => Data.WeekendRankData;

    protected override Node CreateView()
    {
        collectButton.Click = Once(ClickCollect);
        var sign = new Node("Sign")
        {
            Size = (200, 170),
            Children = [
                new Panel { Picture = "ui/rays", Color = "#ffc94d70", Size = (330, 330), Components = [new Rotate()] },
                new Panel { Picture = TournamentAppearance.Current.Icon, Size = (170, 170) },
            ],
        };
        card.Add(sign);
        card.Add(explanation);
        card.Add(rewards);
        card.Add(collectButton);
        return card;
    }

    public override void RefreshData()
    {
        rewardCoins = Tournament.GetRewardCoin();
        rank = Tournament.GetLocalRankIndex();
        card.Title = $"#{rank}";
        explanation.Text = string.Format(LanguageManager.Get("Tournament_Obtain_Raward_Des"), rank, Tournament.GetFinalRankList()?.Count);
        rewards.Show([new Prize(PrizeKind.Coins, rewardCoins)]);
        Sound.Instance?.Play(Sound.Others.missionconpleted, 1);
    }

    protected override void OnClosed()
    {
        Claim();
        // Asks the service for the next tournament, which may have begun before the player claimed this reward.
        Tournament.RequestConfig();
        AppFacade.Instance.PushNotificationManager.OrNull()?.TourmentClaimReward(rank - 1);
    }

    private void ClickCollect()
    {
        PlayButton();
        collectButton.FadeTo(0, 0.15f);
        var coinFlight = Node.AddComponent(new CoinFlight(rewardCoins));
        Claim();
        coinFlight.Fly(rewards, Close);
    }

    /// <summary>
    /// Gives the player the coins and records this. Both are stored in the same frame, so the coins are neither lost nor given twice.
    /// </summary>
    private void Claim()
    {
        if (TournamentState.IsRewardClaimed.Value) return;
        TournamentState.IsRewardClaimed.Value = true;
        Prize.Give(PropStatisticsData.RewardLocation.tournament, new Prize(PrizeKind.Coins, rewardCoins));
        Tournament.ReportWeekRankGiftClaimed();
        ReportDataManager.WeekRankRewardClaim(rank);
    }
}
