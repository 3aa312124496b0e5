using Quillet.Service;

namespace Quillet.Game;

/// <summary>
/// Decides whether the player sees advertisements for another game of the studio. Only new players in test group B see them, until they install that
/// game. There are no advertisements if the service has no pictures for them, or if the settings lack the address of the game's page.
/// </summary>
public sealed class PushAppData
{
    /// <summary>The value in the configuration that switches on the advertisements at a place in the game.</summary>
    private const int Enabled = 1;

    /// <summary>The number that stands in reports for "the advertised game was found on this computer".</summary>
    private const int GameFound = 2;

    /// <summary>The URL schemes of the advertised games that were found on this computer, even if they were removed later.</summary>
    private readonly ObjectPrefData<List<string>> foundGames = new(PrefKeys.PushAppUrlScheme, []);

    private AdTestGroup testGroup = new(AdTestGroup.NoNumber);

    /// <summary>The service's configuration for the advertisements.</summary>
    public PushAppConfig AppConfig { get; private set; } = new();

    /// <summary>The name of the player's test group, see <see cref="AdTestGroup.Name"/>.</summary>
    public string PushAB => testGroup.Name;

    /// <summary>The index of the picture that the advertisement shows now. Two pictures alternate.</summary>
    public int AdMaterialIndex
    {
        get
        {
            var index = UPlayerPrefs.GetInt(PrefKeys.AdMaterialIndex);
            return Pictures.Contains(index) ? index : Pictures.FirstOrDefault();
        }
        private set => UPlayerPrefs.SetInt(PrefKeys.AdMaterialIndex, value);
    }

    /// <summary>The address of the advertised game's page.</summary>
    public static string PageUrl => Settings.SiblingPage;

    private int[] Pictures => AppConfig.TextureArray ?? [];
    private string UrlScheme => AppConfig.UrlScheme ?? "";

    /// <summary>Whether the player can see advertisements. Players who have ever chosen between two saved games aren't new, so they see none.</summary>
    private bool CanSeeAds
    {
        get
        {
            var hasAds = Pictures.Length > 0 && PageUrl != "";
            var hasChosenSave = UPlayerPrefs.GetBool(PrefKeys.UseOnLinePData, false);
            var hasAdvertisedGame = foundGames.Value.Contains(UrlScheme);
            return hasAds && PushAB == "B" && !hasChosenSave && !hasAdvertisedGame;
        }
    }

    /// <summary>Returns whether to show an advertisement on the title page.</summary>
    public bool LoginIsDisplay() => CanSeeAds && AppConfig.LoginDisplay == Enabled;

    /// <summary>Returns whether to show an advertisement after a win.</summary>
    public bool WinIsDisplay() => CanSeeAds && AppConfig.WinDisplay == Enabled;

    /// <summary>Returns whether to show an advertisement as a video.</summary>
    public bool VideoPlayerIsDisplay() => CanSeeAds && AppConfig.Level1Display == Enabled;

    /// <summary>Called at the start of the game. Loads the player's test group, and requests the configuration.</summary>
    public void Init()
    {
        testGroup = AdTestGroup.Load();
        ServiceClient.Send<PushAppConfig>(PushAppConfig.Path, new { }, OnConfigReceived);
    }

    /// <summary>Switches to the advertisement's next picture, and checks whether the player has installed the advertised game.</summary>
    public void ResetAdMaterial()
    {
        AdMaterialIndex = AdMaterialIndex == 0 ? 1 : 0;
        RecordInstalledGame();
    }

    /// <summary>Returns a text for testers with the test group, the places with advertisements, and the games that were found.</summary>
    public string GetPushStates()
    {
        var places = $"{AppConfig.LoginDisplay}, {AppConfig.WinDisplay}, {AppConfig.Level1Display}";
        return $"{testGroup.Name} {testGroup.Number}; {places}; {string.Join(' ', foundGames.Value)}";
    }

    private void OnConfigReceived(PushAppConfig? config)
    {
        AppConfig = config ?? AppConfig;
        ResetAdMaterial();
    }

    /// <summary>Checks whether the player has installed the advertised game. If so, the player sees no more advertisements.</summary>
    private void RecordInstalledGame()
    {
        if (!CanSeeAds || !PlatformUtil.AppIsInstall(UrlScheme)) return;
        foundGames.Value = [.. foundGames.Value, UrlScheme];
        BQAnalyReport.InternalPush(GameFound, place: 1, pictureNumber: 1);
        // "Reported that the player has installed the app."
        TesterToast.ShowMessage("已上报用户已经安装了app");
    }
}
