namespace Quillet.Game;

/// <summary>Settings that must be made before the managers are created.</summary>
public static class AppConfig
{
    private static readonly ExceptionReporter Reporter = new(ReportDataManager.PostUseExceptoin_new);

    public static void Init()
    {
        CPlayerPrefs.useRijndael(true);
        ConsoleManager.Instance!.Init();
        // The handler is removed before it is added. Otherwise errors would be reported several times if several games are started in this process.
        Log.Written -= Reporter.OnLog;
        Log.Written += Reporter.OnLog;
    }
}
