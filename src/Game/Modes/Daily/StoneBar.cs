using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>A bar that shows how many stars the player has won in daily puzzles, and how many are needed for the next stone.</summary>
public sealed class StoneBar : Meter
{
    private readonly Caption starsText = new("", Theme.Body, Theme.Gold);
    private readonly Button nextStoneButton;

    /// <param name="onStoneClick">Called when the player clicks the picture of the next stone.</param>
    public StoneBar(Action onStoneClick)
    {
        Name = nameof(Meter);
        Picture = "ui/track-dark";
        BarPicture = "ui/fill-gold";
        Size = (470, 46);
        Add(starsText);
        Add(StarIcon);
        nextStoneButton = Add(new Button { Name = "NextStone", Size = (118, 118), Anchor = Right, X = 10, Click = onStoneClick });
    }

    public Panel StarIcon { get; } = new("Star") { Picture = "ui/icon-star", Size = (108, 108), Anchor = Left, X = -10 };

    public void Show(int stars)
    {
        var unlockedStones = Stone.CountUnlocked(stars);
        var hasAllStones = unlockedStones == Stone.All.Count;
        var requiredStars = Stone.GetRequiredStars(hasAllStones ? unlockedStones : unlockedStones + 1);
        starsText.Text = hasAllStones ? $"{stars:N0}" : $"{stars} / {requiredStars}";
        Value = hasAllStones ? 1 : stars / (float)requiredStars;
        nextStoneButton.Picture = Stone.All[Math.Min(unlockedStones, Stone.All.Count - 1)].Picture;
    }
}
