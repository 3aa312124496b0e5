namespace Quillet.Game;

// Coins on the board. The player gets a coin by finding the word on which it lies, or with a hint for a single letter. If the multi hint, a bee or a
// butterfly reveals the letter, the coin is lost.
public sealed partial class Cell
{
    /// <summary>The coin's size, as a share of the cell's size.</summary>
    private const float CoinShare = 0.6f;

    /// <summary>The coin that lies on the cell; null if there is none.</summary>
    private Node? placedCoin;

    /// <summary>Puts a coin on the cell.</summary>
    /// <param name="delayPerLetter">Seconds between the coins of two letters, so that they appear one after another.</param>
    /// <param name="startDelay">Seconds before the coin of the first letter appears.</param>
    public void ShowCoin(float delayPerLetter, float startDelay)
    {
        isCoin = true;
        StartCoroutine(ShowCoinAfterDelay(cellIndex, delayPerLetter, startDelay));
    }

    /// <summary>Marks the letter as revealed by a found word or a hint for a single letter. If a coin lies on it, the player gets the coin.</summary>
    /// <param name="letterIndex">The letter's position in the found word; 0 for a hint. The coins of later letters fly off later.</param>
    public void SetShown(int letterIndex)
    {
        isShown = true;
        if (!isCoin) return;
        isCoin = false;
        StartCoroutine(RubyFly.Collect(letterIndex, ReleaseCoin, rubyBalance));
    }

    /// <summary>Marks the letter as revealed by the multi hint, a bee or a butterfly. If a coin lies on it, the coin is lost.</summary>
    public void SetHintShown()
    {
        isShown = true;
        isCoin = false;
        RemoveCoin();
    }

    private IEnumerator<Wait> ShowCoinAfterDelay(int letterIndex, float delayPerLetter, float startDelay)
    {
        yield return Wait.Seconds(startDelay + delayPerLetter * letterIndex);
        if (isCoin && placedCoin is null)
        {
            placedCoin = Pool.AllocateGameobject(ObjectPool.coinTag)!;
            SetRectTransform(placedCoin, Node);
            placedCoin.Anchor = Anchor.Center;
            placedCoin.Size = Vec2.One * (CoinShare * _cellSize);
            placedCoin.PunchScale((0.25f, 0.25f), 0.3f, swings: 2);
        }
        Sound.Instance?.Play(Sound.Others.CoinWord, 1);
    }

    /// <summary>Removes the coin from the cell and returns another one that can fly across the scene.</summary>
    private Node ReleaseCoin()
    {
        RemoveCoin();
        var coin = rubyFly();
        ShowAt(coin, FlyLayer, Node.WorldPosition);
        coin.ScaleTo(1, 0.3f);
        return coin;
    }

    private void RemoveCoin()
    {
        if (placedCoin is null) return;
        Pool.RecycleGameObj(placedCoin);
        placedCoin = null;
    }
}
