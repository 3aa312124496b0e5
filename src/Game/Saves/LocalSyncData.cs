using System.Globalization;
using Newtonsoft.Json;
using Quillet.Service;

namespace Quillet.Game;

/// <summary>Between a record of the player's progress and the game's own data. All that one call writes is stored in one go.</summary>
public static class LocalSyncData
{
    private const string DateForm = "MM/dd/yyyy HH:mm:ss";
    private const int ShortestEconomy = 10;

    private static readonly DateTime Never = new(1970, 1, 1);

    /// <summary>Takes down how this computer's player stands. The record has maps of its own, so that a worker may read it.</summary>
    public static void InitByLocal(this SyncData record)
    {
        var (game, level, player, skills) = (Data, Data.LevelData, Data.PlayerData, Data.SkillData);
        (record.FbUserId, record.DeviceId) =
            (DataSyncManager.FBUserID, DataSyncManager.IsDeviceIdInvalid() ? DataSyncManager.FBUserID : DataSyncManager.DeviceId);
        record.SyncDateTime = (long)Math.Round((Stage.Clock.UtcNow - DateTimeOffset.UnixEpoch).TotalSeconds);
        (record.UnLockedWorld, record.UnlockedSubWorld, record.UnlockedLevel) = (level.UnlockedWorld, level.UnlockedSubWorld, level.UnlockedLevel);
        (record.UnlockedMapLevel, record.UserScore) = (level.UnlockedMapLevel, game.ScoreData.All_PlayerScore);
        (record.ButterflySubworldUnlockLevel, record.ButterflyClaimedBox) = (new(level.ButterflyUnlockLevelDic), new(level.ButterflyClaimBoxDic));
        record.LastDailySignClaimDate = player.LastDailySignClaimDate.ToString(DateForm, CultureInfo.InvariantCulture);
        KeelLog.Log.Info("Set CultureInfo.InvariantCulture 3 InitByLocal = " + record.LastDailySignClaimDate);
        (record.DailySignClaimCount, record.DailyChallengeStars) = (player.DailySignClaimCount, CUtils.DailyChallengeStarts);
        (record.MultiHintUnlock, record.PlayerTag) = (skills.MultiHintUnlock, game.BusinessData.PlayerTag);
        record.PurchaseRecord = new(game.ShopData.PurchasedItems);
        // Coins on their way to the balance are the player's already.
        record.Coin = game.CurrencyData.CurrentBalance + game.CurrencyData.PendingBalance;
        (record.Hint1, record.Hint2, record.Hint3) = (skills.NormalHintRemainCount, skills.SpecificHintRemainCount, skills.MultiHintRemainCount);
        (record.EconomicConfigData, record.ShopRandId, record.PigLevel) = (player.EconomicConfigData, game.ShopData.RandId, game.GoldpigData.UnlockedLevel);
        record.PigMapLevel = game.GoldpigData.MapUnlockedLevel;
        (record.LastGift, record.Heard) = (DataSyncManager.LastGiftTime, $"{DataSyncManager.LastSeenProgress}");
        record.Purchases = game.ShopData.UpdateUnspent(record.Coin, record.Hint1, record.Hint2, record.Hint3);
    }

