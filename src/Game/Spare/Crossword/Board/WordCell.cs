namespace Quillet.Game;

/// <summary>A cell with its position on the board.</summary>
public sealed record WordCell(int row, int col, Cell cell);
