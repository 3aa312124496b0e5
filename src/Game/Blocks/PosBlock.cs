namespace Quillet.Game.Blocks;

/// <summary>A piece at a certain place on the board.</summary>
/// <param name="PosX">The column of the piece's upper left corner.</param>
/// <param name="PosY">The row of the piece's upper left corner, counted from the top.</param>
/// <param name="Cells">The cells that the piece fills, as a bit mask with one bit for each cell of the board.</param>
public readonly record struct PosBlock(PuzzleData Piece, int PosX, int PosY, ulong Cells);
