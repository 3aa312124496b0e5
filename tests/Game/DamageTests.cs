using System.Reflection;

namespace Quillet.Tests;

/// <summary>Whatever stands in the player's data, the game starts and there is a level to play.</summary>
public class DamageTests : GameTest
{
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

    private void StartsWith(Action<string> damage)
    {
        Start();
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
        Start();
        Play(3);
        Assert.NotEmpty(LevelMaster.instance.gamePtr.wordList);
        Assert.Equal(10, AppFacade.Instance.GetDataManager.MapData?.WorldCount);
        // What is damaged was logged.
        Errors.Clear();
    }
}
