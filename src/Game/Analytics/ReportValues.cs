using System.Collections.Frozen;
using System.Globalization;

namespace Quillet.Game;

/// <summary>
/// The values about the game and the player that reports can contain. <see cref="ReportDefinitions"/> refers to them by their names. They are read
/// when a report is created.
/// </summary>
internal static class ReportValues
{
    /// <summary>The names of the puzzle games in reports. The index is the game's <see cref="AdditionalGameManager.PlayMode"/>.</summary>
    private static readonly string[] TileGames = ["Tile", "Tile_memory", "Tile_mahjong", "Tile_3d", "Block", "Jam3d"];

    private static readonly FrozenDictionary<string, Func<object?>> Readers = new Dictionary<string, Func<object?>>
    {
        // The word game. Levels are counted from 1. "openWordLevel" is -1 if no such level is open. "openLevel" is the current level of whichever game is open,
        // also on that game's map.
        ["newestLevel"] = static () => Level.CurrentAbsUnlockLevel,
        ["currentLevel"] = static () => Level.CurrentAbsLevel,
        ["openWordLevel"] = static () => CUtils.GetCurAbsClassicLevel(),
        ["openLevel"] = static () => Level.GetCurrentLevelNum(),
        ["subWorldIndex"] = static () => Level.TotalSubWordIndex - 1,
        ["difficulty"] = static () => Level.IsDynamicLevel ? "hard" : "normal",
        ["levelKind"] = static () => LevelKind,
        ["wrongWords"] = static () => Data.PlayerData.WordWrongTimes,

        // The gardens. "gardenLevelIndex" is counted from 0.
        ["unlockedGardenLevel"] = static () => Level.ButterFlyUnLockedLevel,
        ["openGardenLevel"] = static () => CUtils.GetCurAbsButterflyLevel(),
        ["newestGardenLevel"] = static () => CUtils.GetLastAbsButterflyLevel(),
        ["gardenLevelIndex"] = static () => Level.ButterFlyLevelIndex,
        ["gardenLevelsWon"] = static () => Level.ButterFlyTotalUnLockedLevel,

        // The Halloween event and the postcard event
        ["nightLevelsWon"] = static () => Halloween.playedLevel,
        ["nightTurnsWon"] = static () => Halloween.Round,
        ["nightLevel"] = static () => Halloween.playedLevel + 1,
        ["nightTurn"] = static () => Halloween.Round + 1,
        ["pigsAhead"] = static () => IsInPostcardLevel ? Data.GoldpigData.LevelRemainExt : -1,
        ["pigsInBar"] = static () => IsInPostcardLevel ? Data.GoldpigData.CurCount : -1,

        // What the player owns
        ["coins"] = static () => Data.CurrencyData.CurrentBalance,
        ["hints"] = static () => CUtils.GetRemainAllHint(),
        ["normalHints"] = static () => Data.SkillData.NormalHintRemainCount,
        ["specificHints"] = static () => Data.SkillData.SpecificHintRemainCount,
        ["multiHints"] = static () => Data.SkillData.MultiHintRemainCount,
        ["hintPrices"] = static () => Business.HintRatio,

        // The player
        ["none"] = static () => null,
        ["signedIn"] = static () => AppFacade.Instance.GetFaceBookManager.OrNull()?.IsFacebookLoggedIn() == true ? 1 : 0,
        ["segment"] = static () => Business.PlayerTag,
        ["shopGroup"] = static () => Data.ShopData.GroupId,
        ["shopSource"] = static () => StoreDialog.Source,
        ["shopReason"] = static () => CUtils.GetShopType(),
        ["videos"] = static () => Data.PlayerData.VideoShowTimes,
        ["priceGroup"] = static () => GetPriceGroup(),
        ["boughtNoAds"] = static () => $"{Data.PlayerData.IsRemoveAd}",
        ["gardenGroup"] = static () => Data.ButterflyData.GroupAB,
        ["pushGroup"] = static () => Data.PushAppData.PushAB,
        ["transferCode"] = static () => Transfer.ExchangeCode,
        ["transferStep"] = static () => Transfer.Section,
        ["transferState"] = static () => Transfer.UpdateState,
        ["transferPlace"] = static () => CUtils.LastPosition,
        ["hasPaid"] = static () => CUtils.GetUserType(),
        ["paid"] = static () => Business.PlayerCostMoney,
        ["daysBetweenPayments"] = static () => Business.PlayerDistanceInTwoPay,
        ["playDay"] = static () => CUtils.GetDays(),
        ["daysSinceInstall"] = static () => (Stage.Clock.Now - Data.PlayerData.InstallAppTime).Days,
        ["loginDays"] = static () => Data.PlayerData.LoginDays,
        ["loginDaysInRow"] = static () => PlayerInfoUtils.GetLoginContinueDay(),
        ["daysBetweenLogins"] = static () => PlayerInfoUtils.GetLoginDistanceTime(),
        ["levelsLastDay"] = static () => PlayerInfoUtils.GetNearLoginUnlockLevels(),
        ["coinToss"] = static () => Stage.Random.Between(0, 2) == 0 ? "A" : "B",

        // The puzzle games
        ["idGroup"] = static () => $"{PlatformUtil.GetUserIDGroup}",
        ["tileWeek"] = static () => PuzzleGames.EventId,
        ["tileGame"] = static () => TileGames.ElementAtOrDefault(PuzzleGames.PlayMode),
        ["tileLevel"] = static () => PuzzleGames.PlayingLevel,
        ["tileCheckpoint"] = static () => PuzzleGames.CurCheckLevel,
        ["tileNewest"] = static () => PuzzleGames.MaxReachLevel,
        ["heartsBefore"] = static () => HeartManager.Instance.Count + 1,

        // The device, the game's version and the time
        ["device"] = static () => PlatformUtil.GetIDFA(),
        ["version"] = static () => PlatformUtil.GetVersionName(),
        ["system"] = static () => Environment.OSVersion.VersionString,
        ["scene"] = static () => Stage.Scenes.Active,
        ["place"] = static () => AppFacade.Instance.GetSceneLoadManager.GetActiveSceneName(),
        ["serverTime"] = static () => Stage.Clock.ServerNow.UtcDateTime.ToString("G", Stage.PlayerCulture),
        ["timeUtc"] = static () => Stage.Clock.UtcNow.ToString("yyyy-MM-dd HH:mm:ss", CultureInfo.InvariantCulture),
        ["minuteUtc"] = static () => Stage.Clock.UtcNow.ToString("MM-dd HH:mm", CultureInfo.InvariantCulture),
        ["hourUtc"] = static () => Stage.Clock.UtcNow.Hour,
    }.ToFrozenDictionary();

