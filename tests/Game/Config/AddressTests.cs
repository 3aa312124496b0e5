/*
 * Checks how the settings file and a start option together decide which service addresses the game
 * uses, and what is reported when the file has a slip. The tests write or read
 * config/settings.json and then ask Const, ServiceConnection or Settings for the outcome. Where a
 * test writes the file, it does so before the restart, so that what is read afterwards comes from
 * the new text.
 */
using Newtonsoft.Json.Linq;

namespace Quillet.Tests;

/// <summary>Where the game's service is.</summary>
public class AddressTests : DataTest
{
    /// <summary>By the settings that ship, and by the option of whoever starts the game.</summary>
    [Theory]
    [InlineData("", "", null, "http://service.invalid/a", "http://service.invalid/b")]
    [InlineData("club.example", "club.example", null, "https://club.example/a", "https://club.example/b")]
    [InlineData("club.example", "club.example", "http://here:8080", "http://here:8080/a", "http://here:8080/b")]
    [InlineData("https://club.example/", "https://club.example", null, "https://club.example/a", "https://club.example/b")]
    [InlineData("one.example", "http://two.example:8080", null, "https://one.example/a", "http://two.example:8080/b")]
    [InlineData("one.example", "two.example", null, "https://one.example/a", "https://two.example/b")]
    [InlineData("one.example", "two.example", "http://here:8080", "http://here:8080/a", "http://here:8080/b")]
    public void AnOptionComesBeforeTheSettings(string api, string cloud, string? option, string configuration, string player)
    {
        WriteContent("config/settings.json", $$"""{ "ApiHost": "{{api}}", /* for players */ "CloudHost": "{{cloud}}" }""");
        RestartWithManagers();
        ServiceConnection.Open(option);
        Assert.Equal((configuration, player), (Const.GetReportUrl("/a"), Const.GetCloudUrl("/b")));
        // Without an option, a local service is expected if the first host is empty or the two
        // hosts differ as text. A slash at the end of the first is dropped before they are
        // compared, so the fourth case isn't local.
        Assert.Equal(option is null && (api == "" || api.TrimEnd('/') != cloud), ServiceConnection.IsLocal);
    }

    [Fact]
    public void EachSettingStandsInTheFileThatShips()
    {
        var shipped = JObject.Parse(File.ReadAllText(Path.Combine(Bundles.FindRoot(), "config", "settings.json")))
            .Properties().Select(static setting => setting.Name);
        // The comparison includes the order, so a new property of Settings needs its entry at the
        // same place in the shipped file.
        Assert.Equal(typeof(Settings).GetProperties().Select(static setting => setting.Name), shipped);
    }

    [Theory]
    [InlineData("""{ "ApiHst": "club.example" }""", "ApiHst")]
    [InlineData("""{ "ApiHost": "" "CloudHost": "" }""", "ApiHost")]
    public void ASlipInTheSettingsIsNamedWithItsFile(string settings, string named)
    {
        WriteContent("config/settings.json", settings);
        Restart();
        var said = "";
        // A slip may be logged or thrown. Both end up in this text, and a thrown message replaces
        // what was logged before.
        void Hear(LogLevel level, string text, Exception? error) => said += text;
        Log.Written += Hear;
        try { Settings.Read(); }
        catch (SettingsException error) { said = error.Message; }
        finally { Log.Written -= Hear; }
        Assert.Contains("settings.json", said);
        Assert.Contains(named, said);
    }
}
