namespace Quillet.Game.Tiles;

/// <summary>
/// The faces that the player sees in the memory game. A tile lies face up or face down. After a hint, the face shines faintly through the back of a tile.
/// </summary>
internal sealed class VisibleFaces(UITileGameMain2 page)
{
    /// <summary>How clearly a hint shows the face of a tile that lies face down: 0 is invisible, 1 is completely visible.</summary>
    private const float HintVisibility = 0.5f;

    /// <summary>The tiles that lie face up or are turning face up.</summary>
    private readonly HashSet<Tile> faceUpTiles = [];

    private readonly HashSet<Tile> hintedTiles = [];

    /// <summary>Whether the faces of all tiles shine through their backs. Only for testing.</summary>
    private bool areAllRevealed;

    /// <summary>Forgets all tiles, because a new board replaces the old one.</summary>
    public void Clear()
    {
        faceUpTiles.Clear();
        hintedTiles.Clear();
    }

    /// <summary>Restores a tile of a saved level, before it is displayed.</summary>
    public void RestoreFaceUp(Tile tile) => faceUpTiles.Add(tile);

    /// <summary>Restores a hint of a saved level, before its tile is displayed.</summary>
    public void RestoreHint(Tile tile) => hintedTiles.Add(tile);

    public bool IsFaceUp(Tile tile) => faceUpTiles.Contains(tile);
    public bool IsHinted(Tile tile) => hintedTiles.Contains(tile);

    /// <summary>Returns how clearly the player sees the face of a tile: 0 is invisible, 1 is completely visible.</summary>
    public float GetVisibility(Tile tile)
    {
        if (IsFaceUp(tile)) return 1;
        return areAllRevealed || IsHinted(tile) ? HintVisibility : 0;
    }

    /// <summary>Turns a tile face up. It no longer needs a hint after that.</summary>
    public void TurnUp(BaseBlock block)
    {
        faceUpTiles.Add(block.Tile);
        hintedTiles.Remove(block.Tile);
        block.FlipTo(1);
    }

    public void TurnDown(Tile tile)
    {
        faceUpTiles.Remove(tile);
        if (page.Blocks.TryGetValue(tile, out var block)) block.FlipTo(GetVisibility(tile));
    }

    public void ShowHint(Tile tile)
    {
        hintedTiles.Add(tile);
        page.Blocks[tile].FlipTo(HintVisibility);
    }

    /// <summary>Turns all tiles face up for some seconds, and then face down again.</summary>
    public IEnumerator<Wait> ShowAll(float seconds)
    {
        foreach (var (tile, block) in page.Blocks)
            if (!IsFaceUp(tile)) block.FlipTo(1);
        yield return Wait.Seconds(BaseBlock.FlipDuration);
        var timeLeft = seconds;
        while (timeLeft > 0)
        {
            yield return Wait.Frame;
            // Pause while the window is in the background.
            if (Stage.IsInForeground) timeLeft -= Stage.Clock.Delta;
        }
        foreach (var (tile, block) in page.Blocks)
            if (!IsFaceUp(tile)) block.FlipTo(GetVisibility(tile));
        yield return Wait.Seconds(BaseBlock.FlipDuration);
    }

    /// <summary>Shows or hides the faces of all tiles. Only for testing.</summary>
    public void ToggleAll()
    {
        areAllRevealed = !areAllRevealed;
        foreach (var (tile, block) in page.Blocks) block.FaceVisibility = GetVisibility(tile);
    }
}
