namespace Quillet.Game;

/// <summary>A gift or sale that the server offers.</summary>
public sealed class RepGiftData
{
    /// <summary>What is in it.</summary>
    public object? Config;
    /// <summary>Seconds that it still lasts.</summary>
    public int Time;
}
