namespace Quillet.Game;

/// <summary>Creates the forms of requests for configurations. They identify the app and the version of the configuration that it supports.</summary>
public static class WWWFormUtils
{
    public const int MainVersion = 20, IapVersion = 10, BusinessVersion = 21, ActivityVersion = 11, ButterflyConfigVersion = 10005, EconomicVersion = 2,
        BigActivitysVersion = 12001, PushAppVersion = 1, GoldPigConfigVersion = 13001, TileOpenConfigVersion = 15001;

    public static IReadOnlyList<(string Name, string Value)> GetMainForm() => Form(MainVersion);
    public static IReadOnlyList<(string Name, string Value)> GetActivityForm() => Form(ActivityVersion);
    public static IReadOnlyList<(string Name, string Value)> GetBigActivityForm() => Form(BigActivitysVersion);
    public static IReadOnlyList<(string Name, string Value)> GetBackgroundForm() => [App, Platform, ("type", "1")];
    public static IReadOnlyList<(string Name, string Value)> GetIapForm() => Form(IapVersion);
    public static IReadOnlyList<(string Name, string Value)> GetGoldPigForm() => Form(GoldPigConfigVersion);
    public static IReadOnlyList<(string Name, string Value)> GetTileOpenForm() => Form(TileOpenConfigVersion);
    public static IReadOnlyList<(string Name, string Value)> GetPushAppForm() => [App, ("groupid", "1"), Platform, Version(PushAppVersion)];

    public static IReadOnlyList<(string Name, string Value)> GetBundleForm() =>
        [App, Version(GameSetting.BuildVersion), Platform, ("deviceid", PlatformUtil.GetDeviceId())];

    /// <param name="storeId">The shop that was assigned to the player. If it is empty, the service chooses one by the player's group.</param>
    public static IReadOnlyList<(string Name, string Value)> GetBusinessForm(string storeId, int group) =>
        [.. Form(BusinessVersion), storeId != "" ? ("groupab", storeId) : ("groupid", $"{group}")];

    public static IReadOnlyList<(string Name, string Value)> GetButtflyForm(int group) =>
        [App, ("groupid", $"{group}"), Platform, Version(ButterflyConfigVersion)];
    public static IReadOnlyList<(string Name, string Value)> GetEconomicForm(int group) => [.. Form(EconomicVersion), ("groupid", $"{group}")];

    private static (string, string) App => ("appid", Settings.PackageId);
    private static (string, string) Platform => ("platform", GameSetting.GetPlatform());

    private static IReadOnlyList<(string Name, string Value)> Form(int version) => [App, Platform, Version(version)];
    private static (string, string) Version(int version) => ("ver", $"{version}");
}
