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
    public static Puzzle? Of(string scene) => scene == SceneNames.Tile ? SideGame.Current : PlayMode.Of(scene);

    /// <summary>Where its levels are played.</summary>
    public abstract string Scene { get; }
    /// <summary>Where they are chosen.</summary>
    public virtual string? Map => null;

    /// <summary>What reports call the two.</summary>
    public abstract string ReportName { get; }
    public virtual string MapReportName => "";

    /// <summary>What players and reports call the level in play.</summary>
    public abstract int LevelNumber { get; }

    /// <summary>None leaves on what is playing.</summary>
    public virtual Music.Type? Music => null;

    public virtual bool BannerIsAvailable => false;
}
