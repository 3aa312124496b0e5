namespace Quillet.Game;

/// <summary>A place in a grid, from 0 on.</summary>
public readonly record struct Pos(int row, int col);
