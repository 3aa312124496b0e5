namespace Quillet.Game;

/// <summary>
/// Base class of everything that can be played: the modes of the word game (<see cref="PlayMode"/>) and the other puzzle games (<see cref="SideGame"/>).
/// It provides their scenes and names, so other code never checks which game is open.
/// </summary>
public abstract class Puzzle
{
    /// <summary>The game of the active scene, or the mode of the word game that was played last.</summary>
    public static Puzzle Current => Stage.Scenes.Active == SceneNames.Tile && SideGame.Current is { } game ? game : PlayMode.Current;

    /// <summary>Returns the game that owns a scene; null if none does.</summary>
    public static Puzzle? FindByScene(string scene) => scene == SceneNames.Tile ? SideGame.Current : PlayMode.FindByScene(scene);

    /// <summary>Returns the game that has a level of that name, such as "b2-4"; null for the classic levels, which only have numbers.</summary>
    public static Puzzle? FindByLevelName(string level) => PlayMode.Shipped.Concat<Puzzle>(SideGame.Shipped).FirstOrDefault(puzzle => puzzle.HasLevel(level));

    /// <summary>Whether the player is playing a level: one is open, and no dialog, lesson, settings page or win screen covers it.</summary>
    public static bool IsPlaying
    {
        get
        {
            if (!Current.IsLevelOpen || DialogController.Instance?.IsDialogShowing() == true) return false;
            return StaticUI.Instance is { halloweenMapLoading.Inloading: false } screen && !screen.HasSomethingShow();
        }
    }

    /// <summary>Whether one of the game's levels is open, not its map.</summary>
    public virtual bool IsLevelOpen => Stage.Scenes.Active == Scene;

    /// <summary>The scene in which levels are played.</summary>
    public abstract string Scene { get; }

    /// <summary>The scene in which levels are chosen.</summary>
    public virtual string? Map => null;

    /// <summary>Creates the scene <see cref="Map"/>; null if the map also belongs to another game, which creates it.</summary>
    public virtual Func<Node>? MapFactory => null;

    /// <summary>The scene that "To the map" opens from a level.</summary>
    public virtual string ExitScene => Map ?? SceneNames.Map;

    /// <summary>Name of the level scene in reports.</summary>
    public abstract string ReportName { get; }

    /// <summary>Name of the map in reports.</summary>
    public virtual string MapReportName => "";

    /// <summary>The number of the level in play, as players and reports see it.</summary>
    public abstract int LevelNumber { get; }

    /// <summary>The music of the game's scenes; null to continue with the current music.</summary>
    public virtual Music.Type? Music => null;

    public virtual bool IsBannerAvailable => false;

    /// <summary>
    /// Returns whether a name that testers use, such as "b2-4" for a garden's level, belongs to one of the game's levels. Also called before the game has
    /// started, to check the command line.
    /// </summary>
    public virtual bool HasLevel(string level) => false;

    /// <summary>Opens a level by the name that <see cref="HasLevel"/> accepts.</summary>
    public virtual void OpenLevel(string level) { }
}
