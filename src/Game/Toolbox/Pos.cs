namespace Quillet.Game;

/// <summary>A cell of a grid. Both indices start at 0.</summary>
public readonly record struct Pos(int Row, int Column);
