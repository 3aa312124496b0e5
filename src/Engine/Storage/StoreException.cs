namespace Quillet.Engine;

/// <summary>Thrown if the player's data can't be opened. The message is shown to the player and must fit on one line.</summary>
public class StoreException(string message) : Exception(message)
{
    /// <param name="error">What the system reported when the folder or its files were opened.</param>
    internal static StoreException FromAccessError(string folder, Exception error) =>
        new($"The player's data can't be kept in {folder}: {error.Message}");
}

/// <summary>Thrown if another process is using the same data folder.</summary>
public sealed class StoreInUseException(string message) : StoreException(message);