    private static AdditionalGameManager PuzzleGames => AppFacade.Instance.AdditionalGameManager;
    private static TransferManager Transfer => AppFacade.Instance.GetTransferManager;
    private static LocalHalloweenData Halloween => Data.BigActivitysdata.localHalloweenData;
    private static bool IsInPostcardLevel => LevelMaster.Instance?.gamePtr is GoldPigGame;
    private static LevelData Level => Data.LevelData;
    private static BusinessData Business => Data.BusinessData;

    /// <summary>The kind of the current level. Some reports have a special definition for certain kinds of levels.</summary>
    public static string LevelKind => (PlayMode.FindByLevelScene(Stage.Scenes.Active) ?? PlayMode.Classic).LevelKind;

    /// <summary>Returns a function that reads the value with this name. "prop3" is how many tools with the id 3 the player has in the puzzle games.</summary>
    /// <exception cref="FormatException">There is no value with this name.</exception>
    public static Func<object?> GetValueReader(string name)
    {
        if (Readers.TryGetValue(name, out var read)) return read;
        if (name.StartsWith("prop") && int.TryParse(name.AsSpan(4), CultureInfo.InvariantCulture, out var prop))
            return () => TilePropManager.Instance.GetPropCount(prop);
        throw new FormatException($"There is no value \"{name}\" for reports");
    }

    private static string GetPriceGroup()
    {
        if (Business.EconomicGroupAB is "" or "-1") return "none";
        return DataHepler.IsOldHintPlayer() ? "fixed" + Business.EconomicGroupAB : Business.EconomicGroupAB;
    }

    /// <summary>Converts a value to text. Decimal numbers are rounded, and formatted for the player's country.</summary>
    public static string Format(object? value) => value switch
    {
        float number => number.ToString("G7", Stage.PlayerCulture),
        double number => number.ToString("G15", Stage.PlayerCulture),
        IFormattable number => number.ToString(null, CultureInfo.InvariantCulture),
        _ => $"{value}",
    };
}
