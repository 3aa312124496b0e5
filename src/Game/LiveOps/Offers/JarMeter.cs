using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>How many coins are in the jar, of how many, with a mark from where on it is well filled.</summary>
public sealed class JarMeter : Meter
{
    private readonly Label count = new() { TextSize = Theme.Small, Color = "#16304c", Y = 1 };
    private readonly Panel mark = new("Mark") { Picture = "ui/pill", Color = "#16304c55", Size = (5, 26), Anchor = Left };

    public JarMeter()
    {
        (Size, Bar) = ((TallCard.InnerWidth, 44), "ui/fill-gold");
        Add(mark);
        Add(count);
    }

    private static PiggyBankData Jar => Data.PiggyBankData;

    public float GetFillLevel(int coins) => coins / (float)Math.Max(Jar.LimitCoins, 1);

    public void Show(int coins)
    {
        Value = GetFillLevel(coins);
        count.Text = $"{coins:N0} / {Jar.LimitCoins:N0}";
        mark.X = GetFillLevel(Jar.AdjustCoins) * Size.X;
    }
}
