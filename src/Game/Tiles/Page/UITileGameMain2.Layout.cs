namespace Quillet.Game.Tiles;

// Distributes the page's height among the board, the tray and the buttons.
public sealed partial class UITileGameMain2
{
    // The board leaves space for the header, for the row of buttons, and for the tray. TrayAreaHeight includes the row of buttons below the tray.
    private const float HeaderHeight = 195, PropAreaHeight = 273, TrayAreaHeight = 700;

    /// <summary>The space on each side of the board.</summary>
    private const float SideMargin = 36;

    /// <summary>Additional space below the board if its background is a quilt.</summary>
    private const float QuiltBottomMargin = 26;

    // How far the buttons and the tray are above the lower edge of the screen.
    private const float PropY = 150, TrayY = 441;

    /// <summary>The distance between the tray and the tiles that the player has taken out of it.</summary>
    private const float RecallOffset = 168;

    protected override void UpdateLayout()
    {
        // Make room for a banner ad at the lower edge. The buttons move up further than the tray, so that the board loses little space.
        var propOffset = BannerHeight * 0.7f;
        var trayOffset = BannerHeight * 0.3f;
        propRow.Y = PropY + propOffset;
        moveRoot.Y = TrayY + trayOffset;
        RecallArea.Y = TrayY + trayOffset + RecallOffset;

        var quiltMargin = Rule.HasQuilt ? QuiltBottomMargin : 0;
        var bottomHeight = Rule.HasTray ? TrayAreaHeight + trayOffset : PropAreaHeight + quiltMargin + propOffset;
        var topHeight = HeaderHeight + Rule.TopBarHeight;
        var boardSize = new Vec2(Node.RealSize.X - 2 * SideMargin, Node.RealSize.Y - bottomHeight - topHeight);
        boardView.Fit(quilt is null ? boardSize : boardSize - Vec2.One * (2 * Quilt.Margin));
        quilt?.Fit(boardView, Rule.BlockSize);
        BoardRoot.Y = (bottomHeight - topHeight) / 2 + boardView.VerticalOffset;
    }
}
