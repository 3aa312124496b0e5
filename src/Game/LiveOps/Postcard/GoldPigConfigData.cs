namespace Quillet.Game;

/// <summary>The postcards of the event and their levels.</summary>
public sealed class GoldPigConfigData
{
    public PostCardLevel? GetLevel(int level) => null;
    public PostCard? GetPostCardByAllLevel(int level) => null;
}

/// <summary>Where a level stands among the postcards.</summary>
public sealed class PostCardLevel
{
    public int PostCardIndex;
    public int LevelIndex;
}

public sealed class PostCard
{
    /// <summary>The name of its picture.</summary>
    public string Background = "";
}
