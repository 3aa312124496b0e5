namespace Quillet.Game;

/// <summary>Shows in a dialog how many butterflies the player has caught, and how many are needed.</summary>
public sealed class CaughtCount : Row
{
    public CaughtCount(int caught, int target)
    {
        Name = "Count";
        FitWidth = true;
        FitHeight = true;
        Spacing = 16;
        Children = [
            new Panel { Picture = "ui/icon-butterfly", Size = (96, 96) },
            new Label { Text = $"{caught}/{target}", TextSize = 60, Color = Theme.Ink },
        ];
    }
}
