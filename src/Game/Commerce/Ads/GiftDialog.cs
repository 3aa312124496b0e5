namespace Quillet.Game;

/// <summary>Shows what a video has brought: coins, which fly to the balance. They are the player's already.</summary>
public class GiftDialog : Dialog
{
    private readonly RewardGrid rewards = new();
    private CoinFlight? coins;

    protected virtual PrizeKind Kind => PrizeKind.Coins;
    protected virtual string Title => "For you!";

    protected override Node CreateView()
    {
        var collect = new Button(Theme.Green, "Collect") { Name = "Collect" };
        collect.Click = Once(() =>
        {
            PlayButton();
            collect.FadeTo(0, 0.15f);
            if (coins is null) Close();
            else coins.Fly(rewards, Close);
        });
        return new Card(Title, Theme.Gold) { Children = [rewards, collect] };
    }

    public override void RefreshData()
    {
        rewards.Show([new Prize(Kind, dialogData.coin)]);
        if (Kind == PrizeKind.Coins) coins = Node.AddComponent(new CoinFlight(dialogData.coin));
        Sound.instance?.Play(Sound.Others.missionconpleted, 1);
    }
}

/// <summary>Shows the hint that a video has brought.</summary>
public sealed class HintRewardDialog : GiftDialog
{
    protected override PrizeKind Kind => PrizeKind.NormalHints;
}

/// <summary>Shows the coins of the video after a sub-world. From there on the way leads to the map.</summary>
public sealed class WinVideoRewardDialog : GiftDialog
{
    protected override void OnClosed()
    {
        if (!StaticUI.Instance.isWinDialogShowing) return;
        AppFacade.Instance.GetDataSyncManager.OnCompleteLevel();
        Data.ProcessData.Show13UserGuid = true;
        StaticUI.Instance.isWinDialogShowing = false;
        AppFacade.Instance.GetSceneLoadManager.LoadSceneAsync(SceneNames.Map);
    }
}
