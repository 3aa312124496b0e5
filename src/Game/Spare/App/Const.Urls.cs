/*
 * Builds the addresses of web services from a path and a host. Each one is a property that is
 * computed again at every read, so it isn't fixed at startup as a static field would be.
 */
namespace Quillet.Game;

// The addresses of web services that the game doesn't use.
public static partial class Const
{
    /// <summary>
    /// Passes on BackgroundListUrl, so a change there applies here too.
    /// </summary>
    public static string SandboxBackgroundListUrl => BackgroundListUrl;
    public static string EconomyConfigUrl => CreateApiUrl("/api/glyphFair/wordsConfigNs");
    public static string PushAppConfigUrl => CreateApiUrl("/api/glyphFair/pushInitConfig");
    public static string GiftCodeUrl => CreateApiUrl("/words/insert/checkCode");
    public static string ReportStartUrl => CreateApiUrl("/words/insert/updateLogin");
    public static string GatherEmailUrl => CreateApiUrl("/words/insert/userEmail");
    public static string WordBankUrl => CreateUrl("http", Settings.BundleHost, "");
    public static string PuzzlePicturesUrl => CreateUrl("http", Settings.PictureHost, "/word/puzzlebg/");
}
