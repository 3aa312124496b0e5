namespace Quillet.Game;

/// <summary>Shows the coins that the player has earned with a video, and animates them to the balance. They are already credited.</summary>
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
        rewards.Show([new Prize(Kind, dialogData.Coins)]);
        if (Kind == PrizeKind.Coins) coins = Node.AddComponent(new CoinFlight(dialogData.Coins));
        Sound.Instance?.Play(Sound.Others.missionconpleted, 1);
    }
}

/// <summary>Shows the hint that the player has earned with a video.</summary>
public sealed class HintRewardDialog : GiftDialog
{
    protected override PrizeKind Kind => PrizeKind.NormalHints;
}

/// <summary>Shows the coins for the video that is offered after the last level of a sub-world. Then opens the map.</summary>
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
