namespace Quillet.Game;

/// <summary>What the game asks of the computer that it runs on.</summary>
public static class PlatformUtil
{
    private const string InstallId = "installId";

#if DEBUG
    private const bool IsReleaseBuild = false;
#else
    private const bool IsReleaseBuild = true;
#endif

    /// <summary>Whether players get this build. A tester can make any build behave so, unless that is ignored.</summary>
    public static bool GetAppIsRelease(bool ignoreForce) =>
        IsReleaseBuild || (!ignoreForce && UPlayerPrefs.GetBool("forceRelease", false));

    public static string GetVersionName() => typeof(PlatformUtil).Assembly.GetName().Version!.ToString(3);

    /// <summary>Grows with each release that servers have to tell from the one before.</summary>
    public static int GetVersionCode() => 1;

    /// <summary>Two letters, such as "DE"; empty when the computer doesn't say.</summary>
    public static string GetNativeCountry() => Stage.PlayerCulture.Name.Split('-') is [_, .., { Length: 2 } country] ? country : "";

    /// <summary>Drawn once for each installation; nothing about the computer can be read from it.</summary>
    public static string GetDeviceId()
    {
        if (!Stage.Store.Has(InstallId)) Stage.Store.SetText(InstallId, $"{Stage.Chance.Between(0, int.MaxValue):x8}{Stage.Chance.Between(0, int.MaxValue):x8}");
        return Stage.Store.GetText(InstallId);
    }
}
