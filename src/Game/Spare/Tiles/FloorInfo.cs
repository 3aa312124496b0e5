namespace Quillet.Game.Tiles;

/// <summary>The stored tiles of one layer of a board. The property names are stored too.</summary>
public sealed record FloorInfo(int floor, List<FloorData> floorDatas);

public sealed record FloorData(int floor, int dataIndex, int iconIndex = -1);
