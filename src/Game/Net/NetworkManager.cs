namespace Quillet.Game;

public sealed class NetworkManager : Component;
