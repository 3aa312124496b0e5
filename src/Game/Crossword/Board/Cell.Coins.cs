namespace Quillet.Game;

// A coin on a cell belongs to whoever finds its word.
public sealed partial class Cell
{
    /// <summary>A coin appears, later for later letters.</summary>
    public void ShowCoin(float delay, float fixDelay)
    {
        isCoin = true;
        StartCoroutine(ShowStar(cellIndex, delay, fixDelay));
    }

    /// <summary>Found by the player: a coin that waits here is theirs. The index is the letter's in the word found.</summary>
    public void SetShown(int index)
    {
        isShown = true;
        if (!isCoin) return;
        isCoin = false;
        StartCoroutine(RubyFly.Collect(index, LetGo, rubyBalance));
    }

    /// <summary>Shown by a hint: a coin that waits here is lost.</summary>
    public void SetHintShown()
    {
        isShown = true;
        isCoin = false;
        DropCoin();
    }

    private IEnumerator<Wait> ShowStar(int index, float delay, float fixDelay)
    {
        yield return Wait.Seconds(fixDelay + delay * index);
        if (isCoin && coinObj is null)
        {
            coinObj = Pool.AllocateGameobject(ObjectPool.coinTag)!;
            SetRectTransform(coinObj, Node);
            (coinObj.Anchor, coinObj.Size) = (Anchor.Center, Vec2.One * (CoinShare * _cellSize));
            coinObj.PunchScale((0.25f, 0.25f), 0.3f, 2);
        }
        Sound.instance?.Play(Sound.Others.CoinWord, 1);
    }

    private Node LetGo()
    {
        DropCoin();
        var coin = rubyFly();
        PutAt(coin, flyMidTrans, Node.WorldPosition);
        coin.ScaleTo(1, 0.3f);
        return coin;
    }

    private void DropCoin()
    {
        if (coinObj is null) return;
        Pool.RecycleGameObj(coinObj);
        coinObj = null;
    }
}
