using System.Net.NetworkInformation;

namespace Quillet.Game;

/// <summary>What the game asks of the computer that it runs on.</summary>
public static class PlatformUtil
{
    /// <summary>Two halves of all players, for comparing.</summary>
    public enum UserIDGroup { U_None, U_A, U_B }

    private const string InstallId = "installId", Forced = "forceRelease";

    private static readonly string version = typeof(PlatformUtil).Assembly.GetName().Version!.ToString(3);
    private static readonly PerStage<UserIDGroup> curUserIDGroup = new();
    private static readonly PerStage<bool> cutOff = new();

    /// <summary>Tests play what players get, whatever they were built as.</summary>
    public static bool IsReleaseBuild { get; set; } =
#if DEBUG
        false;
#else
        true;
#endif

    /// <summary>Whether players get this build. A tester can make any build behave so, unless that is ignored.</summary>
    public static bool GetAppIsRelease(bool ignoreForce) =>
        IsReleaseBuild || (!ignoreForce && ForceRelease);

    /// <summary>Has a test build behave like a release, from the next start on.</summary>
    public static bool ForceRelease { get => UPlayerPrefs.GetBool(Forced, false); set => UPlayerPrefs.SetBool(Forced, value); }

    public static string GetVersionName() => version;

    /// <summary>Grows with each release that servers have to tell from the one before.</summary>
    public static int GetVersionCode() => 1;

    /// <summary>Two letters, such as "DE"; empty when the computer doesn't say.</summary>
    public static string GetNativeCountry() => Stage.PlayerCulture.Name.Split('-') is [_, .., { Length: 2 } country] ? country : "";

    /// <summary>Such as "English".</summary>
    public static string GetLanguage() => Stage.PlayerCulture.EnglishName.Split(' ')[0];

    /// <summary>Which half this player belongs to.</summary>
    public static UserIDGroup GetUserIDGroup => curUserIDGroup.Value != UserIDGroup.U_None
        ? curUserIDGroup.Value
        : curUserIDGroup.Value = GetIDFA() is [var first, ..] && first % 2 == 1 ? UserIDGroup.U_B : UserIDGroup.U_A;

    public static void SetUserIDGroup(UserIDGroup userIDGroup)
    {
        curUserIDGroup.Value = userIDGroup;
        EventDispatcher.TriggerEvent(GlobalEvents.E_UserIDGroupChange);
    }

    /// <summary>Whether the game's service can be reached. That in this process needs no network.</summary>
    public static bool GetNetReachAble() => !ForceOffline && (ServiceConnection.IsLocal || NetworkInterface.GetIsNetworkAvailable());
    /// <summary>Robots and tests pull the plug.</summary>
    public static bool ForceOffline { get => cutOff.Value; set => cutOff.Value = value; }

    /// <summary>Whether another game of this maker has a folder beside this one's. Nothing else is known of other programs.</summary>
    public static bool AppIsInstall(string folder) => SafeFile.IsSafeFileName(folder) && Directory.Exists(Path.Combine(PlayerFolder.Home, "..", folder));
    public static int GetAppVerCode(string id) => -1;

    public static void CopyToBoard(string content) => Stage.Input.Clipboard.Text = content;

    public static void SendEmail(string subject, string body, string to) =>
        AddressDialog.OpenExternally($"mailto:{to}?subject={Uri.EscapeDataString(subject)}&body={Uri.EscapeDataString(body)}");

    public static string GetIDFA() => GetDeviceId();
    /// <summary>Nobody follows players by an advertising number here.</summary>
    public static string GetAdId() => "";

    /// <summary>Drawn once for each installation; nothing about the computer can be read from it.</summary>
    public static string GetDeviceId()
    {
        if (!Stage.Store.Has(InstallId))
            Stage.Store.SetText(InstallId, $"{Stage.Random.Between(0, int.MaxValue):x8}{Stage.Random.Between(0, int.MaxValue):x8}");
        return Stage.Store.GetText(InstallId);
    }
}
