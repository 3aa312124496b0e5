namespace Quillet.Game;

/// <summary>How far the player has come in the holiday mode today.</summary>
public sealed class LocalHalloweenData
{
    /// <summary>Coins that were spent in it today.</summary>
    public int spengCoin { get; set; }

    /// <summary>Whether levels are left for today.</summary>
    public bool isCanPlayHalloween() => false;

    /// <summary>What reports call the level in play; 0 while there is none.</summary>
    public int GetCurrentBQLevelNum() => 0;

    public int playedLevel => 0;
}
