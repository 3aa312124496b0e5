namespace Quillet.Game.Postcards;

/// <summary>
/// Shows the reward for filling the progress bar with caught pigs. The player has already received the reward. The dialog closes by itself, or when
/// the player taps.
/// </summary>
/// <param name="times">How often the bar was full.</param>
/// <param name="hiddenCoins">The node that <see cref="HideCoins"/> has returned.</param>
public sealed class GoldPigGiftDialog(GoldPigLevelGift gift, int times, Node hiddenCoins) : Dialog
{
    /// <summary>How many seconds the reward is shown before its coins fly to the balance.</summary>
    private const float CoinFlightDelay = 0.9f;

    private Node rewardGrid = null!;
    private CoinFlight coinFlight = null!;

    /// <summary>Keeps the reward's coins out of the displayed balance until the dialog opens. The dialog then destroys the returned node.</summary>
    public static Node HideCoins(Node scene, GoldPigLevelGift gift, int times) =>
        scene.Add(new Node("Held") { Components = [new CoinFlight(gift.Coins * times)] });

    /// <param name="times">How often the progress bar was full. The reward is multiplied by this number.</param>
    public static IEnumerable<Reward> GetRewards(GoldPigLevelGift gift, int times = 1)
    {
        if (gift.Coins > 0) yield return new Prize(PrizeKind.Coins, gift.Coins * times);
        if (gift.Points > 0) yield return new("ui/icon-glowing-star", $"+{gift.Points * times:N0}", Theme.Blue);
    }

    protected override Action? TapAction => Close;

    protected override Node CreateView()
    {
        rewardGrid = new RewardGrid([.. GetRewards(gift, times)]);
        return new Card("The bar is full!", Theme.Gold) { Children = [new Panel { Picture = "ui/icon-pig", Size = (150, 150) }, rewardGrid] };
    }

    protected override void OnShown()
    {
        coinFlight ??= Node.AddComponent(new CoinFlight(gift.Coins * times));
        hiddenCoins.DestroyNow();
    }

    protected override void OnAppeared()
    {
        Sound.Instance?.Play(Sound.Others.GoldPig_Full, 1);
        After(CoinFlightDelay, () => coinFlight.Fly(rewardGrid, Close));
    }
}
