namespace Quillet.Game;

// Coins on cells. The player gets a coin by finding the word on whose letter it lies, and loses the coin when a hint reveals that letter.
public sealed partial class Cell
{
    /// <summary>Puts a coin on the cell.</summary>
    /// <param name="delayPerLetter">Additional seconds for each letter before this one in the word, so that the coins appear one after another.</param>
    /// <param name="startDelay">Seconds before the coin of the first letter appears.</param>
    public void ShowCoin(float delayPerLetter, float startDelay)
    {
        isCoin = true;
        StartCoroutine(ShowCoinAfterDelay(cellIndex, delayPerLetter, startDelay));
    }

    /// <summary>Marks the letter as found by the player, who gets the coin if there is one.</summary>
    /// <param name="letterIndex">The letter's position in the found word. Coins of later letters fly off later.</param>
    public void SetShown(int letterIndex)
    {
        isShown = true;
        if (!isCoin) return;
        isCoin = false;
        StartCoroutine(RubyFly.Collect(letterIndex, ReleaseCoin, rubyBalance));
    }

    /// <summary>Marks the letter as revealed by a hint. A coin on it is lost.</summary>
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

    /// <summary>Replaces the coin on the cell with a flying one.</summary>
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
