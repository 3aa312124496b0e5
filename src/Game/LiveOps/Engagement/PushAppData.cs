using Quillet.Service;

namespace Quillet.Game;

/// <summary>
/// Decides whether the player sees advertisements for another game of the studio. Only new players in group B do, until they have that game, and
/// only if the service has pictures for it and the settings have the address of its page.
/// </summary>
public sealed class PushAppData
{
    /// <summary>The value with which the service switches on the advertisements at a place in the game.</summary>
    private const int Enabled = 1;

    /// <summary>The number in reports for the event that the advertised game was found on this computer.</summary>
    private const int GameFound = 2;

    /// <summary>The highest <see cref="GroupNumber"/> in group B.</summary>
    private const int LastNumberOfGroupB = 80;

    /// <summary>The <see cref="GroupNumber"/> of players who don't take part in the test.</summary>
    private const int NoGroup = -1;

    /// <summary>The URL schemes of the games that were found on this computer, even if they were removed later.</summary>
    private readonly ObjectPrefData<List<string>> foundGames = new(PrefKeys.PushAppUrlScheme, []);

    /// <summary>A random number from 1 to 100, drawn once; <see cref="NoGroup"/> if the player wasn't new at that time.</summary>
    public int GroupNumber { get; private set; } = NoGroup;

    /// <summary>The service's configuration for the advertisements.</summary>
    public PushAppConfig AppConfig { get; private set; } = new();

    /// <summary>The player's test group: "B" sees advertisements, "A" doesn't. "none" means that the player doesn't take part in the test.</summary>
    public string PushAB
    {
        get
        {
            if (GroupNumber < 0) return "none";
            return GroupNumber > LastNumberOfGroupB ? "A" : "B";
        }
    }

    /// <summary>The index of the advertisement's current picture. The pictures alternate.</summary>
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

    /// <summary>Whether the player sees advertisements. Players who have ever chosen between two saves aren't new, so they see none.</summary>
    private bool CanSeeAds => Pictures.Length > 0 && PushAB == "B" && PageUrl != ""
        && !UPlayerPrefs.GetBool(PrefKeys.UseOnLinePData, false) && !foundGames.Value.Contains(UrlScheme);

    // The next methods return whether to show an advertisement on the title, after a win, and as a video.
    public bool LoginIsDisplay() => CanSeeAds && AppConfig.LoginDisplay == Enabled;
    public bool WinIsDisplay() => CanSeeAds && AppConfig.WinDisplay == Enabled;
    public bool VideoPlayerIsDisplay() => CanSeeAds && AppConfig.Level1Display == Enabled;

    /// <summary>Called at the start of the game. Draws the <see cref="GroupNumber"/> at the first start, and loads the configuration.</summary>
    public void Init()
    {
        if (!UPlayerPrefs.HasKey(PrefKeys.PushAppRandId))
        {
            var isNewPlayer = Data.LevelData.CurrentAbsUnlockLevel < 2;
            UPlayerPrefs.SetInt(PrefKeys.PushAppRandId, isNewPlayer ? Stage.Random.Between(1, 101) : NoGroup);
        }
        GroupNumber = UPlayerPrefs.GetInt(PrefKeys.PushAppRandId, NoGroup);
        ServiceClient.Send<PushAppConfig>(PushAppConfig.Path, new { }, config =>
        {
            AppConfig = config ?? AppConfig;
            ResetAdMaterial();
        });
    }

    /// <summary>Switches to the advertisement's next picture, and checks whether the player has installed the advertised game.</summary>
    public void ResetAdMaterial()
    {
        AdMaterialIndex = AdMaterialIndex == 0 ? 1 : 0;
        CheckForGame();
    }

    /// <summary>Returns the test group, the places with advertisements and the games that were found, for testers.</summary>
    public string GetPushStates() =>
        $"{PushAB} {GroupNumber}; {AppConfig.LoginDisplay}, {AppConfig.WinDisplay}, {AppConfig.Level1Display}; {string.Join(' ', foundGames.Value)}";

    /// <summary>Checks whether the player has installed the advertised game, and stores that. The player then sees no more advertisements.</summary>
    private void CheckForGame()
    {
        if (!CanSeeAds || !PlatformUtil.AppIsInstall(UrlScheme)) return;
        foundGames.Value = [.. foundGames.Value, UrlScheme];

        BQAnalyReport.InternalPush(GameFound, 1, 1);
        // "Reported that the player has installed the app."
        TesterToast.ShowMessage("已上报用户已经安装了app");
    }
}
