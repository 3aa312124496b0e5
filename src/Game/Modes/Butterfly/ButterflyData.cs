namespace Quillet.Game;

/// <summary>The levels and rules of the butterfly mode.</summary>
public sealed class ButterflyData : IData
{
    /// <summary>Without levels the mode never opens.</summary>
    private const int Never = 1_000_000;

    /// <summary>The level of the word game from which on the mode is open.</summary>
    public int UnlockLevel { get; } = Never;
    public int FirstUnlockLevel { get; } = Never;
    public List<ButterflySubworldData> Subworlds { get; } = [];

    public ButterflySubworldData? GetSubworld(int index) => Subworlds.ElementAtOrDefault(index);

    public void Initilize() { }
}

public sealed class ButterflySubworldData
{
    public int levelCount;
}
