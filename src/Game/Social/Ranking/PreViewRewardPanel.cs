/*
 * Builds a dialog with one row per group of ranks, by pairing the fixed texts for the places with
 * the shared table of rewards. Nothing is loaded or claimed here.
 */
using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>Shows the reward for each rank in the weekly ranking.</summary>
public sealed class PreViewRewardPanel : Dialog
{
    /// <summary>The ranks that get the same reward, in the order of <see cref="RankRewards.All"/>.</summary>
    private static readonly string[] Places = ["1", "2", "3", "4 to 10", "11 to 100", "101 to 500", "501 to 1,000", "All others"];

    protected override Node CreateView()
    {
        var rows = new Column { FitHeight = true, Width = Card.InnerWidth, Spacing = 8 };
        // Zip pairs by position and stops at the end of the shorter list, so a new reward needs a
        // text at the same index. CanReward skips empty or invalid rewards, and also ensures that
        // the parsed list has a first prize to read.
        foreach (var (place, reward) in Places.Zip(RankRewards.All))
            if (RankData.CanReward(reward)) rows.Add(CreateRow(place, Prize.Parse(reward)[0]));
        return new Card("Rewards", Theme.Coral)
        {
            Close = ClickClose, Spacing = 20,
            Children = [new Paragraph("On Monday the reward for your place will be waiting in your inbox.") { TextSize = Theme.Small }, rows],
        };
    }

    /// <summary>
    /// Shows a single prize: if a reward contains several, the caller passes just the first.
    /// </summary>
    private static Panel CreateRow(string place, Prize prize) => new()
    {
        Picture = "ui/row", Color = "#fff0d2", Size = (Card.InnerWidth, 66),
        Children = [
            new Label { Text = place, TextSize = Theme.Body, Color = Theme.Ink, Align = Align.Left, Anchor = Left, Pivot = (0, 0.5f), X = 28 },
            new Panel { Picture = prize.Icon, Size = (46, 46), Anchor = Right, X = -196 },
            new Label
            {
                Text = prize.Text, TextSize = Theme.Small + 2, Color = "#94500a", Align = Align.Left,
                Anchor = Right, Pivot = (0, 0.5f), X = -162, Size = (146, 40), MinTextSize = 16,
            },
        ],
    };
}
