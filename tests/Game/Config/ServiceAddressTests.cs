using Newtonsoft.Json.Linq;

namespace Quillet.Tests;

/// <summary>The address of the game's service, from settings.json or a command line option.</summary>
public class ServiceAddressTests : DataTest
{
    /// <param name="api">Address for the configuration in settings.json.</param>
    /// <param name="cloud">Address for the player's data in settings.json.</param>
    /// <param name="option">Address on the command line, if any.</param>
    /// <param name="apiUrl">Expected URL of a request for the configuration.</param>
    /// <param name="cloudUrl">Expected URL of a request with the player's data.</param>
    [Theory]
    [InlineData("", "", null, "http://service.invalid/a", "http://service.invalid/b")]
    [InlineData("club.example", "club.example", null, "https://club.example/a", "https://club.example/b")]
    [InlineData("club.example", "club.example", "http://here:8080", "http://here:8080/a", "http://here:8080/b")]
    [InlineData("https://club.example/", "https://club.example", null, "https://club.example/a", "https://club.example/b")]
    [InlineData("one.example", "http://two.example:8080", null, "https://one.example/a", "http://two.example:8080/b")]
    [InlineData("one.example", "two.example", null, "https://one.example/a", "https://two.example/b")]
    [InlineData("one.example", "two.example", "http://here:8080", "http://here:8080/a", "http://here:8080/b")]
    public void OptionOverridesTheSettings(string api, string cloud, string? option, string apiUrl, string cloudUrl)
    {
        WriteContent("config/settings.json", $$"""{ "ApiHost": "{{api}}", /* for players */ "CloudHost": "{{cloud}}" }""");
        RestartWithManagers();
        ServiceConnection.Open(option);
        Assert.Equal(apiUrl, Const.GetReportUrl("/a"));
        Assert.Equal(cloudUrl, Const.GetCloudUrl("/b"));
        Assert.Equal(option is null && (api == "" || api.TrimEnd('/') != cloud), ServiceConnection.IsLocal);
    }

    [Fact]
    public void ShippedFileContainsAllSettings()
    {
        var shippedSettings = JObject.Parse(File.ReadAllText(Path.Combine(Bundles.FindRoot(), "config", "settings.json")))
            .Properties().Select(static setting => setting.Name);
        Assert.Equal(typeof(Settings).GetProperties().Select(static setting => setting.Name), shippedSettings);
    }

    [Theory]
    [InlineData("""{ "ApiHst": "club.example" }""", "ApiHst")]
    [InlineData("""{ "ApiHost": "" "CloudHost": "" }""", "ApiHost")]
    public void ErrorInTheSettingsNamesTheFileAndTheSetting(string settings, string setting)
    {
        WriteContent("config/settings.json", settings);
        Restart();
        var message = "";
        void OnLog(LogLevel level, string text, Exception? error) => message += text;
        Log.Written += OnLog;
        try { Settings.Read(); }
        catch (SettingsException error) { message = error.Message; }
        finally { Log.Written -= OnLog; }
        Assert.Contains("settings.json", message);
        Assert.Contains(setting, message);
    }
}
