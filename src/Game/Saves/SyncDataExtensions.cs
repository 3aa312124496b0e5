using System.Globalization;
using Quillet.Service;

namespace Quillet.Game;

/// <summary>Copies the game's current data to a save, and back.</summary>
public static class SyncDataExtensions
{
    private const string DateFormat = "MM/dd/yyyy HH:mm:ss";

    private static readonly DateTime Never = new(1970, 1, 1);

    /// <summary>Copies the game's current data to the save. Another thread can then serialise the save while the game continues.</summary>
    public static void FillFromGame(this SyncData save)
    {
        var game = Data;
        var level = game.LevelData;
        var player = game.PlayerData;
        var skills = game.SkillData;
        var shop = game.ShopData;

        save.FbUserId = DataSyncManager.FBUserID;
        save.DeviceId = DataSyncManager.IsDeviceIdInvalid() ? DataSyncManager.FBUserID : DataSyncManager.DeviceId;
        save.SyncDateTime = (long)Math.Round((Stage.Clock.UtcNow - DateTimeOffset.UnixEpoch).TotalSeconds);
        save.LastGiftTime = DataSyncManager.LastGiftTime;
        save.LastSeenProgress = $"{DataSyncManager.LastSeenProgress}";

        // The player's progress
        (save.UnLockedWorld, save.UnlockedSubWorld, save.UnlockedLevel) = (level.UnlockedWorld, level.UnlockedSubWorld, level.UnlockedLevel);
        save.UnlockedMapLevel = level.UnlockedMapLevel;
        save.UserScore = game.ScoreData.All_PlayerScore;
        save.ButterflySubworldUnlockLevel = new(level.ButterflyUnlockLevelDic);
        save.ButterflyClaimedBox = new(level.ButterflyClaimBoxDic);
        save.PigLevel = game.GoldpigData.UnlockedLevel;
        save.PigMapLevel = game.GoldpigData.MapUnlockedLevel;
        save.DailyChallengeStars = CUtils.DailyChallengeStarts;
        save.DailySignClaimCount = player.DailySignClaimCount;
        save.LastDailySignClaimDate = player.LastDailySignClaimDate.ToString(DateFormat, CultureInfo.InvariantCulture);
        KeelLog.Log.Info("Set CultureInfo.InvariantCulture 3 InitByLocal = " + save.LastDailySignClaimDate);

        // The player's segment, and what the shop offers them
        save.PlayerTag = game.BusinessData.PlayerTag;
        save.EconomicConfigData = player.EconomicConfigData;
        save.ShopRandId = shop.RandId;

        // What the player owns. Include coins that are still being animated, because they already belong to the player.
        save.Coin = game.CurrencyData.CurrentBalance + game.CurrencyData.PendingBalance;
        save.Hint1 = skills.NormalHintRemainCount;
        save.Hint2 = skills.SpecificHintRemainCount;
        save.Hint3 = skills.MultiHintRemainCount;
        save.MultiHintUnlock = skills.MultiHintUnlock;
        save.PurchaseRecord = new(shop.PurchasedItems);
        save.Purchases = shop.UpdateUnspent(save.Coin, save.Hint1, save.Hint2, save.Hint3);
    }

    /// <summary>
    /// Replaces the game's current data with the save. Purchases from this computer are added to the save first, so that none is lost. All values
    /// change in the same frame, so that they are stored together.
    /// </summary>
    public static void ApplyToGame(this SyncData save)
    {
        var game = Data;
        var player = game.PlayerData;
        var skills = game.SkillData;
        save.MergePurchases(DataSyncManager.GetLocalSyncData().Purchases);

        ResetStartedLevel();
        ApplyLevels(save);
        player.DailySignClaimCount = save.DailySignClaimCount;
        player.LastDailySignClaimDate = ParsePastDate(save.LastDailySignClaimDate);
        skills.MultiHintUnlock = save.MultiHintUnlock;
        game.ScoreData.LastAllScore = save.UserScore;
        game.ScoreData.SyncScore(save.UserScore);
        CUtils.DailyChallengeStarts = save.DailyChallengeStars;

        game.ShopData.ReplacePurchases(save);
        ApplySegment(save.PlayerTag ?? Segments.DefaultTag);
        game.CurrencyData.ReplaceBalance(save.Coin);
        skills.NormalHintRemainCount = save.Hint1;
        skills.SpecificHintRemainCount = save.Hint2;
        skills.MultiHintRemainCount = save.Hint3;
        PlayerPrices.Replace(save.EconomicConfigData ?? "");

        AppFacade.Instance.GetEventQuestManager.OrNull()?.RefreshItem();
        game.ButterflyData.CheckToUnlockSubworld();
        game.ShopData.RandId = save.ShopRandId;
        game.GoldpigData.SetProgress(save.PigLevel, save.PigMapLevel);
        DataSyncManager.LastGiftTime = save.LastGiftTime;
    }

    /// <summary>
    /// Resets the level that the player has started on this computer, even if the save is at the same level. The level's letters and points are reset
    /// together: if only the points stayed, the player could earn them a second time.
    /// </summary>
    private static void ResetStartedLevel()
    {
        var level = Data.LevelData;
        level.LevelProgress = [];
        level.LevelProgressStar.Value = 0;
        Data.PlayerData.ExtraProgress = 0;
        Data.ScoreData.Score = 0;
        Data.PlayerData.SetExtraWords(PrefKeys.Extra_prefix + PlayMode.Classic.PrefKeySuffix, null);
        level.CurrentLevelType = LevelData.LevelType.Default;
    }

    /// <summary>Replaces the player's progress on the map and in the gardens with that of the save.</summary>
    private static void ApplyLevels(SyncData save)
    {
        var level = Data.LevelData;
        (level.UnlockedWorld, level.UnlockedSubWorld, level.UnlockedLevel) = (save.UnLockedWorld, save.UnlockedSubWorld, save.UnlockedLevel);
        // Let the map open at the newest level. Otherwise, it would animate the way through all levels that were won on the other computer.
        level.UnlockedMapLevel = Math.Max(save.UnlockedMapLevel, level.CurrentAbsUnlockLevel - 1);
        // The save can come from a newer version of the game with more worlds. Limit the level to those that exist here.
        level.RepairUnlockedLevel();
        (level.CurrentWorld, level.CurrentSubWorld, level.CurrentLevel) = (level.UnlockedWorld, level.UnlockedSubWorld, level.UnlockedLevel);
        level.ButterflyUnlockLevelDic = save.ButterflySubworldUnlockLevel ?? [];
        level.ButterflyClaimBoxDic = save.ButterflyClaimedBox ?? [];
    }

    private static void ApplySegment(string segment)
    {
        var business = Data.BusinessData;
        var previousSegment = business.PlayerTag;
        business.PlayerTag = segment;
        business.TaggingPlayer();
        // If the player now belongs to another group, this event loads the configuration of that group.
        if (business.PlayerTag != previousSegment) EventDispatcher.TriggerEvent(GlobalEvents.PlayTagChange);
    }

    /// <summary>Parses the date of the last daily gift. If the date is in the future because of a wrong clock, the current time is used.</summary>
    private static DateTime ParsePastDate(string? text)
    {
        if (!DateTime.TryParseExact(text, DateFormat, CultureInfo.InvariantCulture, DateTimeStyles.None, out var date)) date = Never;
        return date > Stage.Clock.Now ? Stage.Clock.Now : date;
    }
}
