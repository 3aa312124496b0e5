namespace Quillet.Game.Postcards;

/// <summary>
/// The player's progress in the postcard event (<c>GoldPig</c>), which has its own map and levels. In its levels, the player catches pigs. The next event
/// continues with the same level and pigs.
/// </summary>
public sealed partial class GoldPigData : IData
{
    /// <summary>
    /// The newest level is never more than this number of levels ahead of the level that the map shows, because each gift box brings
    /// the player back to the map.
    /// </summary>
    private const int MaxLevelsAheadOfMap = 10;

    /// <summary>The player's newest level in the postcard event. Levels are numbered across all postcards, starting at 0.</summary>
    public int UnlockedLevel { get; set => UPlayerPrefs.SetInt(PrefKeys.GP_unlock_level, field = value); } =
        UPlayerPrefs.GetInt(PrefKeys.GP_unlock_level, UPlayerPrefs.GetInt(PrefKeys.GP_map_level));

    /// <summary>The newest level when the player last saw the event's map. All gift boxes before this level are open.</summary>
    public int MapUnlockedLevel { get; set => UPlayerPrefs.SetInt(PrefKeys.GP_map_level, field = value); } =
        UPlayerPrefs.GetInt(PrefKeys.GP_map_level, UPlayerPrefs.GetInt(PrefKeys.GP_unlock_level));

    /// <summary>The index of the postcard whose levels are loaded at present.</summary>
    public int LibSubWorld { get; set; }

    /// <summary>The player's newest level in the postcard event, or null if all levels are won.</summary>
    public PostCardLevel? Level => Config.GetLevel(UnlockedLevel);

    /// <summary>The reward for filling the progress bar with caught pigs in the present level.</summary>
    public GoldPigLevelGift Gift => Config.GetCollectGift(UnlockedLevel) ?? new();

    public bool HasPassedAll => UnlockedLevel >= Config.LevelCount;

    /// <summary>The first level whose gift box the player has earned but not opened yet, or null if there is none.</summary>
    public PostCardLevel? UnopenedBoxLevel
    {
        get
        {
            for (var level = MapUnlockedLevel; level < UnlockedLevel; level++)
                if (Config.GetLevel(level) is { Gift: not null } levelWithBox) return levelWithBox;
            return null;
        }
    }

    public void Initilize()
    {
        LoadConfig();
        // If an earlier event had more levels, the newest level can be beyond the last level of this event. That is no error. The level is only
        // corrected if it is also too far ahead of the map.
        if (UnlockedLevel > Config.LevelCount && UnlockedLevel - MapUnlockedLevel > MaxLevelsAheadOfMap)
            UnlockedLevel = MapUnlockedLevel;
    }

    /// <summary>Sets the player's progress, for example after a saved game from another computer was loaded.</summary>
    /// <param name="map">The new <see cref="MapUnlockedLevel"/>, or null if all gift boxes are open.</param>
    public void SetProgress(int level, int? map = null)
    {
        if (level == UnlockedLevel && map is null) return;
        UnlockedLevel = level;
        MapUnlockedLevel = Math.Min(map ?? level, level);
    }

    /// <summary>Called after a win. Unlocks the next level, and deletes the stored board of the level that was won.</summary>
    public void RecordWin()
    {
        GoldPigRules.EndLevel(this);
        Data.LevelData.GoldPigLevelProgress = [];
        UnlockedLevel++;
    }

    /// <summary>Opens the gift box of a level: credits its content and stores that the box is open.</summary>
    /// <returns>How often the pigs in the box have filled the progress bar.</returns>
    public int OpenBox(PostCardLevel level)
    {
        var gift = level.Gift!;
        MapUnlockedLevel = level.AllLevelIndex + 1;
        Prize.Give(PropStatisticsData.RewardLocation.vezeridoraze_box, gift.Prizes, level: null, CreateBoxReport(gift));
        if (gift.Points > 0) Data.ScoreData.All_PlayerScore += gift.Points;
        var fullBars = gift.Pigs > 0 ? AddPigs(gift.Pigs) : 0;
        AppFacade.Instance.GetDataSyncManager.OnCompleteLevel();
        return fullBars;
    }

    /// <summary>Credits and reports the reward for filling the progress bar with caught pigs.</summary>
    public static void GiveBarReward(GoldPigLevelGift gift)
    {
        // The report has no column for points. They are written into the column that usually contains a purchased product.
        Data.PropStatisticsData.AddReward(PropStatisticsData.RewardLocation.vezeridoraze_pigy,
            normalHints: 0, specificHints: 0, multiHints: 0, gift.Coins, purchase: new() { Item = $"{gift.Points}" });
        Data.CurrencyData.CreditBalance(gift.Coins);
        if (gift.Points > 0) Data.ScoreData.All_PlayerScore += gift.Points;
    }

    /// <summary>
    /// Describes a gift box for reports. They have no columns for points, the progress bar and pigs, so these numbers are written into the columns for the
    /// product, the price and the lives of a purchase.
    /// </summary>
    private Purchase CreateBoxReport(GoldPigGift gift) =>
        new(Item: $"{gift.Points}", Money: $"{CurCount}", PayType: "", Lives: gift.Pigs);

    /// <summary>Adds caught pigs to the progress bar. Each time the bar is full, credits the reward.</summary>
    /// <returns>How often the bar was full.</returns>
    private int AddPigs(int pigs)
    {
        var reward = Gift;
        var fullBars = GoldPigRules.AddPigs(this, pigs, reward);
        for (var i = 0; i < fullBars; i++) GiveBarReward(reward);
        return fullBars;
    }
}