    /// <summary>Puts the record in the place of what the player had here. What was bought here comes along.</summary>
    public static void Apply(this SyncData record)
    {
        var (game, level, player, skills) = (Data, Data.LevelData, Data.PlayerData, Data.SkillData);
        record.MergePurchases(DataSyncManager.GetLocalSyncData().Purchases);
        // What was begun here goes as a whole, also where the other game stands at the same level: points that outlive their letters would be earned twice.
        (level.LevelProgress, level.LevelProgressStar.Value, player.ExtraProgress, game.ScoreData.Score) = ([], 0, 0, 0);
        player.SetExtraWords(PrefKeys.Extra_prefix + PlayMode.Classic.PrefKeySuffix, null);
        level.CurrentLevelType = LevelData.LevelType.Default;
        (level.UnlockedWorld, level.UnlockedSubWorld, level.UnlockedLevel) = (record.UnLockedWorld, record.UnlockedSubWorld, record.UnlockedLevel);
        // The map stands there at once, in place of walking through all that was won elsewhere. Nothing leads back to the old place.
        level.UnlockedMapLevel = Math.Max(record.UnlockedMapLevel, level.CurrentAbsUnlockLevel - 1);
        // This game may have fewer worlds than the other one.
        level.RepairUnlockedLevel();
        (level.CurrentWorld, level.CurrentSubWorld, level.CurrentLevel) = (level.UnlockedWorld, level.UnlockedSubWorld, level.UnlockedLevel);
        (level.ButterflyUnlockLevelDic, level.ButterflyClaimBoxDic) = (record.ButterflySubworldUnlockLevel ?? [], record.ButterflyClaimedBox ?? []);
        player.DailySignClaimCount = record.DailySignClaimCount;
        player.LastDailySignClaimDate = ReadDate(record.LastDailySignClaimDate);
        skills.MultiHintUnlock = record.MultiHintUnlock;
        game.ScoreData.LastAllScore = record.UserScore;
        game.ScoreData.SyncScore(record.UserScore);
        CUtils.DailyChallengeStarts = record.DailyChallengeStars;
        game.ShopData.ReplacePurchases(record);
        var tag = game.BusinessData.PlayerTag;
        game.BusinessData.PlayerTag = record.PlayerTag ?? Segments.DefaultTag;
        game.BusinessData.TaggingPlayer();
        // The segment's own configuration is fetched, and its offers begin.
        if (game.BusinessData.PlayerTag != tag) EventDispatcher.TriggerEvent(GlobalEvents.PlayTagChange);
        game.CurrencyData.ReplaceBalance(record.Coin);
        (skills.NormalHintRemainCount, skills.SpecificHintRemainCount, skills.MultiHintRemainCount) = (record.Hint1, record.Hint2, record.Hint3);
        ApplyEconomy(record.EconomicConfigData ?? "");
        AppFacade.Instance.GetEventQuestManager.OrNull()?.RefreshItem();
        game.ButterflyData.CheckToUnlockSubworld();
        game.ShopData.RandId = record.ShopRandId;
        game.GoldpigData.SetProgress(record.PigLevel, record.PigMapLevel);
        DataSyncManager.LastGiftTime = record.LastGift;
    }

    /// <summary>Whoever's clock was ahead must not wait for their next gift.</summary>
    private static DateTime ReadDate(string? text)
    {
        var date = DateTime.TryParseExact(text, DateForm, CultureInfo.InvariantCulture, DateTimeStyles.None, out var read) ? read : Never;
        return date > Stage.Clock.Now ? Stage.Clock.Now : date;
    }

    /// <summary>The prices that the player was given.</summary>
    private static void ApplyEconomy(string text)
    {
        var (player, business, skills) = (Data.PlayerData, Data.BusinessData, Data.SkillData);
        if (text.Length < ShortestEconomy || text == player.EconomicConfigData) return;
        player.EconomicConfigData = text;
        try
        {
            var answer = JsonConvert.DeserializeObject<EconomicServerEntities>(text)!;
            business.EconomicGroupAB = answer.gid;
            if (JsonConvert.DeserializeObject<EconomicData>(answer.data) is not { } economy) return;
            (business.EcnomicRewardVideoRatio, business.EcnomicProductHintIndex) = (economy.RewardVideoRatio, economy.ProductHintIndex);
            (skills.EcnomicNormlHint, skills.EcnomicSpecificHint) = (economy.NormalHint, economy.SpecificHint);
            skills.EcnomicMultiHint = player.IsSubscription ? economy.MultiHint / 2 : economy.MultiHint;
            (business.EconomicButterflyMoveCoin, business.EconomicHalloweenMoveCoin, business.EconomicIsAready) =
                (economy.ButterflyMoveCoin, economy.HalloweenMoveCoin, true);
            ReportDataManager.DataSyncUpdateEconomic(answer.gid, $"{economy.RewardVideoRatio}");
        }
        catch (Exception error) { ReportDataManager.DataSyncUpdateEconomicError(error.Message); }
    }
}
