namespace Quillet.Game;

/// <summary>The levels that are loaded now.</summary>
public sealed class WordData : IData
{
    /// <summary>Harder levels for all worlds, if there are any.</summary>
    public ClassicWordLib? AttatchWordLib { get; set; }
    public ButterFlyWordLib? HalloweenWordLib { get; set; }
    /// <summary>The sub-world of the word game that is being played.</summary>
    public SubWorld? GameNormalSubWorld { get; set; }
    /// <summary>Its harder levels, if there are any.</summary>
    public SubWorld? GameHardSubWorld { get; set; }
    /// <summary>The postcard that is being played.</summary>
    public SubWorld? GoldPigSubWold { get; set; }
    public GameLevel? DailyGamelevel { get; set; }
    public Chapter? GameButterflySubWorld { get; set; }

    public void Initilize() { }
}
