namespace Quillet.Game;

/// <summary>
/// Shows after a win how the player's points turn into coins that fall into the coin jar. The coins are already stored, so the player can skip the animation
/// with a tap.
/// </summary>
public sealed class PiggyBankAccountDialog : Dialog
{
    /// <summary>The minimum number of coins that fall into the jar, unless the player has earned fewer.</summary>
    private const int MinFallingCoins = 8;

    /// <summary>Durations and delays in seconds.</summary>
    private const float StartDelay = 0.2f, CountDuration = 0.6f, FallDuration = 0.8f, FillDuration = 0.3f, EndDelay = 0.5f;

    private readonly CoinJar jarPicture = new();
    private readonly Label pointsLabel = new("Points") { TextSize = Theme.Heading, Color = Theme.Blue };
    private readonly Label coinsLabel = new("Coins") { TextSize = Theme.Heading, Color = Theme.Gold.Dark };
    private readonly JarMeter meter = new();
    private Settlement settlement;

    private static PiggyBankData Jar => Data.PiggyBankData;

    protected override Action? TapAction => End;

    protected override Node CreateView() => new Card("Coin jar", Theme.Gold)
    {
        Picture = "ui/card-plain", Width = TallCard.InnerWidth + 88, Spacing = 28,
        Children = [
            new Row
            {
                FitWidth = true, FitHeight = true, Spacing = 22,
                Children = [
                    CreatePlate("ui/panel-blue", "ui/icon-glowing-star", pointsLabel),
                    new Panel { Picture = "ui/arrow-right", Color = Theme.SoftInk, Size = (44, 44) },
                    CreatePlate("ui/panel-cream", "ui/icon-coin", coinsLabel),
                ],
            },
            jarPicture,
            meter,
        ],
    };

    public override void RefreshData()
    {
        settlement = dialogParams?.getExtraObject(nameof(Settlement), null) is Settlement received ? received : default;
        pointsLabel.SetNumber(settlement.Points);
        coinsLabel.Text = "+0";
        meter.Show(settlement.CoinsBefore);
        jarPicture.FillLevel = meter.Value;
        StartCoroutine(Fill());
    }

    private IEnumerator<Wait> Fill()
    {
        yield return Wait.Seconds(StartDelay);
        TurnPointsIntoCoins();
        var coinsAfter = settlement.CoinsBefore + settlement.AddedCoins;
        if (settlement.AddedCoins > 0)
        {
            jarPicture.FillTo(meter.GetFillLevel(coinsAfter), minCoins: Math.Min(MinFallingCoins, settlement.AddedCoins));
            yield return Wait.Seconds(FallDuration);
        }
        Sound.Instance?.Play(Sound.Others.WinAddScore, 1);
        yield return Wait.For(meter.TweenValue(settlement.CoinsBefore, coinsAfter, FillDuration, value => meter.Show((int)MathF.Round(value))));
        yield return Wait.Seconds(EndDelay);
        End();
    }

    /// <summary>Counts the shown points down, and the shown coins up.</summary>
    private void TurnPointsIntoCoins()
    {
        pointsLabel.TweenValue(settlement.Points, 0, CountDuration, value => pointsLabel.SetNumber((int)MathF.Round(value))).Ease(Ease.Linear);
        coinsLabel.TweenValue(0, settlement.PlannedCoins, CountDuration, value => coinsLabel.Text = $"+{MathF.Round(value)}")
            .Ease(Ease.Linear).Then(() => coinsLabel.PunchScale((0.2f, 0.2f), 0.3f, 2));
    }

    /// <summary>Closes the dialog, or replaces it with the dialog in which the player can buy the coin jar.</summary>
    private void End()
    {
        if (!isShowing) return;
        if (!Jar.ShouldShowPopup(settlement))
        {
            Close();
            return;
        }
        Jar.MarkAsOffered();
        var afterWin = new DialogParams().putExtraBool(PiggyBankDialog.AfterWinKey, true);
        DialogController.Instance?.ShowDialog(DialogType.ShopPiggyBankDialog, DialogShow.REPLACE_CURRENT, afterWin);
    }

    private static Row CreatePlate(Picture background, Picture icon, Label text) => new()
    {
        Picture = background, Size = (220, 96), Spacing = 12, Children = [new Panel { Picture = icon, Size = (62, 62) }, text],
    };
}
