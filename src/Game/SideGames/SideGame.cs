using System.Globalization;
using Quillet.Game.Bowl;
using Quillet.Game.Tiles;

namespace Quillet.Game.SideGames;

/// <summary>
/// One of the puzzle games that take turns by the week. Levels, hearts, props and pages are shared: a game only brings its
/// play, as a file and an entry in <see cref="shipped"/>.
/// </summary>
public abstract class SideGame : Puzzle
{
    private static readonly SideGame[] shipped =
    [
        new TilesGame(),
        new MemoryGame(),
        new PairsGame(),
        new BowlGame(),
        new Blocks.BlocksGame(),
    ];

    private static readonly PerStage<List<SideGame>> all = new(static () => [.. shipped]);

    public static List<SideGame> All => all.Value;

    /// <summary>Those that ship, also before the game begins.</summary>
    public static IReadOnlyList<SideGame> Shipped => shipped;

    /// <summary>The game that is played, or that of this week.</summary>
    public static new SideGame? Current => Hub.CurrentRun?.Game ?? FindByPlayMode(Hub.PlayMode);

    /// <summary>By its number.</summary>
    public static SideGame? FindByPlayMode(int playMode)
    {
        foreach (var game in All)
            if (game.PlayMode == playMode) return game;
        return null;
    }

    protected static AdditionalGameManager Hub => AppFacade.Instance.AdditionalGameManager;

    // ---- what it is ----

    /// <summary>Its number in all tables.</summary>
    public abstract int PlayMode { get; }
    /// <summary>Its name on the command line.</summary>
    public abstract string Name { get; }

    public override string Scene => SceneNames.Tile;
    public override string? Map => SceneNames.Tile;
    public override string ReportName => $"Tile_{Hub.EventId}";
    public override string MapReportName => ReportName;
    public override int LevelNumber => Hub.PlayingLevel;
    public override bool IsLevelOpen => Hub.CurrentRun is { IsPlaying: true } && PageManager.Instance?.GetCurrentFullPage()?.IsInForeground == true;

    /// <summary>"flip-12"</summary>
    public override bool HasLevel(string level) => Number(level) > 0;

    /// <summary>Opens it as the player's next one, as if it were a week of that game.</summary>
    public override void OpenLevel(string level)
    {
        AppFacade.Instance.ActivityManager.OpenTestWeek(PlayMode);
        Hub.JoinActivity();
        Hub.CurLevel = Hub.MaxReachLevel = Math.Min(Number(level), Hub.EndLevelId);
        Hub.EnterScene(Hub.EnterLevel);
    }

    private int Number(string level) =>
        level.StartsWith($"{Name}-") && int.TryParse(level.AsSpan(Name.Length + 1), NumberStyles.None, null, out var number) ? number : 0;

    // ---- its levels and pages ----

    /// <summary>The table of its levels.</summary>
    public abstract string LevelSheet { get; }

    public virtual string StartPage => "UITileGameStart";
    /// <summary>Offers a prop that is used up.</summary>
    public virtual string OfferPage => "UITilePropPack";
    /// <summary>Tells that all levels are done.</summary>
    public virtual string EndPage => "UITileGameAllLevelFinish";

    /// <summary>Whether the level's board is there and can be played.</summary>
    public virtual bool HasBoard(TileLevelConfig_Data row) => true;

    /// <summary>Whether levels that were passed can be played again.</summary>
    public virtual bool CanReplay => false;
    /// <summary>Whether a level still knows how often it was lost when it was given up in between.</summary>
    public virtual bool KeepsPlayOnCounts => false;

    // ---- what the journey shows of it ----

    /// <summary>Stands on its door on the word map.</summary>
    public virtual Picture MapButtonPicture => $"journey/door-{Name}";
    /// <summary>Shows its rules without a word.</summary>
    public Picture RulesPicture => $"journey/rules-{Name}";
    /// <summary>Numbers of texts: its rules, the first guide, and the words after the last level.</summary>
    public abstract int RulesTextId { get; }
    public abstract int StartTextId { get; }
    public virtual int? EndTextId => null;

    /// <summary>Another way to play it, beside its levels: a sign on the start page.</summary>
    public virtual (Picture Sign, string Name, Action Play)? ExtraMode => null;

    /// <summary>The player has come to its islands: what takes long to begin can begin now.</summary>
    public virtual void WarmUp() { }

    /// <summary>Shows the level, by a page, or by a page and a scene that goes with it.</summary>
    public abstract void OpenLevelPage(LevelRun run);
}
