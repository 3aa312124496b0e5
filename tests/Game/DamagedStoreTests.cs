using System.Reflection;

namespace Quillet.Tests;

/// <summary>The game starts and has a level to play, whatever values are stored in the player's data.</summary>
public class DamagedStoreTests : GameTest
{
    private static readonly string[] allKeys =
        [.. typeof(PrefKeys).GetFields(BindingFlags.Public | BindingFlags.Static).Select(static field => (string)field.GetValue(null)!)];

    [Theory]
    [InlineData("?")]
    [InlineData("")]
    [InlineData("-1")]
    [InlineData("99999999999")]
    [InlineData("{}")]
    [InlineData("[null]")]
    public void GameStartsWithAnyTextInAllValues(string text) => AssertStartsWithDamage(key => Stage.Store.SetText(key, text));

    [Theory]
    [InlineData(int.MinValue)]
    [InlineData(-1)]
    [InlineData(7)]
    [InlineData(int.MaxValue)]
    public void GameStartsWithAnyNumberInAllValues(int number) => AssertStartsWithDamage(key => Stage.Store.SetInt(key, number));

    /// <summary>Each of these values once kept the map, the daily gift, the coin jar or the calendar from ever opening again.</summary>
    [Theory]
    [InlineData(PrefKeys.Unlocked_World, 1_000_000_000)]
    [InlineData(PrefKeys.PlayerDailySignClaimCount, -1)]
    [InlineData(PrefKeys.PlayerLastDailySignClaimDate, "12/31/9999 23:59:59")]
    [InlineData(PrefKeys.PiggyBankClaimFreeTimes, -1)]
    [InlineData(PrefKeys.PiggyBankClaimTime, "12/31/9999 23:59:59")]
    [InlineData("Day202632", 1_000_000_000)]
    public void ImpossibleValueLocksNoFeature(string key, object value)
    {
        if (value is int number) CPlayerPrefs.SetInt(key, number);
        else CPlayerPrefs.SetString(key, (string)value);
        UPlayerPrefs.SetBool(PrefKeys.PrivacyPolicyShown, true);
        Boot.Start();
        PlayUntil(static () => Stage.Scenes.Active is SceneNames.Login or SceneNames.Play);
        Errors.Clear();
        LoadScene(SceneNames.Map);
        PlayUntil(static () => MapWorld.Main?.currentLevel is not null || MapWorld.Main?.LoadedPieces.Count > 0);
        Assert.InRange(DailySignController.GetClaimTimeSpan(), TimeSpan.MinValue, TimeSpan.FromDays(1));

        if (DailySignController.isCanClaim()) Assert.NotNull(DailySignController.Claim());
        Player.PiggyBankData.CurrencyBalance = Player.PiggyBankData.Capacity;
        Assert.InRange(Player.PiggyBankData.TimeUntilFreeClaim, TimeSpan.Zero, TimeSpan.FromDays(30));
        SceneComponents.Find<MapSidebar>()!.ShowPanel(MapTab.Daily);
        PlayFor(1);
        Assert.InRange(Stage.World.FindDeep("Days")!.Children.Max(static day => day.Children.Count), 1, 10);
    }

    /// <summary>Damages all stored values of a player, and then those of an earlier version. The game has to start each time.</summary>
    private void AssertStartsWithDamage(Action<string> damage)
    {
        StartGame();
        var currentKeys = Stage.Store.Keys.Concat(allKeys).Concat(allKeys.Select(CPlayerPrefs.GetKZRKey)).Distinct().ToArray();
        foreach (var key in currentKeys) damage(key);
        StartAndPlay();
        // Earlier versions stored the same values encrypted, under keys without the prefix.
        Stage.Store.DeleteAll();
        foreach (var key in allKeys) damage(key);
        StartAndPlay();
    }

    private void StartAndPlay()
    {
        Restart();
        StartGame();
        PlayFor(3);
        Assert.NotEmpty(LevelMaster.Instance.gamePtr.wordList);
        Assert.Equal(42, Player.MapData?.WorldCount);
        // Damaged values are logged as errors.
        Errors.Clear();
    }
}
