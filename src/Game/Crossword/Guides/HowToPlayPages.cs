/*
 * Builds each help topic as a list of pages, where a page is a picture panel with a paragraph
 * below it. The pictures are either a single icon, a row of icons or coins, or a small scene
 * composed from tiles, letters and a hand at computed positions. Every call creates new nodes, so
 * a caller can put the result straight into its own view.
 */
using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>Creates the pages of the help. Their pictures are drawn with the game's own graphics.</summary>
public static class HowToPlayPages
{
    private const float TileSide = 84;
    /// <summary>
    /// Caps the icons of a short row, which would otherwise grow to the full width of the card.
    /// </summary>
    private const float MaxIconSize = 200;

    /// <summary>The distance of the letters from the centre of the wheel.</summary>
    private const float WheelRadius = 84;

    /// <summary>
    /// The wheel's first text gives the order of the letters around the disc, the second the order
    /// in which the line links them. On the board, the spaces put E and A under the T of CAT, so
    /// the third column holds the crossing word TEA.
    /// </summary>
    public static IReadOnlyList<Node> CreateWordPages() => [
        CreatePage(CreateWheel("CTA", "CAT"), "Swipe over the letters to spell a word."),
        CreatePage(CreateBoard("CAT", "  E", "  A"), "Each word goes to its place. Fill the whole board to win!"),
        CreatePage(
            CreateIcons((Theme.Blue, "ui/shuffle"), (Theme.Gold, "ui/icon-hint"), (Theme.Blue, "ui/icon-search"), (Theme.Green, "ui/icon-sparkles")),
            "Stuck? Mix the letters, or take a hint."),
    ];

    public static IReadOnlyList<Node> CreateSpecialLevelPages() => [
        CreatePage(CreateCoins(4), "Some words hold coins. Find the word, and they are yours."),
        CreatePage(CreatePicture("ui/icon-calendar"), "Every day brings a new puzzle."),
        CreatePage(CreatePicture("ui/icon-butterfly"), "Butterflies hide among the letters. Find words to catch them."),
    ];

    public static IReadOnlyList<Node> CreateBonusWordPages() => [
        CreatePage(CreateIcons((Theme.Coral, "ui/icon-book")), "Words that are not on the board count too. They go into your book."),
        CreatePage(CreatePicture("ui/icon-coin"), "Win the level, and each of them brings a coin."),
    ];

    public static IReadOnlyList<Node> CreatePointsPages() => [
        CreatePage(CreatePicture("ui/icon-glowing-star"), "Every word that you complete brings a point."),
        CreatePage(CreatePicture("ui/icon-fire"), "Find words in a row, without a wrong one between them, and each brings more than the last."),
        CreatePage(CreateIcons((Theme.Coral, "ui/icon-book")), "Bonus words bring points as well."),
    ];

    /// <summary>
    /// The picture hangs from the top of the page: its Y of -160 is half its height of 320, so its
    /// upper edge meets the page's. The text is placed from the bottom in the same way, with 7
    /// units left below it (72 - 130 / 2).
    /// </summary>
    private static Node CreatePage(Node picture, string text) => new("Page")
    {
        Children = [
            new Panel("Picture") { Picture = "ui/panel-blue", Anchor = Top, Size = (Card.InnerWidth, 320), Y = -160, Children = [picture] },
            new Paragraph(text) { Anchor = Bottom, Size = (Card.InnerWidth, 130), Y = 72 },
        ],
    };

    private static Panel CreatePicture(Picture icon) => new() { Picture = icon, Size = (200, 200) };

    private static Row CreateIcons(params ReadOnlySpan<(Tone Tone, Picture Picture)> icons)
    {
        // The icons share the card's width equally, without spacing, so that a row of four still
        // fits.
        var side = Math.Min(Card.InnerWidth / icons.Length, MaxIconSize);
        var row = new Row { FitWidth = true, FitHeight = true };
        foreach (var (tone, icon) in icons)
        {
            var iconPanel = new Panel { Picture = icon, Size = (side * 0.6f, side * 0.6f) };
            row.Add(new Panel { Picture = tone.Round, Size = (side, side), Children = [iconPanel] });
        }
        return row;
    }

