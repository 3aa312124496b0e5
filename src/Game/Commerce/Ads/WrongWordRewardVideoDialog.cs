namespace Quillet.Game;

/// <summary>Offers a video to a player who has entered many wrong words. The reward is a letter of the puzzle, or coins.</summary>
public sealed class WrongWordRewardVideoDialog : Dialog
{
    private static BaseRewardVideoConfig? Config => VideoPlace.Find(AdManager.REWARD_WrongWord)!.Config;

    protected override Node CreateView() => new Card("Stuck?", Theme.Purple)
    {
        Close = ClickClose,
        Children = [
            new Panel { Picture = "ui/icon-clapper", Size = (170, 170) },
            new Paragraph(Config is { RewardHint: true }
                ? "Watch a video to see a letter of your puzzle!"
                : $"Watch a video for {AdManager.RewardCoins(Config?.RewardCoin ?? 0)} coins!"),
            new Button(Theme.Green, "Watch") { Name = "Watch", Click = Once(Watch) },
        ],
    };

    protected override void OnShown() => ReportDataManager.WrongWordRewardVideoDlgPopup();

    /// <summary>Closes the dialog and counts the refusal. After a few refusals, the video isn't offered again for some hours.</summary>
    public override void CloseButton()
    {
        if (isShowing)
        {
            Data.PlayerData.WrongWordVideoCloseTimesOneDay++;
            ReportDataManager.WrongWordRewardVideoDlgClose();
        }
        base.CloseButton();
    }

    private void Watch()
    {
        AppFacade.Instance.GetAdManager.ShowWrongWordRewardVideo(callback: null);
        Close();
    }
}
