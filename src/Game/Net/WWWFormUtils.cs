namespace Quillet.Game;

/// <summary>
/// Creates the forms that are sent to request a configuration. They contain the app's id and the version of the configuration that the game supports.
/// </summary>
public static partial class WWWFormUtils
{
    // The versions of the configurations. Some configurations have the same address, and the service distinguishes them by these numbers.
    private const int MainVersion = 20;
    private const int BusinessVersion = 21;
    private const int GardensVersion = 10005;
    private const int HalloweenVersion = 12001;
    private const int PostcardsVersion = 13001;

    private static (string, string) AppField => ("appid", Settings.PackageId);
    private static (string, string) PlatformField => ("platform", GameSetting.GetPlatform());

    public static IReadOnlyList<(string Name, string Value)> GetMainForm() => CreateForm(MainVersion);

    /// <summary>Returns the form that requests the schedule of the Halloween event.</summary>
    public static IReadOnlyList<(string Name, string Value)> GetBigActivityForm() => CreateForm(HalloweenVersion);

    /// <summary>Returns the form that requests the configuration of the postcards. The code also calls them "GoldPig".</summary>
    public static IReadOnlyList<(string Name, string Value)> GetGoldPigForm() => CreateForm(PostcardsVersion);

    /// <summary>Returns the form that requests the configuration of the gardens.</summary>
    /// <param name="group">The player's random number from 1 to 100, which never changes. Different numbers can get different configurations.</param>
    public static IReadOnlyList<(string Name, string Value)> GetButtflyForm(int group) =>
        [AppField, ("groupid", $"{group}"), PlatformField, CreateVersionField(GardensVersion)];

    public static IReadOnlyList<(string Name, string Value)> GetBundleForm() =>
        [AppField, CreateVersionField(GameSetting.BuildVersion), PlatformField, ("deviceid", PlatformUtil.GetDeviceId())];

    /// <summary>Returns the form that requests the list of configurations for the different groups of players.</summary>
    /// <param name="storeId">The version of the shop that the player has. If it is empty, the service chooses one by the player's group.</param>
    public static IReadOnlyList<(string Name, string Value)> GetBusinessForm(string storeId, int group) =>
        [.. CreateForm(BusinessVersion), storeId != "" ? ("groupab", storeId) : ("groupid", $"{group}")];

    private static IReadOnlyList<(string Name, string Value)> CreateForm(int version) => [AppField, PlatformField, CreateVersionField(version)];
    private static (string, string) CreateVersionField(int version) => ("ver", $"{version}");
}
