namespace Quillet.Game;

/// <summary>What the player's place in the tournament brings. It is due until this closes, whatever the way out, and is given once.</summary>
public sealed class WeekRankGiftDialog : Dialog
{
    private readonly Card card = new(" ", TournamentAppearance.Current.Tone) { Spacing = 28 };
    private readonly RewardGrid rewards = new();
    private readonly Button collect = new(Theme.Green, "Collect") { Name = "Collect" };
    private readonly Paragraph rewardDesText = new("");
    private int rewardCoin, rank;

    private static WeekendRankManager Tournament => AppFacade.Instance.GetWeekendRankManager;
    private static WeekendRankData Player => Data.WeekendRankData;

    protected override Node CreateView()
    {
        collect.Click = Once(ClickCollect);
        var sign = new Node("Sign")
        {
            Size = (200, 170),
            Children = [
                new Panel { Picture = "ui/rays", Color = "#ffc94d70", Size = (330, 330), Components = [new Rotate()] },
                new Panel { Picture = TournamentAppearance.Current.Icon, Size = (170, 170) },
            ],
        };
        foreach (var part in (Node[])[sign, rewardDesText, rewards, collect]) card.Add(part);
        return card;
    }

    public override void RefreshData()
    {
        (rewardCoin, rank) = (Tournament.GetRewardCoin(), Tournament.GetLocalRankIndex());
        card.Title = $"#{rank}";
        rewardDesText.Text = string.Format(LanguageManager.Get("Tournament_Obtain_Raward_Des"), rank, Tournament.GetFinalRankList()?.Count);
        rewards.Show([new Prize(PrizeKind.Coins, rewardCoin)]);
        Sound.instance?.Play(Sound.Others.missionconpleted, 1);
    }

    protected override void OnClosed()
    {
        Claim();
        // The next one may have begun already.
        Tournament.RequestConfig();
        AppFacade.Instance.PushNotificationManager.OrNull()?.TourmentClaimReward(rank - 1);
    }

    private void ClickCollect()
    {
        PlayButton();
        collect.FadeTo(0, 0.15f);
        var coins = Node.AddComponent(new CoinFlight(rewardCoin));
        Claim();
        coins.Fly(rewards, Close);
    }

    /// <summary>The coins, and the mark that they were given, are stored together.</summary>
    private void Claim()
    {
        if (Player.IsRewardClaimed.Value) return;
        Player.IsRewardClaimed.Value = true;
        Prize.Give(PropStatisticsData.RewardLocation.tournament, new Prize(PrizeKind.Coins, rewardCoin));
        Tournament.ReportWeekRankGiftClaimed();
        ReportDataManager.WeekRankRewardClaim(rank);
    }
}
