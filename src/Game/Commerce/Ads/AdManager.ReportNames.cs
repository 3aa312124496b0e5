/*
 * Builds report names from the ad's place, the active scene and, for the shop, what opened it.
 * Both entry points first turn the scene into a play mode name, which is null outside known level
 * scenes. Nothing is stored, so a name reflects the scene and shop source at the moment of the
 * call, not when the ad started.
 */
using OpenSource = Quillet.Game.StoreDialog.OpenSource;

namespace Quillet.Game;

// The names that reports use for the places where videos and interstitials are shown.
public sealed partial class AdManager
{
    public static string GetVideoEnterPathName(string location)
    {
        var scene = Stage.Scenes.Active;
        var mode = GetModeName(scene);
        var name = location switch
        {
            REWARD_SHOP => GetShopReportName(scene, mode),
            REWARD_GAME => mode is "main" or "daily" or "VeriDoveri" ? $"{mode}_game_video" : null,
            REWARD_Bee => "bee_video",
            REWARD_LACKCOIN => "main_lackcoin_video",
            REWARD_SUBWORLD => "main_subworld_video",
            REWARD_BUTTERFLY => "butterfly_life_video",
            REWARD_BUTTERFLY_GAME => "butterfly_game_video",
            REWARD_HalloweenLife => "halloween_life_video",
            REWARD_HalloweenGame => "halloween_game_video",
            REWARD_PiggyBank => "main_piggybank_video",
            REWARD_BONUSWORD => mode is not (null or "VeriDoveri") ? $"{mode}_bonus_video" : null,
            REWARD_WrongWord => mode is not null ? $"{mode}_wrong_video" : null,
            _ => null,
        };
        // Catches unlisted places, such as those of the tile games, and listed ones whose mode has
        // no name: REWARD_GAME in butterfly mode gives "game_rewarded_video_" plus the scene.
        return name ?? $"{location}_{scene}";
    }

    /// <summary>
    /// Null makes the caller use its fallback name. Hint names are numbered by distance from
    /// NormalHint in the enum, so NormalHint in mode "main" gives "main_hint1_video"; reordering
    /// OpenSource would change reported names.
    /// </summary>
    private static string? GetShopReportName(string scene, string? mode) => StoreDialog.Source switch
    {
        OpenSource.Map => mode switch
        {
            null => PlayMode.FindByScene(scene)?.MapVideoReportName ?? "main_map_video",
            "VeriDoveri" => "VeriDoveri_game_video",
            _ => $"{mode}_coin_video",
        },
        OpenSource.Setting => "main_setting_video",
        OpenSource.ButtterflyFail => "butterfly_move_shop_video",
        OpenSource.BuyLife => "butterfly_life_shop_video",
        OpenSource.HalloweenFail => "halloween_move_shop_video",
        OpenSource.HalloweenBuyLife => "halloween_life_shop_video",
        OpenSource.NormalHint or OpenSource.SpecificHint or OpenSource.MultiHint when mode is not null =>
            $"{mode}_hint{StoreDialog.Source - OpenSource.NormalHint + 1}_video",
        _ => null,
    };

    /// <summary>
    /// Daily levels share "Unknown" with scenes that have no mode name.
    /// </summary>
    private static string GetInterstitialReportName() => GetModeName(Stage.Scenes.Active) switch
    {
        null or "daily" => "Unknown",
        // The space at the end is part of the name in reports.
        "butterfly" => "butterfly_level_inter ",
        var mode => $"{mode}_level_inter",
    };

    private static string? GetModeName(string scene) => PlayMode.FindByLevelScene(scene)?.VideoReportName;
}
