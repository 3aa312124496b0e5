namespace Quillet.Game;

/// <summary>A step of the level race: a disc with the required number of won levels, and the rewards beside it.</summary>
/// <param name="side">-1 to show the rewards on the left, 1 to show them on the right.</param>
public sealed class RaceStop(ActivityItemGearData step, int side, bool isLast) : Node($"Step {step.TargetCount}")
{
    public bool IsWon { get; private set; }

    public void Show(bool isWon)
    {
        IsWon = isWon;
        DestroyChildrenNow();
        if (isLast) Add(new Panel { Picture = "ui/icon-flag", Size = (46, 46), Position = isWon ? (50, 40) : (10, 42) });
        var gifts = Add(new Row
        {
            Picture = "ui/box-20", Color = Theme.Cream.Fade(0.8f), Height = 48, FitWidth = true, Padding = (isWon ? 6 : 18, 0, 14, 0),
            Spacing = 7, Pivot = (side < 0 ? 1 : 0, 0.5f), X = side * 48,
        });
        if (isWon) gifts.Add(new CheckMark(38));
        var alpha = isWon ? 0.55f : 1;
        foreach (var prize in step.Gift.Prizes)
        {
            gifts.Add(new Panel { Picture = prize.Icon, Size = (38, 38), Alpha = alpha });
            gifts.Add(new Label { Text = prize.ShortText, TextSize = 27, Color = Theme.Ink, Alpha = alpha });
        }
        Add(CreateDisc());
    }

    private Panel CreateDisc()
    {
        var number = $"{step.TargetCount}";
        if (IsWon)
            return new() { Picture = "ui/node-current", Size = (84, 84), Children = [new Caption(number, 34, Theme.Gold) { Y = 2 }] };
        return new() { Picture = "ui/disc-white", Size = (72, 72), Children = [new Label { Text = number, TextSize = 27, Color = Theme.Ink }] };
    }
}
