namespace Quillet.Game;

/// <summary>Offers the player help after several wrong words in a row: a video for a hint or coins, and sometimes a sale.</summary>
public sealed class MistakeHelp
{
    /// <summary>The number of wrong words after which a tip explains the reward for watching a video.</summary>
    private const int WrongWordsBeforeVideoTip = 3;

    /// <summary>The shop's configuration at the start of the level. If there was none, the one of an earlier level is kept.</summary>
    private IapStore? shopConfig;

    private static AdManager? Ads => AppFacade.Instance.GetAdManager.OrNull();

    public void OnLevelStart()
    {
        shopConfig = Data.BusinessData.ConfigData.IapStore ?? shopConfig;
        Data.PlayerData.WordWrongTimes = 0;
        Data.PlayerData.WrongWordVideoShowTimesOneLevel = 0;
    }

    /// <summary>Called after each wrong word.</summary>
    /// <param name="canShowVideoTip">Whether a tip may explain the button for videos.</param>
    public void Offer(bool canShowVideoTip)
    {
        var player = Data.PlayerData;
        var wrongWords = player.WordWrongTimes;
        var videoConfig = Data.BusinessData.ConfigData.ADsConfig?.GamePlayRewardVideoConfig;
        if (wrongWords >= videoConfig?.WrongTimes) LevelMaster.Instance.CheckTVButton_IgnoreCD();
        if (Ads?.WrongWordVideoIsAvailable() == true)
        {
            DialogController.Instance?.ShowDialog(DialogType.WrongWordRewardVideoDialog);
            player.WrongWordVideoShowTimesOneLevel++;
        }
        if (IsSaleDue(wrongWords)) CommandBinder.DispatchBinding(GameEvent.SalePopup);
        if (IsVideoTipDue(player) && canShowVideoTip)
        {
            player.WrongWordVideoTVTipShow = true;
            LevelMaster.Instance.gameTV?.VideoGuidShow();
        }
    }

    private bool IsSaleDue(int wrongWords) =>
        int.TryParse(shopConfig?.SpecialOfferPopupWrongTime, out var saleWrongWords) && wrongWords == saleWrongWords;

    private static bool IsVideoTipDue(PlayerData player) => player.WordWrongTimes >= WrongWordsBeforeVideoTip
        && !player.WrongWordVideoTVTipShow && Ads?.GameVideoIsAvailable() == true;
}
