namespace Quillet.Game.Tiles;

// Turns all tiles face up and down: at the start of a level, with a helper, and for testers.
public sealed partial class TileGameFlipRule
{
    /// <summary>How long the player sees all tiles at the start of the level, in seconds.</summary>
    private const float ShowAllDuration = 2;

    private const float DelayAfterShuffle = 0.3f;

    /// <summary>Whether the player sees all tiles at the start of the level, and can't turn any yet.</summary>
    private bool isShowingStart;

    /// <summary>Whether the faces of all tiles shine through their backs. Only for testing.</summary>
    private bool areFacesRevealed;

    /// <summary>Shows all tiles, turns them face down and shuffles them. Then the player can begin.</summary>
    private IEnumerator<Wait> ShowAndShuffle()
    {
        isShowingStart = true;
        using (LockPointer())
        {
            yield return Wait.For(TurnAllUp());
            game.ShuffleFaces(GetRandomIndex);
            Page.SaveArchive();
            Sound.Instance?.Play(Sound.Tile.Tile_Prop_Shuffle, 1);
            yield return Wait.For(Page.GatherAndReturn());
            yield return Wait.Seconds(DelayAfterShuffle);
        }
        isShowingStart = false;
        TryShowGuide();
    }

    /// <summary>Turns all tiles face up for a while, and then face down again.</summary>
    private IEnumerator<Wait> TurnAllUp()
    {
        foreach (var (tile, block) in Page.Blocks)
            if (!faceUpTiles.Contains(tile)) block.FlipTo(1);
        yield return Wait.Seconds(BaseBlock.FlipDuration);
        var timeLeft = ShowAllDuration;
        while (timeLeft > 0)
        {
            yield return Wait.Frame;
            // Pause while the window is in the background.
            if (Stage.IsInForeground) timeLeft -= Stage.Clock.Delta;
        }
        foreach (var (tile, block) in Page.Blocks)
            if (!faceUpTiles.Contains(tile)) block.FlipTo(GetFaceVisibility(tile));
        yield return Wait.Seconds(BaseBlock.FlipDuration);
    }

    private float GetFaceVisibility(Tile tile)
    {
        if (faceUpTiles.Contains(tile)) return 1;
        return areFacesRevealed || hintedTiles.Contains(tile) ? HintVisibility : 0;
    }

    /// <summary>Shows or hides the faces of all tiles. Only for testing.</summary>
    public void ToggleFaceVisibility()
    {
        areFacesRevealed = !areFacesRevealed;
        foreach (var (tile, block) in Page.Blocks) block.FaceVisibility = GetFaceVisibility(tile);
    }

    /// <summary>Adds a button for testers that shows all tiles. Released versions don't have it.</summary>
    private TimerComponent AddTestButton(TimerComponent topBar)
    {
        if (PlatformUtil.GetAppIsRelease(true)) return topBar;
        var button = new Button
        {
            Name = "GMShowCardBtn", Picture = Theme.Blue.Round, Icon = "ui/eye", IconSize = 30, Size = (60, 60), Position = (264, -66),
            Click = ToggleFaceVisibility,
        };
        topBar.Add(new ScaledWidgets(button));
        return topBar;
    }
}
