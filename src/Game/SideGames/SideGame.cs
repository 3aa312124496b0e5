using Quillet.Game.Bowl;
using Quillet.Game.Tiles;

namespace Quillet.Game.SideGames;

/// <summary>
/// The base class of the puzzle games, of which a different one is open each week. To add a game, derive a class from this one and add it to
/// <see cref="Shipped"/>.
/// </summary>
public abstract partial class SideGame : Puzzle
{
    /// <summary>The built-in puzzle games. Unlike <see cref="All"/>, this also works without a running <see cref="Stage"/>.</summary>
    public static IReadOnlyList<SideGame> Shipped { get; } =
    [
        new TilesGame(),
        new MemoryGame(),
        new PairsGame(),
        new BowlGame(),
        new Blocks.BlocksGame(),
    ];

    private static readonly PerStage<List<SideGame>> GamesOfStage = new(static () => [.. Shipped]);

    public static List<SideGame> All => GamesOfStage.Value;

    /// <summary>The puzzle game that is being played. Outside a level, this is the game of this week.</summary>
    public static new SideGame? Current => Hub.CurrentRun?.Game ?? FindByPlayMode(Hub.PlayMode);

    public static SideGame? FindByPlayMode(int playMode)
    {
        foreach (var game in All)
            if (game.PlayMode == playMode) return game;
        return null;
    }

    protected static AdditionalGameManager Hub => AppFacade.Instance.AdditionalGameManager;

    // ---- identity ----

    /// <summary>The number of the game in all tables. See <see cref="SideGameId"/>.</summary>
    public abstract int PlayMode { get; }

    /// <summary>The name of the game on the command line and in file names of pictures.</summary>
    public abstract string Name { get; }

    // ---- levels and pages ----

    /// <summary>The name of the table that contains the game's levels.</summary>
    public abstract string LevelSheet { get; }

    /// <summary>The name of the page that shows the game's map.</summary>
    public virtual string StartPage => "UITileGameStart";

    /// <summary>The name of the page that sells a helper, such as undo, when the player has none left.</summary>
    public virtual string OfferPage => "UITilePropPack";

    /// <summary>The name of the page that opens when the player has won all levels, or when the game has closed.</summary>
    public virtual string EndPage => "UITileGameAllLevelFinish";

    /// <summary>Returns whether the level's board exists and can be played.</summary>
    public virtual bool HasBoard(TileLevelConfig_Data row) => true;

    /// <summary>Whether the player can play a won level again.</summary>
    public virtual bool CanReplay => false;

    /// <summary>
    /// Whether the game remembers how often the player has continued a level after a loss, even if the player gives up and tries the level again later.
    /// </summary>
    public virtual bool KeepsPlayOnCounts => false;

    // ---- maps ----

    /// <summary>The picture on the button that opens the game.</summary>
    public virtual Picture MapButtonPicture => $"journey/door-{Name}";

    /// <summary>A drawing that explains the rules.</summary>
    public Picture RulesPicture => $"journey/rules-{Name}";

    // The ids of texts: the rules, the first tutorial, and the message after the last level.
    public abstract int RulesTextId { get; }
    public abstract int StartTextId { get; }
    public virtual int? EndTextId => null;

    /// <summary>An additional way to play, with its own button on the start page. Null if the game has only levels.</summary>
    public virtual (Picture Icon, string Name, Action Play)? ExtraMode => null;

    /// <summary>Called when the player enters the puzzle games. Loads what would otherwise delay the first level.</summary>
    public virtual void WarmUp() { }

    /// <summary>Opens the page on which the player plays a level.</summary>
    public abstract void OpenLevelPage(LevelRun run);
}
