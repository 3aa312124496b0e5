using System.Globalization;

namespace Quillet.Game.SideGames;

// What is equal in all puzzle games: where they are played, and how testers open a level by its name.
public abstract partial class SideGame
{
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

    /// <param name="level">The name of the game and the number of the level, such as "flip-12".</param>
    public override bool HasLevel(string level) => ParseLevelNumber(level) > 0;

    /// <summary>Opens this game for testing, and starts at the given level.</summary>
    public override void OpenLevel(string level)
    {
        AppFacade.Instance.ActivityManager.OpenTestWeek(PlayMode);
        Hub.JoinActivity();
        var number = Math.Min(ParseLevelNumber(level), Hub.EndLevelId);
        Hub.MaxReachLevel = number;
        Hub.CurLevel = number;
        Hub.EnterScene(Hub.EnterLevel);
    }

    /// <summary>Returns the level's number from a text such as "flip-12". Returns 0 if the text isn't a level of this game.</summary>
    private int ParseLevelNumber(string level)
    {
        var prefix = $"{Name}-";
        if (!level.StartsWith(prefix)) return 0;
        return int.TryParse(level.AsSpan(prefix.Length), NumberStyles.None, null, out var number) ? number : 0;
    }
}
