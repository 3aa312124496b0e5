namespace Quillet.Game;

/// <summary>A cell with its place.</summary>
public sealed record WordCell(int row, int col, Cell cell);
