namespace Quillet.Game;

/// <summary>Shows the rewards that the player gets, with two or three of them in each row.</summary>
public class RewardGrid : Column
{
    private const float Gap = 20;
    private const float NarrowGap = 12;

    public RewardGrid(params Reward[] rewards)
    {
        FitWidth = true;
        FitHeight = true;
        Spacing = Gap;
        Show(rewards);
    }

    /// <summary>Creates a single row for up to four rewards. Its height doesn't depend on their number.</summary>
    public static Node CreateRow(IReadOnlyList<Reward> rewards)
    {
        var width = (Card.InnerWidth - NarrowGap * (rewards.Count - 1)) / rewards.Count;
        return new Row
        {
            FitWidth = true, FitHeight = true, Spacing = NarrowGap,
            Children = [.. rewards.Select(reward => CreateField(reward, width, isWide: false))],
        };
    }

    /// <summary>Replaces the rewards.</summary>
    public void Show(IReadOnlyList<Reward> rewards)
    {
        DestroyChildrenNow();
        var columns = rewards.Count is 3 or > 4 ? 3 : 2;
        var width = (Card.InnerWidth - Gap * (columns - 1)) / columns;
        foreach (var line in rewards.Chunk(columns))
        {
            Add(new Row
            {
                FitWidth = true, FitHeight = true, Spacing = Gap,
                Children = [.. line.Select(reward => CreateField(reward, width, isWide: columns == 2))],
            });
        }
    }

    /// <summary>Creates the field for one reward. A wide field has the text beside the icon, and a narrow one has the text below the icon.</summary>
    private static Node CreateField(Reward reward, float width, bool isWide)
    {
        Picture background = reward.Tone == Theme.Gold ? "ui/panel-cream" : "ui/panel-blue";
        var icon = new Panel { Picture = reward.Icon, Size = (74, 74) };
        var text = new Label
        {
            Text = reward.Text, TextSize = isWide ? Theme.Heading : Theme.Body, Color = reward.Tone.Dark,
        };
        var maxTextWidth = isWide ? width - icon.Size.X - 40 : width - 16;
        if (text.TextExtent.X > maxTextWidth)
        {
            // Some rewards show words instead of a number. Such a text is shrunk to fit and may take two lines.
            text.Size = (maxTextWidth, isWide ? 80 : 60);
            text.MinTextSize = Theme.Small;
            text.Wrap = reward.Text.Contains(' ');
            text.BalanceLines = true;
        }
        return isWide
            ? new Row { Picture = background, Size = (width, 112), Spacing = 12, Children = [icon, text] }
            : new Column { Picture = background, Size = (width, 150), Spacing = 2, Children = [icon, text] };
    }
}

/// <summary>One thing that the player gets, such as <c>new Reward("ui/icon-coin", "+25", Theme.Gold)</c>.</summary>
public sealed record Reward(Picture Icon, string Text, Tone Tone);
