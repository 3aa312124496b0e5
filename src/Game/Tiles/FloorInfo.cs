namespace Quillet.Game.Tiles;

/// <summary>The tiles of a floor, as a board is kept.</summary>
public sealed record FloorInfo(int floor, List<FloorData> floorDatas);
public sealed record FloorData(int floor, int dataIndex, int iconIndex = -1);
