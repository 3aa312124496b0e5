namespace Quillet.Game;

/// <summary>Shows how the points of a win turn into coins that fall into the jar. They are in there already, so a tap ends it at any time.</summary>
public sealed class PiggyBankAccountDialog : Dialog
{
    private const int Pieces = 8;
    private const float Begin = 0.2f, CountTime = 0.6f, FallTime = 0.8f, FillDuration = 0.3f, Rest = 0.5f;

    private readonly CoinJar jar = new();
    private readonly Label points = new("Points") { TextSize = Theme.Heading, Color = Theme.Blue },
        coins = new("Coins") { TextSize = Theme.Heading, Color = Theme.Gold.Dark };
    private readonly JarMeter bar = new();
    private Settlement done;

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
                    Plate("ui/panel-blue", "ui/icon-glowing-star", points),
                    new Panel { Picture = "ui/arrow-right", Color = Theme.SoftInk, Size = (44, 44) },
                    Plate("ui/panel-cream", "ui/icon-coin", coins),
                ],
            },
            jar,
            bar,
        ],
    };

    public override void RefreshData()
    {
        done = dialogParams?.getExtraObject(nameof(Settlement), null) as Settlement? ?? default;
        points.SetNumber(done.FlowerScore);
        coins.Text = "+0";
        bar.Show(done.currentCoins);
        jar.FillLevel = bar.Value;
        StartCoroutine(Fill());
    }

    private IEnumerator<Wait> Fill()
    {
        yield return Wait.Seconds(Begin);
        points.TweenValue(done.FlowerScore, 0, CountTime, value => points.SetNumber((int)MathF.Round(value))).Ease(Ease.Linear);
        coins.TweenValue(0, done.planRewardCoins, CountTime, value => coins.Text = $"+{MathF.Round(value)}")
            .Ease(Ease.Linear).Then(() => coins.PunchScale((0.2f, 0.2f), 0.3f, 2));
        var total = done.currentCoins + done.finallyRewardedCoins;
        if (done.finallyRewardedCoins > 0)
        {
            jar.FillTo(bar.GetFillLevel(total), Math.Min(Pieces, done.finallyRewardedCoins));
            yield return Wait.Seconds(FallTime);
        }
        Sound.instance?.Play(Sound.Others.WinAddScore, 1);
        yield return Wait.For(bar.TweenValue(done.currentCoins, total, FillDuration, value => bar.Show((int)MathF.Round(value))));
        yield return Wait.Seconds(Rest);
        End();
    }

    /// <summary>Now and then the jar offers itself; else the win goes on.</summary>
    private void End()
    {
        if (!isShowing) return;
        if (Jar.ShouldShowPopup(done))
        {
            var afterWin = new DialogParams().putExtraBool(PiggyBankDialog.AfterWinKey, true);
            DialogController.instance?.ShowDialog(DialogType.ShopPiggyBankDialog, DialogShow.REPLACE_CURRENT, afterWin);
        }
        else Close();
    }

    private static Row Plate(Picture plate, Picture icon, Label text) => new()
    {
        Picture = plate, Size = (220, 96), Spacing = 12, Children = [new Panel { Picture = icon, Size = (62, 62) }, text],
    };
}
