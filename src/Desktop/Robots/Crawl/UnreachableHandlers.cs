using Quillet.Game.Blocks;
using Quillet.Game.Tiles;

namespace Quillet.Desktop.Robots;

/// <summary>Lists click handlers that <see cref="CrawlRobot"/> can't reach, with the reasons.</summary>
internal static class UnreachableHandlers
{
    /// <summary>
    /// Why the robot can't reach some click handlers. Each reason is followed by the beginnings of the handlers' names, such as "StoreDialog" for
    /// "StoreDialog.Buy".
    /// </summary>
    private static readonly Dictionary<string, string[]> NamesByReason = new()
    {
        ["for testers: see the robot \"tools\""] =
            [nameof(ADUtil), nameof(ConsoleDialog), nameof(DebugButton), nameof(OptionLine), nameof(TestMain), nameof(TestScript)],
        ["with two computers: see the robot \"cloud\""] =
            [nameof(ChooseSyncDataDialog), nameof(ChooseSyncDataTipDialog), nameof(PassphraseDialog), nameof(FriendCodes)],
        ["while an offer runs: see the robot \"offers\""] = [nameof(ShopSubscriptionActivityItem), "SubscriptionDialog.RefreshData"],
        ["only in --show"] = [nameof(LevelOnSaleDialog), nameof(WinDialog), nameof(BeeGuideDialog), nameof(SettingDialog), nameof(EmailDialog)],
        ["only in test builds"] = [$"{nameof(TileGameFlipRule)}.{nameof(TileGameFlipRule.ToggleFaceVisibility)}", $"{nameof(UITopRoot)}.AddTestButtons"],
        ["only where the settings name a page for it"] =
        [
            nameof(UploadDataDialog), nameof(PushAdButton), nameof(VideoDialog), nameof(SharedPictureDialog),
            $"{nameof(WebDialog)}.{nameof(WebDialog.ContactUs)}",
        ],
        ["while a hint is new"] = [$"{nameof(DailySignItem)}.ShowUnlock"],
        ["until it is bought"] = [nameof(NoAdsOnSaleDialog)],
        ["it ends the game"] = [$"{nameof(Stage)}.{nameof(Stage.Quit)}"],
        ["it stands in place of a game that can't start"] = [nameof(StartNotice)],
    };

    /// <summary>Returns the reason why the robot can't reach a click handler. Null if no reason is known.</summary>
    public static string? FindReason(string handler) => NamesByReason.FirstOrDefault(entry => entry.Value.Any(handler.StartsWith)).Key;
}
