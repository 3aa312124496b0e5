namespace Quillet.Game;

/// <summary>Creates the forms of requests for configurations. They identify the app and the version of the configuration that it supports.</summary>
public static class WWWFormUtils
{
    public const int MainVersion = 20, IapVersion = 10, BusinessVersion = 21, ActivityVersion = 11, ButterflyConfigVersion = 10005, EconomicVersion = 2,
        BigActivitysVersion = 12001, PushAppVersion = 1, GoldPigConfigVersion = 13001, TileOpenConfigVersion = 15001;

    public static IReadOnlyList<(string Name, string Value)> GetMainForm() => CreateForm(MainVersion);
    public static IReadOnlyList<(string Name, string Value)> GetActivityForm() => CreateForm(ActivityVersion);
    public static IReadOnlyList<(string Name, string Value)> GetBigActivityForm() => CreateForm(BigActivitysVersion);
    public static IReadOnlyList<(string Name, string Value)> GetBackgroundForm() => [AppField, PlatformField, ("type", "1")];
    public static IReadOnlyList<(string Name, string Value)> GetIapForm() => CreateForm(IapVersion);
    public static IReadOnlyList<(string Name, string Value)> GetGoldPigForm() => CreateForm(GoldPigConfigVersion);
    public static IReadOnlyList<(string Name, string Value)> GetTileOpenForm() => CreateForm(TileOpenConfigVersion);
    public static IReadOnlyList<(string Name, string Value)> GetPushAppForm() =>
        [AppField, ("groupid", "1"), PlatformField, CreateVersionField(PushAppVersion)];

    public static IReadOnlyList<(string Name, string Value)> GetBundleForm() =>
        [AppField, CreateVersionField(GameSetting.BuildVersion), PlatformField, ("deviceid", PlatformUtil.GetDeviceId())];

    /// <param name="storeId">The shop that was assigned to the player. If it is empty, the service chooses one by the player's group.</param>
    public static IReadOnlyList<(string Name, string Value)> GetBusinessForm(string storeId, int group) =>
        [.. CreateForm(BusinessVersion), storeId != "" ? ("groupab", storeId) : ("groupid", $"{group}")];

    public static IReadOnlyList<(string Name, string Value)> GetButtflyForm(int group) =>
        [AppField, ("groupid", $"{group}"), PlatformField, CreateVersionField(ButterflyConfigVersion)];
    public static IReadOnlyList<(string Name, string Value)> GetEconomicForm(int group) => [.. CreateForm(EconomicVersion), ("groupid", $"{group}")];

    private static (string, string) AppField => ("appid", Settings.PackageId);
    private static (string, string) PlatformField => ("platform", GameSetting.GetPlatform());

    private static IReadOnlyList<(string Name, string Value)> CreateForm(int version) => [AppField, PlatformField, CreateVersionField(version)];
    private static (string, string) CreateVersionField(int version) => ("ver", $"{version}");
}
