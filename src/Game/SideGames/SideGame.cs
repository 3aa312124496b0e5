using System.Globalization;
using Quillet.Game.Bowl;
using Quillet.Game.Tiles;

namespace Quillet.Game.SideGames;

/// <summary>
/// One of the puzzle games that take turns by the week. They share levels, hearts, helpers and pages. To add a game, derive a class from this
/// one and list it in <see cref="Shipped"/>.
/// </summary>
public abstract class SideGame : Puzzle
{
    /// <summary>The games that ship. Unlike <see cref="All"/>, this doesn't need a running <see cref="Stage"/>.</summary>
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

    /// <summary>The game in play; outside a level the game of this week.</summary>
    public static new SideGame? Current => Hub.CurrentRun?.Game ?? FindByPlayMode(Hub.PlayMode);

    public static SideGame? FindByPlayMode(int playMode)
    {
        foreach (var game in All)
            if (game.PlayMode == playMode) return game;
        return null;
    }

    protected static AdditionalGameManager Hub => AppFacade.Instance.AdditionalGameManager;

    // ---- identity ----

    /// <summary>The game's number in all tables.</summary>
    public abstract int PlayMode { get; }

    /// <summary>The game's name on the command line and in the names of its pictures.</summary>
    public abstract string Name { get; }

    public override string Scene => SceneNames.Tile;
    public override string? Map => SceneNames.Tile;
    public override string ReportName => $"Tile_{Hub.EventId}";
    public override string MapReportName => ReportName;
    public override int LevelNumber => Hub.PlayingLevel;

    public override bool IsLevelOpen
    {
        get
        {
            var isPageInForeground = PageManager.Instance?.GetCurrentFullPage()?.IsInForeground == true;
            return isPageInForeground && Hub.CurrentRun is { IsPlaying: true };
        }
    }

    /// <param name="level">Name and number: "flip-12".</param>
    public override bool HasLevel(string level) => ParseLevelNumber(level) > 0;

    /// <summary>Opens a test week of this game, and in it the given level as the player's next one.</summary>
    public override void OpenLevel(string level)
    {
        AppFacade.Instance.ActivityManager.OpenTestWeek(PlayMode);
        Hub.JoinActivity();
        var number = Math.Min(ParseLevelNumber(level), Hub.EndLevelId);
        Hub.MaxReachLevel = number;
        Hub.CurLevel = number;
        Hub.EnterScene(Hub.EnterLevel);
    }

    /// <summary>Returns 0 if the text doesn't name a level of this game.</summary>
    private int ParseLevelNumber(string level)
    {
        var prefix = $"{Name}-";
        if (!level.StartsWith(prefix)) return 0;
        return int.TryParse(level.AsSpan(prefix.Length), NumberStyles.None, null, out var number) ? number : 0;
    }

    // ---- levels and pages ----

    /// <summary>The name of the table with the game's levels.</summary>
    public abstract string LevelSheet { get; }

    /// <summary>The page with the game's map.</summary>
    public virtual string StartPage => "UITileGameStart";

    /// <summary>The page that sells a helper when the player has none left.</summary>
    public virtual string OfferPage => "UITilePropPack";

    /// <summary>The page that opens when all levels are won or the week is over.</summary>
    public virtual string EndPage => "UITileGameAllLevelFinish";

    /// <summary>Returns whether the level's board exists and can be played.</summary>
    public virtual bool HasBoard(TileLevelConfig_Data row) => true;

    /// <summary>Whether the player can play levels again that were already won.</summary>
    public virtual bool CanReplay => false;

    /// <summary>Whether the counts of <see cref="TileGameArchive"/> are kept when the player gives a lost level up and tries it again later.</summary>
    public virtual bool KeepsPlayOnCounts => false;

    // ---- maps ----

    /// <summary>The picture on the game's button on the word map.</summary>
    public virtual Picture MapButtonPicture => $"journey/door-{Name}";

    /// <summary>A drawing that explains the rules.</summary>
    public Picture RulesPicture => $"journey/rules-{Name}";

    // Text ids of the rules, the first tutorial, and the message after the last level.
    public abstract int RulesTextId { get; }
    public abstract int StartTextId { get; }
    public virtual int? EndTextId => null;

    /// <summary>Another way to play the game besides its levels. It has its own button on the start page.</summary>
    public virtual (Picture Icon, string Name, Action Play)? ExtraMode => null;

    /// <summary>Called when the scene of the puzzle games opens, so that the game can prepare slow things in advance.</summary>
    public virtual void WarmUp() { }

    /// <summary>Opens the page on which the level is played.</summary>
    public abstract void OpenLevelPage(LevelRun run);
}
