namespace Quillet.Game.Blocks;

/// <summary>The buttons of the helpers: the player can get new pieces, rotate the pieces, or clear the board with a bomb.</summary>
/// <param name="canUse">Returns whether the player can use helpers now.</param>
public sealed class PropButtons(Func<bool> canUse) : Node("Props")
{
    private const float ButtonDistance = 270;

    private TileGamePropItem rotate = null!;

    /// <summary>The buttons from left to right.</summary>
    public TileGamePropItem[] Buttons { get; private set; } = [];

    /// <summary>Creates the buttons for a new game, which must have been started.</summary>
    public void Show(GameManager game)
    {
        DestroyChildrenNow();
        rotate = new(TileGamePropId.BLOCK_ROTATE) { CanUse = canUse, Aim = game.Rotate };
        game.ChangeRotateMode += () => rotate.IsAiming = game.RotateMode;
        Buttons = [CreateShuffle(game), rotate, CreateBomb(game)];
        foreach (var (i, button) in Buttons.Index()) Add(new ScaledWidgets(button) { X = (i - 1) * ButtonDistance });
    }

    /// <summary>Takes a helper from the player, because the player has placed a rotated piece.</summary>
    public void SpendRotation() => rotate.TrySpend();

    private TileGamePropItem CreateShuffle(GameManager game) => new(TileGamePropId.BLOCK_SHUFFLE)
    {
        CanUse = canUse, Use = () => game.ForceStartNewRound(), Interactable = !game.CurrentGameMode.HasFixedPieces,
    };

    private TileGamePropItem CreateBomb(GameManager game) => new(TileGamePropId.BLOCK_BOMB)
    {
        CanUse = canUse, HasEffect = () => !game.ChessboardData.IsAllCellsEmpty(), Use = () => game.ExecuteBomb(),
        // With fixed pieces, clearing the board can make it impossible to win. The player gets a warning instead of a bomb.
        FindWarning = () => game.CurrentGameMode.CanPlayOn ? null : "No bomb here: on an empty board, the pieces that are left can't reach the target.",
    };
}
