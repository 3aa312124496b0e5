using System.Net.NetworkInformation;

namespace Quillet.Game;

/// <summary>Information about the computer and the installed game, and services of the operating system.</summary>
public static partial class PlatformUtil
{
    /// <summary>The group to which a player belongs in A/B tests. Reports contain these names.</summary>
    public enum UserIDGroup { U_None, U_A, U_B }

    private const string InstallIdKey = "installId";
    private const string ForceReleaseKey = "forceRelease";

    private static readonly string VersionName = typeof(PlatformUtil).Assembly.GetName().Version!.ToString(3);
    private static readonly PerStage<UserIDGroup> UserIdGroupPerStage = new();
    private static readonly PerStage<bool> ForceOfflinePerStage = new();

    // ---- version and build ----

    public static string GetVersionName() => VersionName;

    /// <summary>
    /// The number by which servers recognise this release. Increase it if they have to distinguish a new release from the last one.
    /// </summary>
    public static int GetVersionCode() => 1;

    /// <summary>Whether this is a release build. Tests change this value to check how releases behave.</summary>
    public static bool IsReleaseBuild { get; set; } =
#if DEBUG
        false;
#else
        true;
#endif

    /// <summary>Whether a debug build behaves like a release. Testers can switch this on; it takes effect when the game starts again.</summary>
    public static bool ForceRelease { get => UPlayerPrefs.GetBool(ForceReleaseKey, false); set => UPlayerPrefs.SetBool(ForceReleaseKey, value); }

    /// <summary>Returns whether the game behaves like a release.</summary>
    /// <param name="ignoresForcedRelease">If true, <see cref="ForceRelease"/> doesn't count.</param>
    public static bool GetAppIsRelease(bool ignoresForcedRelease) =>
        IsReleaseBuild || (!ignoresForcedRelease && ForceRelease);

    // ---- country and language ----

    /// <summary>Returns the code of the player's country, such as "DE". Empty if the system doesn't provide one.</summary>
    public static string GetNativeCountry() => Stage.PlayerCulture.Name.Split('-') is [_, .., { Length: 2 } country] ? country : "";

    /// <summary>Returns the English name of the player's language, such as "German".</summary>
    public static string GetLanguage() => Stage.PlayerCulture.EnglishName.Split(' ')[0];

    // ---- ids ----

    /// <summary>Returns a random id, which is created when the game first needs it. It contains no information about the computer.</summary>
    public static string GetDeviceId()
    {
        if (!Stage.Store.Has(InstallIdKey)) Stage.Store.SetText(InstallIdKey, GetRandomDigits() + GetRandomDigits());
        return Stage.Store.GetText(InstallIdKey);

        static string GetRandomDigits() => $"{Stage.Random.Between(0, int.MaxValue):x8}";
    }

    public static string GetIDFA() => GetDeviceId();

    /// <summary>Always returns an empty text, because desktop systems have no advertising id.</summary>
    public static string GetAdId() => "";

    /// <summary>The player's group in A/B tests. Depends on the first character of the device id, unless <see cref="SetUserIDGroup"/> was called.</summary>
    public static UserIDGroup GetUserIDGroup
    {
        get
        {
            if (UserIdGroupPerStage.Value == UserIDGroup.U_None)
            {
                var isOdd = GetDeviceId() is [var first, ..] && first % 2 == 1;
                UserIdGroupPerStage.Value = isOdd ? UserIDGroup.U_B : UserIDGroup.U_A;
            }
            return UserIdGroupPerStage.Value;
        }
    }

    public static void SetUserIDGroup(UserIDGroup userIDGroup)
    {
        UserIdGroupPerStage.Value = userIDGroup;
        EventDispatcher.TriggerEvent(GlobalEvents.E_UserIDGroupChange);
    }

    // ---- network ----

    /// <summary>Whether the game behaves as if there were no network. Set by robots and tests.</summary>
    public static bool ForceOffline { get => ForceOfflinePerStage.Value; set => ForceOfflinePerStage.Value = value; }

    /// <summary>Returns whether the game can reach its service. A service in the same process needs no network.</summary>
    public static bool GetNetReachAble() => !ForceOffline && (ServiceConnection.IsLocal || NetworkInterface.GetIsNetworkAvailable());

    // ---- other programs ----

    /// <summary>Returns whether another game of the same studio is installed, by looking for its data folder.</summary>
    public static bool AppIsInstall(string folder) => SafeFile.IsSafeFileName(folder) && Directory.Exists(Path.Combine(PlayerFolder.Home, "..", folder));

    public static void CopyToBoard(string text) => Stage.Input.Clipboard.Text = text;

    /// <summary>Opens the player's mail program with a new message.</summary>
    public static void SendEmail(string subject, string body, string to) =>
        AddressDialog.OpenExternally($"mailto:{to}?subject={Uri.EscapeDataString(subject)}&body={Uri.EscapeDataString(body)}");
}
