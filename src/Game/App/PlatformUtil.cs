using System.Net.NetworkInformation;

namespace Quillet.Game;

/// <summary>Information about the computer and the installed game, and services of the operating system.</summary>
public static class PlatformUtil
{
    /// <summary>The two groups of players for A/B tests. Reports contain these names.</summary>
    public enum UserIDGroup { U_None, U_A, U_B }

    private const string InstallIdKey = "installId", ForceReleaseKey = "forceRelease";

    private static readonly string VersionName = typeof(PlatformUtil).Assembly.GetName().Version!.ToString(3);
    private static readonly PerStage<UserIDGroup> UserIdGroupPerStage = new();
    private static readonly PerStage<bool> ForceOfflinePerStage = new();

    // ---- version and build ----

    public static string GetVersionName() => VersionName;

    /// <summary>Tells servers which release this is. Increase it if they have to distinguish a release from the previous one.</summary>
    public static int GetVersionCode() => 1;

    /// <summary>Whether this is a release build. Tests change it to check the behaviour of releases.</summary>
    public static bool IsReleaseBuild { get; set; } =
#if DEBUG
        false;
#else
        true;
#endif

    /// <summary>Lets a tester make a debug build behave like a release. Takes effect at the next start.</summary>
    public static bool ForceRelease { get => UPlayerPrefs.GetBool(ForceReleaseKey, false); set => UPlayerPrefs.SetBool(ForceReleaseKey, value); }

    /// <summary>Whether the game behaves like a release.</summary>
    /// <param name="ignoresForcedRelease">Whether only the build itself counts, and not <see cref="ForceRelease"/>.</param>
    public static bool GetAppIsRelease(bool ignoresForcedRelease) =>
        IsReleaseBuild || (!ignoresForcedRelease && ForceRelease);

    // ---- country and language ----

    /// <summary>Returns a code of two letters, such as "DE"; empty if the system has none set.</summary>
    public static string GetNativeCountry() => Stage.PlayerCulture.Name.Split('-') is [_, .., { Length: 2 } country] ? country : "";

    /// <summary>Returns the English name of the system's language, such as "German".</summary>
    public static string GetLanguage() => Stage.PlayerCulture.EnglishName.Split(' ')[0];

    // ---- ids ----

    /// <summary>Returns a random id that is created once per installation. It reveals nothing about the computer.</summary>
    public static string GetDeviceId()
    {
        if (!Stage.Store.Has(InstallIdKey))
            Stage.Store.SetText(InstallIdKey, $"{Stage.Random.Between(0, int.MaxValue):x8}{Stage.Random.Between(0, int.MaxValue):x8}");
        return Stage.Store.GetText(InstallIdKey);
    }

    public static string GetIDFA() => GetDeviceId();

    /// <summary>Always empty: desktop systems have no advertising id.</summary>
    public static string GetAdId() => "";

    /// <summary>The player's group, which depends on the first character of the device id.</summary>
    public static UserIDGroup GetUserIDGroup
    {
        get
        {
            if (UserIdGroupPerStage.Value != UserIDGroup.U_None) return UserIdGroupPerStage.Value;
            var isOdd = GetDeviceId() is [var first, ..] && first % 2 == 1;
            UserIdGroupPerStage.Value = isOdd ? UserIDGroup.U_B : UserIDGroup.U_A;
            return UserIdGroupPerStage.Value;
        }
    }

    public static void SetUserIDGroup(UserIDGroup userIDGroup)
    {
        UserIdGroupPerStage.Value = userIDGroup;
        EventDispatcher.TriggerEvent(GlobalEvents.E_UserIDGroupChange);
    }

    // ---- network ----

    /// <summary>Lets robots and tests simulate a missing connection.</summary>
    public static bool ForceOffline { get => ForceOfflinePerStage.Value; set => ForceOfflinePerStage.Value = value; }

    /// <summary>Whether the game's service can be reached. If the service runs in this process, that doesn't need a network.</summary>
    public static bool GetNetReachAble() => !ForceOffline && (ServiceConnection.IsLocal || NetworkInterface.GetIsNetworkAvailable());

    // ---- other programs ----

    /// <summary>Whether another game of the same studio is installed, judging by its data folder next to this game's.</summary>
    public static bool AppIsInstall(string folder) => SafeFile.IsSafeFileName(folder) && Directory.Exists(Path.Combine(PlayerFolder.Home, "..", folder));

    /// <summary>Always -1: the versions of other programs aren't known.</summary>
    public static int GetAppVerCode(string id) => -1;

    public static void CopyToBoard(string text) => Stage.Input.Clipboard.Text = text;

    /// <summary>Opens a new message in the player's mail program.</summary>
    public static void SendEmail(string subject, string body, string to) =>
        AddressDialog.OpenExternally($"mailto:{to}?subject={Uri.EscapeDataString(subject)}&body={Uri.EscapeDataString(body)}");
}
