namespace Quillet.Game;

/// <summary>The page of the calendar with all stones. Stones that the player hasn't unlocked yet are dark.</summary>
public sealed class StonesPage : Node
{
    private const int StonesPerRow = 5;

    /// <param name="onClick">Called with the stone's number when the player clicks a stone.</param>
    public StonesPage(Action<int> onClick) : base("Stones")
    {
        for (var i = 0; i < Stone.All.Count; i++)
        {
            var stone = Stone.All[i];
            Add(new Button
            {
                Name = stone.Name, Picture = stone.Picture, Size = (104, 104), Click = () => onClick(stone.Number),
                Position = ((i % StonesPerRow - 2) * 112, -(i / StonesPerRow) * 112),
            });
        }
    }

    public void ShowUnlocked(int count)
    {
        for (var i = 0; i < Children.Count; i++) Children[i].Color = i < count ? Color.White : new(0.55f, 0.6f, 0.72f, 0.55f);
    }
}
