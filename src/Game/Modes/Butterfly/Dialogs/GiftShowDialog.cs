namespace Quillet.Game;

/// <summary>Shows what was in a gift box. It is the player's already; coins still fly to the balance.</summary>
/// <param name="more">What else was in it.</param>
public class GiftShowDialog(Prize[] prizes, params Reward[] more) : Dialog
{
    private readonly RewardGrid rewards = new([.. prizes.Select(static prize => (Reward)prize), .. more]) { Scale = Vec2.Zero };
    private readonly Panel box = new("Box") { Picture = "journey/gift", Size = (144, 136), Anchor = Anchor.Bottom, Pivot = (0.5f, 0) };
    private CoinFlight? coins;

    protected override Node CreateView()
    {
        var claim = new Button(Theme.Green, "Collect") { Name = "Claim" };
        claim.Click = Once(() =>
        {
            PlayButton();
            if (coins is null) Close();
            else coins.Fly(rewards, Close);
        });
        return new Card(LanguageManager.Get("Gift_Box_Title2"), Theme.Gold)
        {
            Children = [
                new Node { Size = (150, 156), Children = [box] },
                rewards,
                .. ButterflyMapUserGuide.CreateTextOnce(Data.GuideData.ClaimGift, "A gift like this waits after every third level."),
                claim,
            ],
        };
    }

    protected override void OnStart() => After(0.3f, OpenBox);

    protected override void ReActive()
    {
        var sum = prizes.Where(static prize => prize.Kind == PrizeKind.Coins).Sum(static prize => prize.Count);
        if (sum > 0) coins ??= Node.AddComponent(new CoinFlight(sum));
    }

    private void OpenBox()
    {
        (box.Picture, box.Size) = ("journey/gift-open", (144, 156));
        box.PunchScale((0.2f, 0.2f), 0.5f, 3);
        box.Add(CellEffects.CreateSplash());
        rewards.ScaleTo(1, 0.35f).Ease(Ease.BackOut);
    }
}
