namespace Quillet.Engine;

/// <summary>The player's data can't be opened. The message is one line for the player.</summary>
public class StoreException(string message) : Exception(message);

/// <summary>Another game runs on the same data.</summary>
public sealed class StoreInUseException(string message) : StoreException(message);
