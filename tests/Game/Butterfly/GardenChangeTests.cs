/*
 * Checks that a purchase costs what its dialog showed when it opened, even if the service changes
 * the price meanwhile. The test opens the dialog, loads the patched configuration and buys twice,
 * then restarts. Ask must run before each Buy, which taps the button in the open dialog.
 */
namespace Quillet.Tests;

/// <summary>A service changes what gardens cost and bring while somebody plays.</summary>
public sealed class GardenChangeTests : GameTest
{
    private const int Shipped = 60, Changed = 45;

    protected override StageOptions Options => base.Options with
    {
        ContentFolder = PatchedContent.WithGardens(DataFolder, $$"""
            { "LifeCoin": {{Changed}}, "Gift": [{ "subworld": 3, "GiftItems": [{ "Coins": 70 }, { "Coins": 80 }, { "Coins": 90 }] }] }
            """),
    };

    private static DataManager Player => AppFacade.Instance.GetDataManager;
    private static ButterflyData Gardens => Player.ButterflyData;

    [Fact]
    public void APriceIsTakenAsItWasAskedAndHoldsWithoutTheService()
    {
        StartGame();
        Ask();
        GoOnline();
        Gardens.LoadOnloneConfig();
        // Without this wait, the first purchase could come before the new price and prove nothing.
        PlayUntil(static () => Gardens.LifeCoin == Changed);
        Assert.Equal(Shipped, Buy());
        Ask();
        Assert.Equal(Changed, Buy());
        // Gifts are counted from 0, so index 2 is "subworld" 3 of the patch. Index 1 isn't in the
        // patch and keeps its 30 coins.
        Assert.Equal((30, 70, 30), (Gardens.Subworlds.Count, Gardens.GetGift(2, 0)!.Coins, Gardens.GetGift(1, 0)!.Coins));

        Restart();
        StartGame();
        Assert.Equal(Changed, Gardens.LifeCoin);
    }

    private static void Ask()
    {
        Player.PlayerData.LifeCount = 0;
        DialogController.instance!.ShowDialog(DialogType.BuyLifeDialog);
        PlayFor(1);
    }

    /// <summary>Answers what it took.</summary>
    private static int Buy()
    {
        var coins = Player.CurrencyData.CurrentBalance;
        Tap(DialogController.instance!.current!.Node.FindDeep("BuyLife")!);
        PlayFor(1);
        Assert.Equal(Const.LifeMaxCount, Player.PlayerData.LifeCount);
        return coins - Player.CurrencyData.CurrentBalance;
    }
}
