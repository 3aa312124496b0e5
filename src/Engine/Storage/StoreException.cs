namespace Quillet.Engine;

/// <summary>The player's data can't be opened. The message is shown to the player and must fit on one line.</summary>
public class StoreException(string message) : Exception(message);

/// <summary>Another process uses the same data folder.</summary>
public sealed class StoreInUseException(string message) : StoreException(message);
