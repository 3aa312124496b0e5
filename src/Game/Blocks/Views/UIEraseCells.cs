/*
 * Shows cleared cells against the target, next to the pieces left. The constructor only builds the
 * row; both labels get their values from Refresh, so it must run before they show anything.
 */
namespace Quillet.Game.Blocks;

/// <summary>Shows how many cells the player has cleared, how many are needed, and how many pieces are left.</summary>
public sealed class UIEraseCells : TargetView
{
    private readonly GameMode_Journey_EraseCellsCount mode;
    private readonly Label countLabel = new("Count") { TextSize = 36, Color = Color.White, Size = (130, 50), MinTextSize = 20 };
    private readonly Label piecesLeftLabel = new("Residue") { TextSize = 36, Color = Color.White, Size = (60, 50) };

    /// <summary>
    /// The mode's PieceColor must be set by now, as reading it throws on null. The icon is chosen
    /// once, here.
    /// </summary>
    public UIEraseCells(GameMode_Journey_EraseCellsCount mode)
    {
        this.mode = mode;
        Name = "EraseCells";
        Picture = "ui/bar";
        Size = (430, 78);
        Add(new Row
        {
            Anchor = Engine.Anchor.Fill, Spacing = 12,
            Children = [
                new Panel { Picture = Cell.GetCellSprite(mode.PieceColor!.Value), Size = (54, 54) }, countLabel,
                new Panel { Size = (3, 44), Color = Color.White.Fade(0.3f) }, new Panel { Picture = "ui/icon-puzzle", Size = (50, 50) }, piecesLeftLabel,
            ],
        });
    }

    public override void Refresh()
    {
        // Extra cells aren't shown: 33 cleared of 30 reads 30/30.
        countLabel.Text = $"{Math.Min(mode.Current, mode.Target)}/{mode.Target}";
        piecesLeftLabel.SetNumber(mode.ResiduePuzzles);
    }
}
