namespace Quillet.Game.Blocks;

// The id of a piece in all its rotations.
public sealed partial class PuzzleData
{
    /// <summary>Differs for each rotation of the same shape. <see cref="PuzzleDataManager.GetPuzzle(int)"/> finds the piece by this id.</summary>
    public int UniqueID => PuzzleDataManager.AllPuzzlesKey(ID, RotateTimes);
}
