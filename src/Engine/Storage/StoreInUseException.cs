namespace Quillet.Engine;

/// <summary>Another game runs on the same data. The message is one line for the player.</summary>
public sealed class StoreInUseException(string message) : Exception(message);