    /// <summary>Draws a letter wheel on which a line and a hand link the letters of a word.</summary>
    private static Node CreateWheel(string letters, string word)
    {
        var disc = new Panel("Wheel") { Picture = "ui/wheel", Size = (310, 310) };
        // The line is added first, then the letters, then the hand, so that the line runs behind
        // the letters and the finger lies on top.
        var line = new Line { Thickness = 18, Color = Theme.Coral };
        disc.Add(line);
        // The points follow the word and not the wheel: CAT on the wheel CTA visits the places 0,
        // 2 and 1.
        foreach (var letter in word) line.Points.Add(GetPosition(letter));
        foreach (var letter in letters)
        {
            disc.Add(new Panel
            {
                Picture = "ui/letter-back", Color = Theme.Coral, Size = (78, 78), Position = GetPosition(letter),
                Children = [new Label { Text = $"{letter}", TextSize = 58 }],
            });
        }
        // The hand starts out transparent, so its alpha is set here. Without a call to TapOn it
        // has no target, and its follow callback returns at once, which leaves it at this position
        // beside the word's last letter.
        disc.Add(new GuideHand { Alpha = 1, Size = (110, 110), Position = GetPosition(word[^1]) + (10, -26) });
        return disc;

        Vec2 GetPosition(char letter)
        {
            // The first letter is at the top (90 degrees) and the others follow counterclockwise
            // in equal steps. With three letters, they are at 90, 210 and 330 degrees, or about
            // (0, 84), (-73, -42) and (73, -42). The place comes from the first occurrence in the
            // wheel's text, so the letters there must differ, and the word may use only those.
            var (sin, cos) = MathF.SinCos(MathF.PI / 2 + letters.IndexOf(letter) * MathF.Tau / letters.Length);
            return new Vec2(cos, sin) * WheelRadius;
        }
    }

    /// <summary>Draws a board with a found word in the first row and hidden letters below. A space in the text leaves a gap.</summary>
    private static Node CreateBoard(string found, params ReadOnlySpan<string> hidden)
    {
        var board = new Node("Board");
        for (var column = 0; column < found.Length; column++) board.Add(CreateTile(column, row: 0, found[column]));
        for (var row = 0; row < hidden.Length; row++)
        {
            for (var column = 0; column < hidden[row].Length; column++)
            {
                var isGap = hidden[row][column] == ' ';
                // Row 0 belongs to the found word, so the hidden rows start at 1.
                if (!isGap) board.Add(CreateTile(column, row + 1, letter: null));
            }
        }
        return board;
    }

    /// <summary>Draws a cell of the board with its letter.</summary>
    /// <param name="letter">The letter; null if it is hidden.</param>
    private static Node CreateTile(int column, int row, char? letter)
    {
        // The middle of the board is the second tile of the second row.
        var position = new Vec2((column - 1) * TileSide, (1 - row) * TileSide);
        // Column 0 of row 0 is at (-84, 84) and column 2 of row 2 at (84, -84). Only a board of
        // three by three tiles is therefore centred.
        var tile = new Panel { Picture = "ui/cell-empty", Size = (TileSide, TileSide), Position = position };
        if (letter is null) return tile;
        var back = CellEffects.CreateTile();
        back.Anchor = Fill;
        back.Color = Theme.Coral;
        // The coloured back goes in before the label, because it fills the tile and would
        // otherwise cover the letter.
        tile.Add(back);
        tile.Add(new Label { Text = $"{letter}", TextSize = 56 });
        return tile;
    }

    private static Row CreateCoins(int count)
    {
        var row = new Row { FitWidth = true, FitHeight = true };
        for (var i = 0; i < count; i++)
        {
            var coin = new Panel { Picture = "ui/icon-coin", Size = (52, 52) };
            row.Add(new Panel { Picture = "ui/cell-empty", Size = (TileSide, TileSide), Children = [coin] });
        }
        return row;
    }
}
