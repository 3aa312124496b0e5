namespace Quillet.Game.Postcards;

/// <summary>The bar of pigs was full. Its gift is the player's already; the dialog shows it, and goes by itself or by a tap.</summary>
/// <param name="held">What <see cref="HideCoins"/> has made.</param>
public sealed class GoldPigGiftDialog(GoldPigLevelGift gift, int times, Node held) : Dialog
{
    private const float Look = 0.9f;

    private Node rewards = null!;
    private CoinFlight coins = null!;

    /// <summary>Until the dialog comes, no balance shows its coins.</summary>
    public static Node HideCoins(Node scene, GoldPigLevelGift gift, int times) => scene.Add(new Node("Held") { Components = [new CoinFlight(gift.coin * times)] });

    /// <summary>What a bar that is so often full brings.</summary>
    public static IEnumerable<Reward> GetRewards(GoldPigLevelGift gift, int times = 1)
    {
        if (gift.coin > 0) yield return new Prize(PrizeKind.Coins, gift.coin * times);
        if (gift.score > 0) yield return new("ui/icon-glowing-star", $"+{gift.score * times:N0}", Theme.Blue);
    }

    protected override Action? TapAction => Close;

    protected override Node CreateView()
    {
        rewards = new RewardGrid([.. GetRewards(gift, times)]);
        return new Card("The bar is full!", Theme.Gold) { Children = [new Panel { Picture = "ui/icon-pig", Size = (150, 150) }, rewards] };
    }

    protected override void ReActive()
    {
        coins ??= Node.AddComponent(new CoinFlight(gift.coin * times));
        held.DestroyNow();
    }

    protected override void ShowComplete()
    {
        Sound.instance?.Play(Sound.Others.GoldPig_Full, 1);
        After(Look, () => coins.Fly(rewards, Close));
    }
}
