namespace Quillet.Game;

/// <summary>The levels that are currently loaded.</summary>
public sealed class WordData : IData
{
    /// <summary>Harder versions of the classic levels, if the game has any.</summary>
    public ClassicWordLib? AttatchWordLib { get; set; }

    public ButterFlyWordLib? HalloweenWordLib { get; set; }

    /// <summary>The current sub-world of the classic levels.</summary>
    public SubWorld? GameNormalSubWorld { get; set; }

    /// <summary>Harder versions of the levels in the current sub-world, if there are any.</summary>
    public SubWorld? GameHardSubWorld { get; set; }

    /// <summary>The levels of the current postcard.</summary>
    public SubWorld? GoldPigSubWold { get; set; }

    public GameLevel? DailyGamelevel { get; set; }
    public Chapter? GameButterflySubWorld { get; set; }

    public void Initilize() { }
}
