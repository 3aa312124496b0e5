using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>
/// A bar that shows how many coins are in the coin jar. A mark on the bar shows how many coins the jar needs before the player can buy it.
/// </summary>
public sealed class JarMeter : Meter
{
    private readonly Label countLabel = new() { TextSize = Theme.Small, Color = "#16304c", Y = 1 };
    private readonly Panel minimumMark = new("Mark")
    {
        Picture = "ui/pill", Color = "#16304c55", Size = (5, 26), Anchor = Left,
    };

    public JarMeter()
    {
        Size = (TallCard.InnerWidth, 44);
        BarPicture = "ui/fill-gold";
        Add(minimumMark);
        Add(countLabel);
    }

    private static PiggyBankData Jar => Data.PiggyBankData;

    /// <summary>Returns how full the jar is when it contains the given number of coins, from 0 to 1.</summary>
    public float GetFillLevel(int coins) => coins / (float)Math.Max(Jar.Capacity, 1);

    /// <summary>Updates the bar for the given number of coins.</summary>
    public void Show(int coins)
    {
        Value = GetFillLevel(coins);
        countLabel.Text = $"{coins:N0} / {Jar.Capacity:N0}";
        minimumMark.X = GetFillLevel(Jar.MinCoinsToBuy) * Size.X;
    }
}
