namespace Quillet.Game;

/// <summary>A coin in the air. Whoever sends it decides its way.</summary>
public sealed class RubyFly : Component
{
    private const float Bend = -0.4f;

    public static Node Create() => new Panel("RubyFly") { Picture = "ui/icon-coin", Size = (52, 52), Components = [new RubyFly()] };

    /// <summary>Sends one in a curve from place to place in the world, and fades it there.</summary>
    public static void Send(Node layer, Vec2 start, Vec2 end, float seconds)
    {
        var coin = layer.Add(Create());
        coin.WorldPosition = start;
        coin.FollowPathInWorld([CUtils.GetMiddlePoint(start, end, Bend), end], seconds).Ease(Ease.QuadInOut);
        coin.Get<RubyFly>()!.DelayDestroy(seconds);
        Sound.instance?.Play(Sound.Others.GetCoin, 1);
    }

    /// <summary>
    /// The coin on a letter's square goes to the player. It is owed from the first moment on, so that it is paid even if its flight
    /// never ends.
    /// </summary>
    /// <param name="index">The letter's place in the word. Later ones leave later.</param>
    /// <param name="leave">Takes it from the square into the air.</param>
    public static IEnumerator<Wait> Collect(int index, Func<Node> leave, Node purse)
    {
        var data = Data;
        var money = data.CurrencyData;
        money.AddPending(1);
        data.PropStatisticsData.AddReward(PropStatisticsData.RewardLocation.coin_word, 0, 0, 0, coin: 1, isInGame: 1, data.LevelData.CurrentAbsLevel);
        Node? coin = null;
        try
        {
            yield return Wait.Seconds(index * 0.1f);
            coin = leave();
            yield return Wait.For(coin.MoveInWorldTo((purse.FindDeep("CoinPos") ?? purse).WorldPosition, 0.3f));
            yield return Wait.For(coin.ScaleTo(0, 0.15f));
        }
        finally
        {
            coin.OrNull()?.Destroy();
            money.CreditPending(1);
        }
        Sound.instance?.Play(Sound.Others.GetCoin, 1);
    }

    /// <summary>Lets it fade after so many seconds, also where what it flies over was closed meanwhile.</summary>
    public void DelayDestroy(float time) => Node.FadeTo(0, 0.1f).Delay(time).Then(Node.Destroy);
}
