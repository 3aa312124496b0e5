using Quillet.Service;

namespace Quillet.Game;

/// <summary>
/// The other game that is shown to the player: to most of those who were new when this came, where the service has pictures for it and
/// the settings a page. Nobody looks which programs are on the computer.
/// </summary>
public sealed class PushAppData
{
    private const int Shown = 1, LastOfGroupB = 80;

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

    public static string Page => Settings.SiblingPage;

    private int[] Pictures => AppConfig.TextureArray ?? [];
    private bool IsPushAppUser => Pictures.Length > 0 && PushAB == "B" && Page != "";

    public bool LoginIsDisplay() => IsPushAppUser && AppConfig.LoginDisplay == Shown;
    public bool WinIsDisplay() => IsPushAppUser && AppConfig.WinDisplay == Shown;

    public void Init()
    {
        if (!UPlayerPrefs.HasKey(PrefKeys.PushAppRandId)) UPlayerPrefs.SetInt(PrefKeys.PushAppRandId, Data.LevelData.CurrentAbsUnlockLevel < 2 ? Stage.Chance.Between(1, 101) : -1);
        RandId = UPlayerPrefs.GetInt(PrefKeys.PushAppRandId, -1);
        Ask.For<PushAppConfig>(PushAppConfig.Path, new { }, config =>
        {
            AppConfig = config ?? AppConfig;
            ResetAdMaterial();
        });
    }

    public void ResetAdMaterial() => AdMaterialIndex = AdMaterialIndex == 0 ? 1 : 0;
}
