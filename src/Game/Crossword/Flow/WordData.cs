namespace Quillet.Game;

/// <summary>The levels that are loaded now.</summary>
public sealed class WordData : IData
{
    /// <summary>The sub-world of the word game that is being played.</summary>
    public SubWorld? GameNormalSubWorld { get; set; }
    /// <summary>Its harder levels, if there are any.</summary>
    public SubWorld? GameHardSubWorld { get; set; }

    public void Initilize() { }
}
