/*
 * Lays out rewards as a column of rows and rebuilds them whenever Show is called, which the
 * constructor does once itself. Show picks the number of columns from the reward count, and Field
 * derives each field's width and shape from that number.
 */
namespace Quillet.Game;

/// <summary>What the player gets: one or two wide fields, or rows of smaller ones.</summary>
public class Rewards : Column
{
    private const float Gap = 20;

    public Rewards(params Reward[] rewards)
    {
        (FitWidth, FitHeight, Spacing) = (true, true, Gap);
        Show(rewards);
    }

    public void Show(IReadOnlyList<Reward> rewards)
    {
        // Without this, a second call would append its rows below the old ones.
        DestroyChildrenNow();
        // Four rewards form two rows of two, while five form rows of three and two. A single
        // reward still gets a half-width field, and an empty list adds no rows.
        var columns = rewards.Count is 3 or > 4 ? 3 : 2;
        foreach (var line in rewards.Chunk(columns))
            Add(new Row { FitWidth = true, FitHeight = true, Spacing = Gap, Children = [.. line.Select(reward => Field(reward, columns))] });
    }

    private static Node Field(Reward reward, int columns)
    {
        var gold = reward.Tone == Theme.Gold;
        var (wide, plate) = (columns == 2, (Picture)(gold ? "ui/panel-cream" : "ui/panel-blue"));
        var width = (Card.Inside - Gap * (columns - 1)) / columns;
        var icon = new Panel { Picture = reward.Icon, Size = (74, 74) };
        var text = new Label { Text = reward.Text, TextSize = wide ? Theme.Heading : Theme.Body, Color = reward.Tone.Dark };
        // A name can be longer than a number.
        var room = wide ? width - icon.Size.X - 40 : width - 16;
        // Only text that is too wide gets a fixed size. Beside the icon, 114 of the width is
        // reserved: 74 for the icon and 40 for spacing and edges.
        if (text.TextExtent.X > room) (text.Size, text.BestFitFrom) = ((room, 60), Theme.Small);
        return wide
            ? new Row { Picture = plate, Size = (width, 112), Spacing = 12, Children = [icon, text] }
            : new Column { Picture = plate, Size = (width, 150), Spacing = 2, Children = [icon, text] };
    }
}

/// <summary>One thing that the player gets: <c>new("ui/icon-coin", "+25", Theme.Gold)</c>.</summary>
public sealed record Reward(Picture Icon, string Text, Tone Tone);
