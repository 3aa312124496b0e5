namespace Quillet.Game.SideGames;

/// <summary>Shows a level as a round marker on a line. Several of them show the player's progress above a question.</summary>
public sealed class ProgressNode : Node
{
    private const float NodeWidth = 98;
    private const float LineThickness = 10, LineY = 16;

    private readonly Panel lineBefore = CreateHalfLine(isLeft: true);
    private readonly Panel lineAfter = CreateHalfLine(isLeft: false);
    private readonly Panel marker = new() { Y = LineY };
    private readonly Label levelText = new()
    {
        TextSize = Theme.Small, Color = Theme.SoftInk, Size = (NodeWidth, 30), Y = -42,
    };
    private readonly Caption number = new("", 34, Theme.Gold) { Size = (70, 50), MinTextSize = 18, Y = 1 };

    public ProgressNode()
    {
        Size = (NodeWidth, 116);
        marker.Add(number);
        Add(lineBefore);
        Add(lineAfter);
        Add(marker);
        Add(levelText);
    }

    /// <param name="level">The level that this marker shows. If the map has no such level, the marker is hidden.</param>
    /// <param name="playingLevel">The level that the player is playing.</param>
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
        if (isPlaying) marker.Picture = "ui/node-current";
        else marker.Picture = level < playingLevel ? "ui/node-passed" : "ui/node-locked";
        marker.Size = isPlaying ? (86, 86) : (46, 46);
        number.Text = isPlaying ? $"{level}" : "";
    }

    private static Color GetLineColor(bool isReached) => isReached ? Theme.Coral : "#d5dde6";

    private static Panel CreateHalfLine(bool isLeft)
    {
        const float offset = NodeWidth / 4;
        return new() { Size = (NodeWidth / 2, LineThickness), Position = (isLeft ? -offset : offset, LineY) };
    }
}
