namespace Quillet.Game;

/// <summary>
/// Whatever is played in this house: a way to play the word game (<see cref="PlayMode"/>) or one of the other puzzle games
/// (<see cref="SideGame"/>). It answers for its places and its names, so that nobody has to ask which game is open.
/// </summary>
public abstract class Puzzle
{
    /// <summary>The one of the open scene, or the word game that was played last.</summary>
    public static Puzzle Current => Stage.Scenes.Active == SceneNames.Tile && SideGame.Current is { } game ? game : PlayMode.Current;

    /// <summary>The one to which a scene belongs; none for those that belong to none.</summary>
    public static Puzzle? FindByScene(string scene) => scene == SceneNames.Tile ? SideGame.Current : PlayMode.FindByScene(scene);

    /// <summary>The one with a level of that name, such as "b2-4"; none for the road, whose levels are numbers.</summary>
    public static Puzzle? FindByLevelName(string level) => PlayMode.Shipped.Concat<Puzzle>(SideGame.Shipped).FirstOrDefault(puzzle => puzzle.HasLevel(level));

    /// <summary>
    /// Whether the player is playing just now, for whoever counts seconds: a level is open, and no dialog, lesson, settings or
    /// win lies before it. While the window is away, nothing is counted anyway.
    /// </summary>
    public static bool IsPlaying => Current.IsLevelOpen && DialogController.instance?.IsDialogShowing() != true
        && StaticUI.Instance is { halloweenMapLoading.Inloading: false } screen && !screen.HasSomethingShow();

    /// <summary>Whether one of its levels is open, and not its map.</summary>
    public virtual bool IsLevelOpen => Stage.Scenes.Active == Scene;

    /// <summary>Where its levels are played.</summary>
    public abstract string Scene { get; }
    /// <summary>Where they are chosen.</summary>
    public virtual string? Map => null;
    /// <summary>Makes that place; none if it belongs to another puzzle, too.</summary>
    public virtual Func<Node>? MapFactory => null;
    /// <summary>Where "To the map" leads from a level.</summary>
    public virtual string ExitScene => Map ?? SceneNames.Map;

    /// <summary>What reports call the two.</summary>
    public abstract string ReportName { get; }
    public virtual string MapReportName => "";

    /// <summary>What players and reports call the level in play.</summary>
    public abstract int LevelNumber { get; }

    /// <summary>None leaves on what is playing.</summary>
    public virtual Music.Type? Music => null;

    public virtual bool IsBannerAvailable => false;

    /// <summary>Whether testers call one of its levels so, as in "b2-4" for a garden's. The program asks before the game begins.</summary>
    public virtual bool HasLevel(string level) => false;
    /// <summary>Opens the level of that name.</summary>
    public virtual void OpenLevel(string level) { }
}
