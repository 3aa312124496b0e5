namespace Quillet.Game;

/// <summary>Creates the forms of requests for configurations. They identify the app and the version of the configuration that it supports.</summary>
public static class WWWFormUtils
{
    // Several configurations have the same address. There, the version also says which of them is requested.
    private const int MainVersion = 20;
    private const int BusinessVersion = 21;
    private const int GardensVersion = 10005;
    private const int HalloweenVersion = 12001;
    private const int PostcardsVersion = 13001;

    private static (string, string) AppField => ("appid", Settings.PackageId);
    private static (string, string) PlatformField => ("platform", GameSetting.GetPlatform());

    public static IReadOnlyList<(string Name, string Value)> GetMainForm() => CreateForm(MainVersion);

    /// <summary>Returns the form for the schedule of the Halloween nights.</summary>
    public static IReadOnlyList<(string Name, string Value)> GetBigActivityForm() => CreateForm(HalloweenVersion);

    /// <summary>Returns the form for the configuration of the postcards.</summary>
    public static IReadOnlyList<(string Name, string Value)> GetGoldPigForm() => CreateForm(PostcardsVersion);

    /// <summary>Returns the form for the configuration of the gardens.</summary>
    /// <param name="group">A random number from 1 to 100 that stays the same. It decides which of several configurations the player gets.</param>
    public static IReadOnlyList<(string Name, string Value)> GetButtflyForm(int group) =>
        [AppField, ("groupid", $"{group}"), PlatformField, CreateVersionField(GardensVersion)];

    public static IReadOnlyList<(string Name, string Value)> GetBundleForm() =>
        [AppField, CreateVersionField(GameSetting.BuildVersion), PlatformField, ("deviceid", PlatformUtil.GetDeviceId())];

    /// <summary>Returns the form for the addresses of the player segments' configurations.</summary>
    /// <param name="storeId">The shop that was assigned to the player. If it is empty, the service chooses one by the player's group.</param>
    public static IReadOnlyList<(string Name, string Value)> GetBusinessForm(string storeId, int group) =>
        [.. CreateForm(BusinessVersion), storeId != "" ? ("groupab", storeId) : ("groupid", $"{group}")];

    private static IReadOnlyList<(string Name, string Value)> CreateForm(int version) => [AppField, PlatformField, CreateVersionField(version)];
    private static (string, string) CreateVersionField(int version) => ("ver", $"{version}");
}
