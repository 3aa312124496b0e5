namespace Quillet.Game.SideGames;

/// <summary>A level on the strip over a question: a bead on a line, which begins at the first and ends at the last.</summary>
public sealed class ProgressNode : Node
{
    public const float Wide = 98;
    private const float Thick = 10, Above = 16;

    private readonly Panel before = Half(-1), after = Half(1), bead = new() { Y = Above };
    private readonly Label levelText = new() { TextSize = Theme.Small, Color = Theme.SoftInk, Size = (Wide, 30), Y = -42 };
    private readonly Caption number = new("", 34, Theme.Gold) { Size = (70, 50), MinTextSize = 18, Y = 1 };

    public ProgressNode()
    {
        Size = (Wide, 116);
        bead.Add(number);
        foreach (var part in new Node[] { before, after, bead, levelText }) Add(part);
    }

    /// <param name="end">The last level of the map.</param>
    public void Show(int index, int playing, int end)
    {
        Active = index >= 1 && index <= end;
        var (isPlaying, isFilled) = (index == playing, index <= playing);
        levelText.Text = $"Lv.{index}";
        levelText.Color = isPlaying ? Theme.Ink : Theme.SoftInk;
        (before.Active, after.Active) = (index != 1, index != end);
        (before.Color, after.Color) = (Line(isFilled), Line(index < playing));
        bead.Picture = isPlaying ? "ui/node-current" : isFilled ? "ui/node-passed" : "ui/node-locked";
        bead.Size = isPlaying ? (86, 86) : (46, 46);
        number.Text = isPlaying ? $"{index}" : "";
    }

    private static Color Line(bool isFilled) => isFilled ? Theme.Coral : "#d5dde6";
    private static Panel Half(int side) => new() { Size = (Wide / 2, Thick), Position = (side * Wide / 4, Above) };
}
