/*
 * Presents a gift as a closed box that pops open to reveal its rewards. It only displays the
 * contents and grants nothing itself. The rewards start at scale zero, and a timer begun in
 * OnStart runs OpenBox, which swaps the picture and lets them grow. "Collect" closes the dialog,
 * after a coin flight if the prizes include coins.
 */
namespace Quillet.Game;

/// <summary>Shows the contents of a gift box, which the player already owns. "Collect" lets the coins fly to the displayed balance.</summary>
/// <param name="otherRewards">Contents that aren't a <see cref="Prize"/>, such as points.</param>
public class GiftShowDialog(Prize[] prizes, params Reward[] otherRewards) : Dialog
{
    private readonly RewardGrid rewards = new([.. prizes.Select(static prize => (Reward)prize), .. otherRewards]) { Scale = Vec2.Zero };
    /// <summary>
    /// Anchored at the bottom, so the box grows upwards when OpenBox raises its height from 136 to
    /// 156.
    /// </summary>
    private readonly Panel box = new("Box") { Picture = "journey/gift", Size = (144, 136), Anchor = Anchor.Bottom, Pivot = (0.5f, 0) };
    private CoinFlight? coinFlight;

    protected override Node CreateView()
    {
        var claimButton = new Button(Theme.Green, "Collect") { Name = "Claim" };
        claimButton.Click = Once(() =>
        {
            PlayButton();
            // Read at the click, because OnShown creates the flight separately from the view.
            if (coinFlight is null) Close();
            else coinFlight.Fly(rewards, Close);
        });
        return new Card(LanguageManager.Get("Gift_Box_Title2"), Theme.Gold)
        {
            Children = [
                new Node { Size = (150, 156), Children = [box] },
                rewards,
                .. ButterflyMapUserGuide.CreateTextOnce(Data.GuideData.ClaimGift, "A gift like this waits after every third level."),
                claimButton,
            ],
        };
    }

    protected override void OnStart() => After(0.3f, OpenBox);

    protected override void OnShown()
    {
        var coinCount = prizes.Where(static prize => prize.Kind == PrizeKind.Coins).Sum(static prize => prize.Count);
        // Without coins this stays null, and "Collect" closes at once. If the dialog is shown
        // again, the existing flight is kept.
        if (coinCount > 0) coinFlight ??= Node.AddComponent(new CoinFlight(coinCount));
    }

    private void OpenBox()
    {
        box.Picture = "journey/gift-open";
        box.Size = (144, 156);
        box.PunchScale((0.2f, 0.2f), 0.5f, 3);
        box.Add(CellEffects.CreateSplash());
        rewards.ScaleTo(1, 0.35f).Ease(Ease.BackOut);
    }
}
