/*
 * Follows one price change from an offer that is already open, through a second offer, to the next
 * start of the game. OpenOffer leaves a dialog open for BuyLives, which measures the price by the
 * player's balance.
 */
namespace Quillet.Tests;

/// <summary>The service changes prices and gifts of the gardens while the game runs.</summary>
public sealed class GardenConfigurationTests : GameTest
{
    private const int OldPrice = 60, NewPrice = 45;

    protected override StageOptions Options => base.Options with
    {
        ContentFolder = PatchedContent.WithGardens(DataFolder, $$"""
            { "LifeCoin": {{NewPrice}}, "Gift": [{ "subworld": 3, "GiftItems": [{ "Coins": 70 }, { "Coins": 80 }, { "Coins": 90 }] }] }
            """),
    };

    private static ButterflyData Gardens => Player.ButterflyData;

    [Fact]
    public void ShownPriceIsPaidAndTheNewOneIsStored()
    {
        StartGame();
        OpenOffer();
        GoOnline();
        Gardens.LoadOnloneConfig();
        PlayUntil(static () => Gardens.LifeCoin == NewPrice);
        // The offer was opened before the load, so it still costs 60 although LifeCoin is already
        // 45.
        Assert.Equal(OldPrice, BuyLives());

        OpenOffer();
        Assert.Equal(NewPrice, BuyLives());
        // The patch names one garden only; the count shows that the others weren't dropped.
        Assert.Equal(30, Gardens.Gardens.Count);
        Assert.Equal(70, Gardens.GetGift(2, 0)!.Coins);
        Assert.Equal(30, Gardens.GetGift(1, 0)!.Coins);

        Restart();
        StartGame();
        // GoOnline isn't called after the restart, so the price has to come from what was stored.
        Assert.Equal(NewPrice, Gardens.LifeCoin);
    }

    private static void OpenOffer()
    {
        Player.PlayerData.LifeCount = 0;
        Dialogs.ShowDialog(DialogType.BuyLifeDialog);
        PlayFor(1);
    }

    /// <returns>The coins that were paid.</returns>
    private static int BuyLives()
    {
        var coins = Player.CurrencyData.CurrentBalance;
        Tap(CurrentDialog!.Node.FindDeep("BuyLife")!);
        PlayFor(1);
        Assert.Equal(Const.LifeMaxCount, Player.PlayerData.LifeCount);
        return coins - Player.CurrencyData.CurrentBalance;
    }
}
