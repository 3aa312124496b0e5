namespace Quillet.Game.Tiles;

/// <summary>The speed of the clock in the memory game. 1 is the normal speed. With a slower clock, the player has more time.</summary>
internal static class MemoryClockSpeed
{
    /// <summary>The speed after the player has used a helper such as a hint.</summary>
    public const float Slow = 0.8f;

    /// <summary>The speed after the player has continued the level after a loss once, twice, and more often.</summary>
    private static readonly float[] RetrySpeeds = [0.97f, 0.93f, 0.9f];

    /// <summary>
    /// Sets the speed for a new attempt. The clock is slower if the player has paid to continue this level after a loss, or still has some levels with a
    /// slow clock left.
    /// </summary>
    public static void SetForNewAttempt(LevelRun levelRun)
    {
        var slowLevelsLeft = UPlayerPrefs.GetInt(PrefKeys.TileGameTimeScaleRemaining);
        if (slowLevelsLeft > 0)
        {
            UPlayerPrefs.SetInt(PrefKeys.TileGameTimeScaleRemaining, slowLevelsLeft - 1);
            TileGameArchive.SetTimeScale(Slow);
            return;
        }
        var playOnCount = levelRun.IsReplay ? 0 : TileGameArchive.GetPlayonTimes();
        TileGameArchive.SetTimeScale(playOnCount == 0 ? 1 : RetrySpeeds[Math.Min(playOnCount, RetrySpeeds.Length) - 1]);
    }
}
