namespace Quillet.Game;

/// <summary>
/// Base class for everything that can be played: the modes of the word game (<see cref="PlayMode"/>) and the other puzzle games (<see cref="SideGame"/>).
/// Other code uses its members instead of checking which game is open.
/// </summary>
public abstract class Puzzle
{
    /// <summary>The puzzle game that is open. Otherwise, <see cref="PlayMode.Current"/>.</summary>
    public static Puzzle Current => Stage.Scenes.Active == SceneNames.Tile && SideGame.Current is { } game ? game : PlayMode.Current;

    /// <summary>Returns the game to which a scene belongs; null if there is none.</summary>
    public static Puzzle? FindByScene(string scene) => scene == SceneNames.Tile ? SideGame.Current : PlayMode.FindByScene(scene);

    /// <summary>Returns the game that has a level with this name, such as "b2-4". Returns null for classic levels, which only have numbers.</summary>
    public static Puzzle? FindByLevelName(string level) => PlayMode.Shipped.Concat<Puzzle>(SideGame.Shipped).FirstOrDefault(puzzle => puzzle.HasLevel(level));

    /// <summary>Whether the player is playing a level now. False while a dialog, a tutorial, the settings or the win screen covers the level.</summary>
    public static bool IsPlaying
    {
        get
        {
            if (!Current.IsLevelOpen || DialogController.Instance?.IsDialogShowing() == true) return false;
            return StaticUI.Instance is { halloweenMapLoading.Inloading: false } screen && !screen.HasSomethingShow();
        }
    }

    /// <summary>Whether one of the game's levels is open. False on the game's map.</summary>
    public virtual bool IsLevelOpen => Stage.Scenes.Active == Scene;

    /// <summary>The scene in which levels are played.</summary>
    public abstract string Scene { get; }

    /// <summary>The map on which the player chooses a level; null if the game has no map of its own.</summary>
    public virtual string? Map => null;

    /// <summary>Creates the scene <see cref="Map"/>. Null if another game has the same map and creates it.</summary>
    public virtual Func<Node>? MapFactory => null;

    /// <summary>The scene that the button "To the map" opens during a level.</summary>
    public virtual string ExitScene => Map ?? SceneNames.Map;

    /// <summary>The name of the level scene in reports.</summary>
    public abstract string ReportName { get; }

    /// <summary>The name of the map in reports.</summary>
    public virtual string MapReportName => "";

    /// <summary>The number of the current level, as the player and reports see it.</summary>
    public abstract int LevelNumber { get; }

    /// <summary>The music for the game's scenes. If it is null, the current music continues.</summary>
    public virtual Music.Type? Music => null;

    /// <summary>Whether a banner ad can be shown now.</summary>
    public virtual bool IsBannerAvailable => false;

    /// <summary>
    /// Returns whether the game has a level with this name, such as "b2-4". Testers can open levels by these names. Also called before the game has started,
    /// to check the command line.
    /// </summary>
    public virtual bool HasLevel(string level) => false;

    /// <summary>Opens the level with this name. <see cref="HasLevel"/> must have accepted the name.</summary>
    public virtual void OpenLevel(string level) { }
}
