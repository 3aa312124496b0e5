namespace Quillet.Game;

/// <summary>A coin in the air. Whoever sends it decides its way.</summary>
public sealed class RubyFly : Component
{
    private const float Bend = -0.4f;

    public static Node Make() => new Panel("RubyFly") { Picture = "ui/icon-coin", Size = (52, 52), Components = [new RubyFly()] };

    /// <summary>Sends one in a curve from place to place in the world, and fades it there.</summary>
    public static void Send(Node layer, Vec2 start, Vec2 end, float seconds)
    {
        var coin = layer.Add(Make());
        coin.WorldPosition = start;
        coin.FollowInWorld([CUtils.GetMiddlePoint(start, end, Bend), end], seconds).Ease(Ease.QuadInOut);
        coin.Get<RubyFly>()!.DelayDestroy(seconds);
        Sound.instance?.Play(Sound.Others.GetCoin, 1);
    }

    /// <summary>Lets it fade after so many seconds.</summary>
    public void DelayDestroy(float time) => After(time, () => Node.FadeTo(0, 0.1f).Then(Node.Destroy));
}
