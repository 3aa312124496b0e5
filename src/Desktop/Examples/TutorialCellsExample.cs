/*
 * Plays an endless demonstration with one `GuideCell` per letter. `CreateCell` gives each
 * component its own label, coin and tile, and the three nodes that the cells share. The coroutine
 * `Animate` then fills in all cells but the last, reveals the last one with a hint, and clears
 * them for the next round.
 */
using static Quillet.Engine.Theme;

namespace Quillet.Desktop;

/// <summary>Shows the cells of a tutorial: letters fly into them, and then a hint reveals the last letter.</summary>
internal static class TutorialCellsExample
{
    /// <summary>
    /// Must have at least one letter, because `Animate` takes the last cell.
    /// </summary>
    private const string Word = "QUILL";

    public static Node Create()
    {
        var wordPreview = new Node("Word") { Y = 190 };
        var flightNode = new Node("Air");
        var coinIcon = new Panel { Picture = "ui/icon-coin", Size = (60, 60), Position = (240, 250) };
        // `ToArray` creates the cells once. Without it, each pass over the query would create new
        // ones, and the row would show other cells than those that are animated.
        var cells = Word.Select((letter, i) => CreateCell($"{letter}", i)).ToArray();
        var row = new Row { FitWidth = true, FitHeight = true, Spacing = 10, Children = [.. cells.Select(static cell => cell.Node)] };
        return new Panel
        {
            Picture = "ui/card-plain", Size = (640, 700),
            Children = [row, wordPreview, coinIcon, flightNode],
            Components = [new CoroutineOnStart(() => Animate(cells, wordPreview))],
        };

        GuideCell CreateCell(string letter, int index)
        {
            var text = new Label { TextSize = 60, Color = Ink };
            var coin = new Panel { Picture = "ui/icon-coin", Size = (50, 50), Active = false };
            var tile = new Panel { Picture = "ui/cell-body", Color = Green, Anchor = Anchor.Fill, Active = false };
            var cell = new GuideCell
            {
                Letter = letter, cellIndex = index, letterText = text, Coin = coin, AnswerImage = tile,
                TextPreviewTrans = wordPreview, rubyBalance = coinIcon, flyMidTrans = flightNode,
            };
            // The panel becomes the node of the component `cell`.
            _ = new Panel { Picture = "ui/cell-empty", Size = (96, 96), Children = [tile, coin, text], Components = [cell] };
            return cell;
        }
    }

    private static IEnumerator<Wait> Animate(GuideCell[] cells, Node wordPreview)
    {
        while (true)
        {
            // For "QUILL", this covers the indexes 0 to 3. Index 4 is left for the hint.
            foreach (var cell in cells[..^1]) cell.AnswerAnimate(cell.cellIndex);
            yield return Wait.Seconds(0.9f);
            cells[^1].ShowHint(wordPreview);
            yield return Wait.Seconds(3);
            foreach (var cell in cells)
            {
                // Each round needs hidden texts and inactive tiles, the state in which
                // `CreateCell` leaves the tiles.
                cell.HideText();
                cell.AnswerImage.Active = false;
            }
            yield return Wait.Seconds(0.5f);
        }
    }
}
