namespace Quillet.Game.SideGames;

/// <summary>
/// One of the levels in the progress display above a question: a round marker on a line. The line begins at the first level of the map and
/// ends at the last.
/// </summary>
public sealed class ProgressNode : Node
{
    public const float NodeWidth = 98;
    private const float LineThickness = 10, LineY = 16;

    private readonly Panel lineBefore = CreateHalfLine(-1), lineAfter = CreateHalfLine(1), marker = new() { Y = LineY };
    private readonly Label levelText = new() { TextSize = Theme.Small, Color = Theme.SoftInk, Size = (NodeWidth, 30), Y = -42 };
    private readonly Caption number = new("", 34, Theme.Gold) { Size = (70, 50), MinTextSize = 18, Y = 1 };

    public ProgressNode()
    {
        Size = (NodeWidth, 116);
        marker.Add(number);
        foreach (var part in new Node[] { lineBefore, lineAfter, marker, levelText }) Add(part);
    }

    /// <param name="level">The level that this node shows. The node is hidden if the map has no such level.</param>
    /// <param name="playingLevel">The level that the question is about.</param>
    /// <param name="lastLevel">The last level of the map.</param>
    public void Show(int level, int playingLevel, int lastLevel)
    {
        Active = level >= 1 && level <= lastLevel;
        var isPlaying = level == playingLevel;
        levelText.Text = $"Lv.{level}";
        levelText.Color = isPlaying ? Theme.Ink : Theme.SoftInk;
        lineBefore.Active = level != 1;
        lineBefore.Color = GetLineColor(isReached: level <= playingLevel);
        lineAfter.Active = level != lastLevel;
        lineAfter.Color = GetLineColor(isReached: level < playingLevel);
        marker.Picture = level.CompareTo(playingLevel) switch { 0 => "ui/node-current", < 0 => "ui/node-passed", _ => "ui/node-locked" };
        marker.Size = isPlaying ? (86, 86) : (46, 46);
        number.Text = isPlaying ? $"{level}" : "";
    }

    private static Color GetLineColor(bool isReached) => isReached ? Theme.Coral : "#d5dde6";
    /// <param name="side">-1 for the left half, 1 for the right one.</param>
    private static Panel CreateHalfLine(int side) => new() { Size = (NodeWidth / 2, LineThickness), Position = (side * NodeWidth / 4, LineY) };
}
