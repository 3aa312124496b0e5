/*
 * Builds a strip with the top of last week's ranking, which the parent panel fills through Show
 * each time a ranking arrives. Show keeps the list, so that the button can later pass the same
 * data to the dialog with all rows.
 */
using Quillet.Service;
using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>Shows the best players of last week. A button opens last week's complete ranking.</summary>
public sealed class LastWeekPanel : Panel
{
    private readonly Row bestPlayers = new() { Spacing = 4, Size = (372, 140), X = -2 };
    private ScoreRankDataList? ranking;

    public LastWeekPanel() : base("Panel")
    {
        Picture = "ui/row";
        Color = "#ebe3ff";
        Size = (TallCard.InnerWidth, 144);
        Add(new Label
        {
            Text = "Last\nweek", TextSize = Theme.Small + 2, Color = "#5a2fa8", Align = Align.Left, Anchor = Left, Pivot = (0, 0.5f), X = 22,
        });
        Add(bestPlayers);
        Add(new Button
        {
            Name = "LastWeek", Picture = Theme.Purple.Round, Icon = "ui/forward", IconSize = 34, Size = (76, 76),
            Anchor = Right, X = -48, Click = OpenRanking,
        });
    }

    public void Show(ScoreRankDataList list)
    {
        ranking = list;
        // Show runs again when the ranking is reloaded, so the earlier items have to go first, or
        // the new ones would be added beside them.
        bestPlayers.DestroyChildrenNow();
        // PreviewItem looks up a medal by rank, so there must not be more players than medals. A
        // shorter list just gives fewer items.
        var players = list.lastWeekgloInfoList!.OfType<GloInfoCardModel>().Take(RankRow.Medals.Length);
        foreach (var (index, player) in players.Index()) bestPlayers.Add(new PreviewItem(player, index + 1));
    }

    private void OpenRanking()
    {
        if (ranking is not null) DialogController.Instance?.Open(new PreViewPanel(ranking));
    }
}
