namespace Quillet.Game;

/// <summary>Lets developers change the player's coins and newest level when a scene opens.</summary>
public sealed class DevelopmentOnly : Component
{
    private static readonly PerStage<bool> LettersShownPerStage = new();
    private static readonly PerStage<bool> TestUrlPerStage = new(static () => true);
    private static readonly PerStage<bool> TestLibraryPerStage = new();

    /// <summary>Whether the cells of the crossword show their letters from the start.</summary>
    public static bool LettersShown { get => LettersShownPerStage.Value; set => LettersShownPerStage.Value = value; }

    // The switches `IsTestUrl` and `IsTestLibrary` have no effect, because no code reads them.
    public static bool IsTestUrl { get => TestUrlPerStage.Value; set => TestUrlPerStage.Value = value; }
    public static bool IsTestLibrary { get => TestLibraryPerStage.Value; set => TestLibraryPerStage.Value = value; }

    /// <summary>
    /// Whether the coins, the level and the other values of this component are applied when the scene opens. Values that are null change nothing.
    /// </summary>
    public bool AppliesValues { get; init; }

    public int? Coins { get; init; }
    public int? World { get; init; }
    public int? SubWorld { get; init; }
    public int? Level { get; init; }
    public bool ShowsLetters { get; init; }
    public bool UsesTestConfig { get; init; }
    public bool UsesTestWords { get; init; }

    protected override void OnCreate()
    {
        if (!AppliesValues) return;
        if (Coins is { } coins) Data.CurrencyData.SetBalance(coins);
        if (World is not null || SubWorld is not null || Level is not null) TestLevel.Unlock(World, SubWorld, Level);
        LettersShown |= ShowsLetters;
        IsTestUrl |= UsesTestConfig;
        IsTestLibrary |= UsesTestWords;
    }
}
