namespace Quillet.Game;

/// <summary>Shows what was in a gift box. It is the player's already; coins still fly to the balance.</summary>
/// <param name="more">What else was in it.</param>
public class GiftShowDialog(Prize[] prizes, params Reward[] more) : Dialog
{
    private readonly Rewards rewards = new([.. prizes.Select(static prize => (Reward)prize), .. more]);
    private CoinFlight? coins;

    protected override Node View()
    {
        var claim = new Button(Theme.Green, "Collect") { Name = "Claim" };
        claim.Click = Once(() =>
        {
            PlayButton();
            if (coins is null) Close();
            else coins.Fly(rewards, Close);
        });
        return new Card(LanguageManager.Get("Gift_Box_Title2"), Theme.Gold) { Children = [new Panel { Picture = "ui/icon-gift", Size = (140, 140) }, rewards, claim] };
    }

    protected override void ReActive()
    {
        var sum = prizes.Where(static prize => prize.What == PrizeKind.Coins).Sum(static prize => prize.Count);
        if (sum > 0) coins ??= Node.AddComponent(new CoinFlight(sum));
    }
}
