namespace Quillet.Game;

/// <summary>The player's group in the test of the advertisements for another game. Only new players take part.</summary>
/// <param name="Number">A random number from 1 to 100, or <see cref="NoNumber"/> for players outside the test.</param>
internal readonly record struct AdTestGroup(int Number)
{
    public const int NoNumber = -1;

    /// <summary>The highest number in group B.</summary>
    private const int LastNumberOfGroupB = 80;

    /// <summary>"B" for players who see advertisements, "A" for those who don't, or "none" for players outside the test.</summary>
    public string Name
    {
        get
        {
            if (Number < 0) return "none";
            return Number > LastNumberOfGroupB ? "A" : "B";
        }
    }

    /// <summary>Loads the player's group. At the first start of the game, chooses it at random.</summary>
    public static AdTestGroup Load()
    {
        if (!UPlayerPrefs.HasKey(PrefKeys.PushAppRandId))
        {
            var isNewPlayer = Data.LevelData.CurrentAbsUnlockLevel < 2;
            UPlayerPrefs.SetInt(PrefKeys.PushAppRandId, isNewPlayer ? Stage.Random.Between(1, 101) : NoNumber);
        }
        return new(UPlayerPrefs.GetInt(PrefKeys.PushAppRandId, NoNumber));
    }
}
