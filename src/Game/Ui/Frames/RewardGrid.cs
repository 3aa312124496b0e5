namespace Quillet.Game;

/// <summary>What the player gets: one or two wide fields, or rows of smaller ones.</summary>
public class RewardGrid : Column
{
    private const float Gap = 20, NarrowGap = 12;

    /// <summary>Of up to four things in one row, which has the same height for three and for four.</summary>
    public static Node CreateRow(IReadOnlyList<Reward> rewards)
    {
        var width = (Card.InnerWidth - NarrowGap * (rewards.Count - 1)) / rewards.Count;
        return new Row { FitWidth = true, FitHeight = true, Spacing = NarrowGap, Children = [.. rewards.Select(reward => Field(reward, width, wide: false))] };
    }

    public RewardGrid(params Reward[] rewards)
    {
        (FitWidth, FitHeight, Spacing) = (true, true, Gap);
        Show(rewards);
    }

    public void Show(IReadOnlyList<Reward> rewards)
    {
        DestroyChildrenNow();
        var columns = rewards.Count is 3 or > 4 ? 3 : 2;
        foreach (var line in rewards.Chunk(columns))
            Add(new Row
            {
                FitWidth = true, FitHeight = true, Spacing = Gap,
                Children = [.. line.Select(reward => Field(reward, (Card.InnerWidth - Gap * (columns - 1)) / columns, columns == 2))],
            });
    }

    private static Node Field(Reward reward, float width, bool wide)
    {
        Picture plate = reward.Tone == Theme.Gold ? "ui/panel-cream" : "ui/panel-blue";
        var icon = new Panel { Picture = reward.Icon, Size = (74, 74) };
        var text = new Label { Text = reward.Text, TextSize = wide ? Theme.Heading : Theme.Body, Color = reward.Tone.Dark };
        // Words can be longer than a number, and take two lines then.
        var room = wide ? width - icon.Size.X - 40 : width - 16;
        if (text.TextExtent.X > room)
            (text.Size, text.MinTextSize, text.Wrap, text.BalanceLines) = ((room, wide ? 80 : 60), Theme.Small, reward.Text.Contains(' '), true);
        return wide
            ? new Row { Picture = plate, Size = (width, 112), Spacing = 12, Children = [icon, text] }
            : new Column { Picture = plate, Size = (width, 150), Spacing = 2, Children = [icon, text] };
    }
}

/// <summary>One thing that the player gets: <c>new("ui/icon-coin", "+25", Theme.Gold)</c>.</summary>
public sealed record Reward(Picture Icon, string Text, Tone Tone);
