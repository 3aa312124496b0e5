namespace Quillet.Game;

public sealed class TransferManager : Component;
