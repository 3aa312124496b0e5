namespace Quillet.Game;

/// <summary>The position of a cell in a grid. Rows and columns are counted from 0.</summary>
public readonly record struct Pos(int Row, int Column);
