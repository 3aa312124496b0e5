namespace Quillet.Service;

/// <summary>The paths of the endpoints that let players continue in another edition of the game.</summary>
public static class TransferPaths
{
    /// <summary>Returns whether the player may continue in another edition of the game.</summary>
    public const string State = "/tsPop";

    /// <summary>Stores the player's coins, hints and progress for the other edition. Returns the code that the player enters there.</summary>
    public const string Upload = "/tsUpClam";
}

/// <param name="ChangeCode">The code that the player enters in the other edition, to receive their coins, hints and progress.</param>
public sealed record TransferCode(int code, string ChangeCode);
