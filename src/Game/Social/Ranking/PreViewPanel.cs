/*
 * Builds a dialog from a ranking that was already loaded, so opening it sends no request. The
 * player's own rank stands above the scrollable rows, which the list creates and fills through its
 * two callbacks.
 */
using Quillet.Service;

namespace Quillet.Game;

/// <summary>Shows the complete ranking of last week.</summary>
public sealed class PreViewPanel(ScoreRankDataList list) : Dialog
{
    private const float RowWidth = 486;

    protected override Node CreateView()
    {
        // Bind reads this array by index and shows index + 1 as the rank, so the order of the list
        // decides the ranks: row 0 is rank 1.
        GloInfoCardModel[] rows = [.. list.lastWeekgloInfoList!.OfType<GloInfoCardModel>()];
        var content = new CardList(700)
        {
            List =
            {
                ItemLength = RankRow.RowHeight, CreateItem = static () => new RankGloInfoCard(RowWidth, hasActionButton: false),
                Bind = (index, row) => ((RankGloInfoCard)row).Init(rows[index], index + 1),
            },
        };
        content.List.Count = rows.Length;
        var card = new Card("Last week", Theme.Purple) { Close = ClickClose, Spacing = 20 };
        // New players don't have a rank in last week's ranking.
        if (Data.RankData.Currentweek > 1) card.Add(new Label { Text = GetOwnRank(), TextSize = Theme.Body, Color = Theme.Ink });
        card.Add(content);
        return card;
    }

    private string GetOwnRank()
    {
        // A rank of 0 or less is shown as "1000+", while a positive rank such as 25 is shown as
        // the number itself.
        var rank = list.lastWeekRanking > 0 ? $"{list.lastWeekRanking:N0}" : "1000+";
        return $"{LanguageManager.Get("Common_Text_MyRank")}: {rank}";
    }
}
