namespace Quillet.Game;

public sealed class DataSyncManager : Component;
