using Quillet.Service;

namespace Quillet.Game;

/// <summary>
/// The other game that is shown to the player: to most of those who were new when this came and don't have it, where the service has
/// pictures for it and the settings a page.
/// </summary>
public sealed class PushAppData
{
    private const int Shown = 1, LastOfGroupB = 80;

    /// <summary>The names of other games that were found on this computer.</summary>
    private readonly ObjectPrefData<List<string>> urlSchemeList = new(PrefKeys.PushAppUrlScheme, []);

    /// <summary>From 1 to 100, drawn once; -1 for who had played before.</summary>
    public int RandId { get; private set; } = -1;
    public PushAppConfig AppConfig { get; private set; } = new();

    /// <summary>"B" is shown the other game, "A" isn't, and others aren't asked about.</summary>
    public string PushAB => RandId < 0 ? "none" : RandId > LastOfGroupB ? "A" : "B";

    /// <summary>Which picture shows; they take turns.</summary>
    public int AdMaterialIndex
    {
        get => Pictures.Contains(UPlayerPrefs.GetInt(PrefKeys.AdMaterialIndex)) ? UPlayerPrefs.GetInt(PrefKeys.AdMaterialIndex) : Pictures.FirstOrDefault();
        private set => UPlayerPrefs.SetInt(PrefKeys.AdMaterialIndex, value);
    }

    public static string PageUrl => Settings.SiblingPage;

    private int[] Pictures => AppConfig.TextureArray ?? [];
    private string UrlScheme => AppConfig.UrlScheme ?? "";
    /// <summary>Who has chosen between two saved games isn't new, whatever this one says.</summary>
    private bool IsPushAppUser => Pictures.Length > 0 && PushAB == "B" && PageUrl != ""
        && !UPlayerPrefs.GetBool(PrefKeys.UseOnLinePData, false) && !urlSchemeList.Value.Contains(UrlScheme);

    public bool LoginIsDisplay() => IsPushAppUser && AppConfig.LoginDisplay == Shown;
    public bool WinIsDisplay() => IsPushAppUser && AppConfig.WinDisplay == Shown;
    public bool VideoPlayerIsDisplay() => IsPushAppUser && AppConfig.Level1Display == Shown;

    public void Init()
    {
        if (!UPlayerPrefs.HasKey(PrefKeys.PushAppRandId))
            UPlayerPrefs.SetInt(PrefKeys.PushAppRandId, Data.LevelData.CurrentAbsUnlockLevel < 2 ? Stage.Random.Between(1, 101) : -1);
        RandId = UPlayerPrefs.GetInt(PrefKeys.PushAppRandId, -1);
        ServiceClient.Send<PushAppConfig>(PushAppConfig.Path, new { }, config =>
        {
            AppConfig = config ?? AppConfig;
            ResetAdMaterial();
        });
    }

    /// <summary>The next picture's turn. The player may have got the game meanwhile.</summary>
    public void ResetAdMaterial()
    {
        AdMaterialIndex = AdMaterialIndex == 0 ? 1 : 0;
        CheckInstall();
    }

    /// <summary>For testers: who the player is to it, where it would be shown, and what was found here.</summary>
    public string GetPushStates() =>
        $"{PushAB} {RandId}; {AppConfig.LoginDisplay}, {AppConfig.WinDisplay}, {AppConfig.Level1Display}; {string.Join(' ', urlSchemeList.Value)}";

    /// <summary>Whoever has it, or had it once, isn't shown it any more.</summary>
    private void CheckInstall()
    {
        if (!IsPushAppUser || !PlatformUtil.AppIsInstall(UrlScheme)) return;
        urlSchemeList.Value = [.. urlSchemeList.Value, UrlScheme];
        BQAnalyReport.InternalPush(2, 1, 1);
        TesterToast.ShowMessage("已上报用户已经安装了app");
    }
}
