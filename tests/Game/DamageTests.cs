/*
 * Overwrites stored values with unusable ones, starts the game on them and checks that it can be
 * played. StartsWith damages all known keys at once, in two rounds with a restart after each,
 * while AValueThatCantBeLocksNothing damages a single value and then opens the features that
 * depend on it.
 */
using System.Reflection;

namespace Quillet.Tests;

/// <summary>Whatever stands in the player's data, the game starts and there is a level to play.</summary>
public class DamageTests : GameTest
{
    /// <summary>
    /// Read by reflection, so a new key in PrefKeys is covered without a change here. A public
    /// static field there that isn't a string would fail the cast, and with it all tests of this
    /// class.
    /// </summary>
    private static readonly string[] Keys =
        [.. typeof(PrefKeys).GetFields(BindingFlags.Public | BindingFlags.Static).Select(static field => (string)field.GetValue(null)!)];

    [Theory]
    [InlineData("?")]
    [InlineData("")]
    [InlineData("-1")]
    [InlineData("99999999999")]
    [InlineData("{}")]
    [InlineData("[null]")]
    public void TextsDontStopTheStart(string text) => StartsWith(key => Stage.Store.SetText(key, text));

    [Theory]
    [InlineData(int.MinValue)]
    [InlineData(-1)]
    [InlineData(7)]
    [InlineData(int.MaxValue)]
    public void NumbersDontStopTheStart(int number) => StartsWith(key => Stage.Store.SetInt(key, number));

    /// <summary>Each of these once kept the map, the gift, the jar or the calendar from opening for good.</summary>
    [Theory]
    [InlineData(PrefKeys.Unlocked_World, 1_000_000_000)]
    [InlineData(PrefKeys.PlayerDailySignClaimCount, -1)]
    [InlineData(PrefKeys.PlayerLastDailySignClaimDate, "12/31/9999 23:59:59")]
    [InlineData(PrefKeys.PiggyBankClaimFreeTimes, -1)]
    [InlineData(PrefKeys.PiggyBankClaimTime, "12/31/9999 23:59:59")]
    [InlineData("Day202632", 1_000_000_000)]
    public void AValueThatCantBeLocksNothing(string key, object value)
    {
        if (value is int number) CPlayerPrefs.SetInt(key, number);
        else CPlayerPrefs.SetString(key, (string)value);
        UPlayerPrefs.SetBool(PrefKeys.PrivacyPolicyShown, true);
        Boot.Start();
        PlayUntil(static () => Stage.Scenes.Active is SceneNames.Login or SceneNames.Play);
        Errors.Clear();
        var data = AppFacade.Instance.GetDataManager;
        AppFacade.Instance.GetSceneLoadManager.LoadScene(SceneNames.Map);
        PlayUntil(static () => MapWorld.main?.currentLevel is not null || MapWorld.main?.LoadedPieces.Count > 0);
        // Only the upper limit matters here: a last claim in the year 9999 must not mean a wait of
        // more than a day.
        Assert.InRange(DailySignController.GetClaimTimeSpan(), TimeSpan.MinValue, TimeSpan.FromDays(1));
        if (DailySignController.isCanClaim()) Assert.NotNull(DailySignController.Claim());
        data.PiggyBankData.CurrencyBalance = data.PiggyBankData.LimitCoins;
        Assert.InRange(data.PiggyBankData.TimeUntilFreeClaim, TimeSpan.Zero, TimeSpan.FromDays(30));
        SceneComponents.Find<MapSidebar>()!.ShowPanel(MapTab.Daily);
        PlayFor(1);
        // Checks the fullest day of the calendar: a stored 1,000,000,000 must not become as many
        // nodes.
        Assert.InRange(Stage.World.FindDeep("Days")!.Children.Max(static day => day.Children.Count), 1, 10);
    }

    private void StartsWith(Action<string> damage)
    {
        StartGame();
        // The first start has filled the store, so keys built at run time are included. The array
        // is needed because damage writes to the store during the loop.
        var current = Stage.Store.Keys.Concat(Keys).Concat(Keys.Select(CPlayerPrefs.GetKZRKey)).Distinct().ToArray();
        foreach (var key in current) damage(key);
        StartAndPlay();
        // Earlier versions kept the same values without the prefix, encrypted.
        Stage.Store.DeleteAll();
        foreach (var key in Keys) damage(key);
        StartAndPlay();
    }

    private void StartAndPlay()
    {
        Restart();
        StartGame();
        PlayFor(3);
        // The word list shows that a level was loaded; the 42 worlds must be there whatever the
        // player's data says.
        Assert.NotEmpty(LevelMaster.instance.gamePtr.wordList);
        Assert.Equal(42, AppFacade.Instance.GetDataManager.MapData?.WorldCount);
        // What is damaged was logged.
        Errors.Clear();
    }
}
