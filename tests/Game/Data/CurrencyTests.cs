namespace Quillet.Tests;

/// <summary>The player's coins.</summary>
public class CurrencyTests : DataTest
{
    private static CurrencyData Currency => Player.CurrencyData;

    [Fact]
    public void CreditedCoinsSurviveAKilledProcess()
    {
        Assert.Equal(200, Currency.CurrentBalance);
        Currency.CreditBalance(50);
        PlayFrame();
        PlayFrame();
        // A killed process would leave behind the files that are on the disk now.
        var copy = Directory.CreateTempSubdirectory("quillet-killed-").FullName;
        Directory.CreateDirectory(Path.Combine(copy, "store"));
        foreach (var file in Directory.GetFiles(Path.Combine(DataFolder, "store"))) File.Copy(file, Path.Combine(copy, "store", Path.GetFileName(file)));
        using (var store = new Store(copy)) Assert.Equal(250, store.GetInt("KZRcoins"));
        Directory.Delete(copy, recursive: true);

        RestartWithManagers();
        Assert.Equal(250, Currency.CurrentBalance);
        // The balance is stored twice. If one number is missing, the other one counts.
        CPlayerPrefs.DeleteKey(PrefKeys.Currency);
        RestartWithManagers();
        Assert.Equal(250, Currency.CurrentBalance);
    }

    /// <summary>The game is closed while won coins fly to the balance. Those that haven't arrived are added at the next start.</summary>
    [Fact]
    public void WonCoinsArriveOnceEvenIfTheGameIsClosed()
    {
        Currency.AddPending(30);
        Currency.CreditPending(10);
        Assert.Equal(210, Currency.CurrentBalance);
        for (var start = 1; start <= 2; start++)
        {
            RestartWithManagers();
            Assert.Equal(230, Currency.CurrentBalance);
        }
        // Coins of the old game aren't added to another saved game.
        Currency.AddPending(30);
        Currency.ReplaceBalance(500);
        RestartWithManagers();
        Assert.Equal(500, Currency.CurrentBalance);
    }

    [Theory]
    [InlineData(50, 200, "gold 250, changed 50")]
    [InlineData(-30, 200, "gold 170, changed 30, spent 30")]
    [InlineData(-200, 200, "gold 0, changed 200, spent 200")]
    [InlineData(-201, 200, "refused")]
    public void EventsAreRaisedInOrder(int change, int balance, string expected)
    {
        Currency.SetBalance(balance);
        List<string> events = [];
        EventDispatcher.AddEventListener<int>("E_TileGameRefreshGold", gold => events.Add($"gold {gold}"));
        Currency.OnBalanceChanged += amount => events.Add($"changed {amount}");
        Currency.OnDeBalanced += amount => events.Add($"spent {amount}");
        if (change > 0) Currency.CreditBalance(change);
        else if (!Currency.DebitBalance(-change)) events.Add("refused");
        Assert.Equal(expected, string.Join(", ", events));
    }
}
