using Newtonsoft.Json;
using Quillet.Service;

namespace Quillet.Tests;

/// <summary>The player chooses between two saved games. The chosen one reaches the service, the player's other computers and the disk completely.</summary>
public class CompleteSaveTests : SeveralComputersTest
{
    /// <summary>Parts of a save that don't belong to the player's game, or that only older versions use.</summary>
    private static readonly string[] otherParts =
    [
        nameof(SyncData.FbUserId), nameof(SyncData.DeviceId), nameof(SyncData.SyncDateTime), nameof(SyncData.LastSeenProgress), nameof(SyncData.MustChoose),
        nameof(SyncData.DynamicLevelEnableGroup), nameof(SyncData.PlayerDailySignRound), nameof(SyncData.PlayerDailySignRoundData),
    ];

    private static readonly SavedPurchase
        premium = new("a", "quillet.premium") { Coins = 100, Hint1 = 1, Hint2 = 2, Hint3 = 3, Price = 16, Time = 1 },
        noAds = new("b", "quillet.noads") { Coins = 200, Hint1 = 4, Hint2 = 5, Hint3 = 6, Price = 17, Time = 2 };

    /// <summary>Both computers have a game of their own. The player keeps one of them, and gets the purchases of both.</summary>
    [Theory]
    [InlineData("UseWeb")]
    [InlineData("UseLocal")]
    public void KeptGameIsComplete(string choice)
    {
        var newPlayer = DataSyncManager.GetLocalSyncData();
        var words = SignIn("Ann");
        Play(CreateGame(3, premium));
        // A part that is still the same as a new player's would prove nothing below. Give new parts a value in CreateGame.
        Assert.Empty(Describe(newPlayer).Intersect(Describe(DataSyncManager.GetLocalSyncData())));

        SwitchComputer("laptop");
        Play(CreateGame(2, noAds));
        EnterPassphrase(words);
        PressButton(choice);
        PressButton("Confirm");
        PlayUntil(static () => !DataSyncManager.IsChoosing);
        var kept = choice == "UseWeb" ? CreateGame(3, premium, noAds) : CreateGame(2, noAds, premium);
        AssertPlayerHas(kept);

        // Offline, the game can only have what is stored on this computer.
        Stage.Close();
        OpenStage();
        Boot.Start(service: ServiceUrl);
        PlayUntilScene(SceneNames.Login);
        AssertPlayerHas(kept);

        SwitchComputer("tablet");
        EnterPassphrase(words);
        PlayUntil(() => Player.LevelData.CurrentAbsUnlockLevel == kept.ClassicAbsUnlockedLevel());
        WaitForSync();
        AssertPlayerHas(kept);
    }

    /// <summary>Gives the player this game, and uploads it while some of the coins are still being animated.</summary>
    private static void Play(SyncData game)
    {
        const int animatedCoins = 7;
        game.ApplyToGame();
        Player.CurrencyData.ReplaceBalance(game.Coin - animatedCoins);
        Player.CurrencyData.AddPending(animatedCoins);
        AssertPlayerHas(game);
        SyncAfterWin();
    }

    /// <summary>Creates a game in which all values differ from those of a new player. Most follow from the number, so that two games differ, too.</summary>
    private static SyncData CreateGame(int number, params SavedPurchase[] purchases)
    {
        var prices = new EconomicData
        {
            NormalHint = 10 * number, SpecificHint = 20 * number, MultiHint = 30 * number, RewardVideoRatio = number, ProductHintIndex = number,
            ButterflyMoveCoin = 40 * number,
        };
        var game = new SyncData
        {
            UnLockedWorld = number, UnlockedSubWorld = number, UnlockedLevel = number, UserScore = 1000 * number,
            ButterflySubworldUnlockLevel = new() { [0] = 10 * number, [1] = number }, ButterflyClaimedBox = new() { [0] = number },
            PigLevel = 10 * number, PigMapLevel = 10 * number - 1,
            LastDailySignClaimDate = $"03/0{number}/2026 08:30:00", DailySignClaimCount = number, DailyChallengeStars = 30 * number,
            Coin = 1000 * number + purchases.Sum(static purchase => purchase.Coins),
            Hint1 = 10 * number + purchases.Sum(static purchase => purchase.Hint1),
            Hint2 = 20 * number + purchases.Sum(static purchase => purchase.Hint2),
            Hint3 = 30 * number + purchases.Sum(static purchase => purchase.Hint3),
            MultiHintUnlock = true,
            PlayerTag = "pay_mid",
            EconomicConfigData = JsonConvert.SerializeObject(new EconomicServerEntities
            {
                gid = $"{number}", data = JsonConvert.SerializeObject(prices), code = 200,
            }),
            ShopRandId = 200 + number,
            LastGiftTime = number,
            PurchaseRecord = new(purchases.Select(static purchase => KeyValuePair.Create(purchase.Product, 1))),
            Purchases = [.. purchases.Order()],
        };
        game.UnlockedMapLevel = game.ClassicAbsUnlockedLevel() - 1;
        return game;
    }

    private static void AssertPlayerHas(SyncData expected)
    {
        Assert.Equal(Describe(expected), Describe(DataSyncManager.GetLocalSyncData()));
        // What follows from the save.
        Assert.Equal(expected.EconomicConfigData, EconomicServerEntities.CreateJson());
        Assert.Equal(expected.PurchaseRecord!.ContainsKey(premium.Product), Player.PlayerData.IsSubscription);
        Assert.Equal(expected.PurchaseRecord.ContainsKey(noAds.Product), Player.PlayerData.IsRemoveAd);
        Assert.True(Player.LevelData.ButterflyUnlockSubworld > 1);
    }

    /// <summary>Returns a line for each value of the game, including properties that are added to <see cref="SyncData"/> later.</summary>
    private static IEnumerable<string> Describe(SyncData save) => typeof(SyncData).GetProperties()
        .Where(static part => part.CanWrite && !otherParts.Contains(part.Name))
        .Select(part => $"{part.Name} = {JsonConvert.SerializeObject(part.GetValue(save))}");
}
