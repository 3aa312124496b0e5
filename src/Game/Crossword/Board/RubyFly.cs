namespace Quillet.Game;

/// <summary>A coin in the air. Whoever sends it decides its way.</summary>
public sealed class RubyFly : Component
{
    public static Node Make() => new Panel("RubyFly") { Picture = "ui/icon-coin", Size = (52, 52), Components = [new RubyFly()] };

    /// <summary>Lets it fade after so many seconds.</summary>
    public void DelayDestroy(float time) => After(time, () => Node.FadeTo(0, 0.1f).Then(Node.Destroy));
}
