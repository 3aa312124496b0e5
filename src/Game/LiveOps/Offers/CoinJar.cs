namespace Quillet.Game;

/// <summary>A picture of a jar with coins. <see cref="FillLevel"/> sets how full it is, and <see cref="FillTo"/> animates coins that fall into it.</summary>
public sealed class CoinJar : Panel
{
    private const float CoinSize = 55, CoinSpacing = 39, RowSpacing = 20, BottomRowY = -126, JarY = 4;

    /// <summary>Durations in seconds.</summary>
    private const float FallDuration = 0.5f, LidDuration = 0.16f;

    /// <summary>The seconds between the first two falling coins. Each following interval is longer by <see cref="IntervalGrowth"/>.</summary>
    private const float FirstInterval = 0.06f, IntervalGrowth = 0.01f;

    /// <summary>How many coins fit into each row of the jar, from the bottom up.</summary>
    private static readonly int[] CoinsPerRow = [4, 6, 5, 6, 5, 6, 5, 6, 5, 4, 3];

    /// <summary>The positions of all coins in a full jar, from the bottom up.</summary>
    private static readonly Vec2[] CoinPositions = [.. CoinsPerRow.Index().SelectMany(static row => GetRowPositions(row.Index, coinCount: row.Item))];

    private readonly Node coins = new("Coins") { Y = JarY };
    private readonly Panel lid = CreatePart("lid");

    public CoinJar()
    {
        Picture = "jar/plate";
        Size = (TallCard.InnerWidth, 410);
        Add(CreatePart("back"));
        Add(coins);
        Add(CreatePart("front"));
        Add(lid);
    }

    /// <summary>How full the jar is, from 0 to 1.</summary>
    public float FillLevel
    {
        get;
        set
        {
            field = value;
            coins.DestroyChildrenNow();
            for (var i = 0; i < GetCoinCount(value); i++) AddCoin(i);
        }
    }

    /// <summary>Fills the jar with an animation: the lid opens, coins fall in, and the lid closes.</summary>
    /// <param name="minCoins">The minimum number of falling coins.</param>
    public void FillTo(float fillLevel, int minCoins)
    {
        var oldCount = GetCoinCount(FillLevel);
        var newCount = GetCoinCount(fillLevel);
        lid.KillTweens();
        var animation = new Sequence(lid)
            .Insert(0, lid.MoveTo((46, JarY + 62), LidDuration).Ease(Ease.QuadOut))
            .Insert(0, lid.RotateTo(-16, LidDuration).Ease(Ease.QuadOut));
        var fallingCoins = Math.Max(minCoins, newCount - oldCount);
        var time = LidDuration;
        for (var i = 0; i < fallingCoins; i++)
        {
            // If more coins fall than the jar has free positions, the first ones disappear when they land.
            var index = newCount - fallingCoins + i;
            animation.Insert(time, () => DropCoin(Math.Max(index, 0), disappears: index < oldCount));
            time += FirstInterval + IntervalGrowth * i;
        }
        time += FallDuration;
        animation
            .Insert(time, lid.MoveTo((0, JarY), LidDuration * 2).Ease(Ease.BounceOut))
            .Insert(time, lid.RotateTo(0, LidDuration).Ease(Ease.QuadIn));
    }

    /// <summary>Returns the positions of the coins in one row of the jar.</summary>
    private static IEnumerable<Vec2> GetRowPositions(int row, int coinCount)
    {
        var middleColumn = (coinCount - 1) / 2f;
        for (var column = 0; column < coinCount; column++)
        {
            // Each coin is a little out of line, so that the coins look tossed in. The offsets look random, but are always the same.
            var offsetX = (row * 5 + column * 3) % 7 - 3;
            var offsetY = (row * 3 + column * 5) % 8;
            yield return new((column - middleColumn) * CoinSpacing + offsetX, BottomRowY + row * RowSpacing + offsetY);
        }
    }

    /// <summary>
    /// Returns how many coins the picture shows. An almost empty jar shows more coins than it contains, so that the player can see the first ones.
    /// </summary>
    private static int GetCoinCount(float fillLevel)
    {
        if (fillLevel <= 0) return 0;
        var shownShare = MathF.Pow(Math.Min(fillLevel, 1), 0.75f);
        return (int)MathF.Ceiling(shownShare * CoinPositions.Length);
    }

    private static Panel CreatePart(string name) => new() { Picture = $"jar/{name}", Size = (300, 340), Y = JarY };

    /// <summary>Adds a coin behind the other coins in the jar.</summary>
    /// <param name="index">The index of the coin's position in <see cref="CoinPositions"/>.</param>
    private Panel AddCoin(int index)
    {
        // The rotation looks random, but is always the same.
        var rotation = index * 47 % 60 - 30;
        var coin = new Panel { Picture = "jar/coin", Size = (CoinSize, CoinSize), Position = CoinPositions[index], Rotation = rotation };
        coin.SetParent(coins, keepWorldPosition: false, 0);
        return coin;
    }

    /// <summary>Lets a coin fall to its position.</summary>
    /// <param name="disappears">Whether to remove the coin when it has landed, because the jar already shows a coin at that position.</param>
    private void DropCoin(int index, bool disappears)
    {
        var coin = AddCoin(index);
        var target = coin.Position;
        coin.Position = (target.X * 0.4f, 260);
        coin.MoveXTo(target.X, FallDuration).Ease(Ease.QuadIn);
        var fall = coin.MoveYTo(target.Y, FallDuration).Ease(Ease.BounceOut);
        if (disappears) fall.Then(coin.Destroy);
        coin.After(FallDuration * 0.4f, static () => Sound.Instance?.Play(Sound.Others.GetCoin, 1));
    }
}
