namespace Quillet.Tests;

public class CurrencyTests : DataTest
{
    private static CurrencyData Purse => GameData.CurrencyData;

    [Fact]
    public void AKilledProcessKeepsWhatWasCredited()
    {
        Assert.Equal(200, Purse.CurrentBalance);
        Purse.CreditBalance(50);
        PlayFrame();
        PlayFrame();
        // What lies on the disk now is all that a killed process leaves behind.
        var left = Directory.CreateTempSubdirectory("quillet-killed-").FullName;
        Directory.CreateDirectory(Path.Combine(left, "store"));
        foreach (var file in Directory.GetFiles(Path.Combine(DataFolder, "store"))) File.Copy(file, Path.Combine(left, "store", Path.GetFileName(file)));
        using (var store = new Store(left)) Assert.Equal(250, store.GetInt("KZRcoins"));
        Directory.Delete(left, recursive: true);

        RestartWithManagers();
        Assert.Equal(250, Purse.CurrentBalance);
    }

    [Theory]
    [InlineData(50, 200, "gold 250, changed 50")]
    [InlineData(-30, 200, "gold 170, changed 30, spent 30")]
    [InlineData(-200, 200, "gold 0, changed 200, spent 200")]
    [InlineData(-201, 200, "refused")]
    public void ListenersAreToldInOrder(int change, int balance, string expected)
    {
        Purse.SetBalance(balance);
        List<string> told = [];
        EventDispatcher.AddEventListener<int>("E_TileGameRefreshGold", gold => told.Add($"gold {gold}"));
        Purse.OnBalanceChanged += amount => told.Add($"changed {amount}");
        Purse.OnDeBalanced += amount => told.Add($"spent {amount}");
        if (change > 0) Purse.CreditBalance(change);
        else if (!Purse.DebitBalance(-change)) told.Add("refused");
        Assert.Equal(expected, string.Join(", ", told));
    }
}
