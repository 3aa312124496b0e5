namespace Quillet.Game;

/// <summary>A coin that flies across the scene.</summary>
public sealed class RubyFly : Component
{
    /// <summary>How far a coin's curved path deviates from the straight line, in world units.</summary>
    private const float PathOffset = -0.4f;

    /// <summary>Seconds between the coins of two neighbouring letters.</summary>
    private const float LetterInterval = 0.1f;

    public static Node Create() => new Panel("RubyFly")
    {
        Picture = "ui/icon-coin", Size = (52, 52), Components = [new RubyFly()],
    };

    /// <summary>Creates a coin that flies along a curve and fades out at the end. Positions are in world units.</summary>
    public static void Send(Node layer, Vec2 start, Vec2 end, float seconds)
    {
        var coin = layer.Add(Create());
        coin.WorldPosition = start;
        coin.FollowPathInWorld([CUtils.GetMiddlePoint(start, end, PathOffset), end], seconds).Ease(Ease.QuadInOut);
        coin.Get<RubyFly>()!.DelayDestroy(seconds);
        Sound.Instance?.Play(Sound.Others.GetCoin, 1);
    }

    /// <summary>
    /// Gives the player a coin from the board, and lets it fly to the coin balance. The coin is stored before the flight, so that closing the game
    /// doesn't lose it.
    /// </summary>
    /// <param name="letterIndex">The letter's position in the word. Coins of later letters start later.</param>
    /// <param name="releaseCoin">Removes the coin from its cell and returns the flying one.</param>
    /// <param name="balance">The display of the player's coins.</param>
    public static IEnumerator<Wait> Collect(int letterIndex, Func<Node> releaseCoin, Node balance)
    {
        var data = Data;
        var currency = data.CurrencyData;
        currency.AddPending(1);
        data.PropStatisticsData.AddReward(PropStatisticsData.RewardLocation.coin_word, coins: 1, isInGame: 1,
            level: data.LevelData.CurrentAbsLevel);
        Node? coin = null;
        try
        {
            yield return Wait.Seconds(letterIndex * LetterInterval);
            coin = releaseCoin();
            var target = balance.FindDeep(CoinBalance.CoinName) ?? balance;
            yield return Wait.For(coin.MoveInWorldTo(target.WorldPosition, 0.3f));
            yield return Wait.For(coin.ScaleTo(0, 0.15f));
        }
        finally
        {
            coin.OrNull()?.Destroy();
            currency.CreditPending(1);
        }
        Sound.Instance?.Play(Sound.Others.GetCoin, 1);
    }

    /// <summary>Fades the coin out after a delay, then destroys it.</summary>
    public void DelayDestroy(float seconds) => Node.FadeTo(0, 0.1f).Delay(seconds).Then(Node.Destroy);
}
