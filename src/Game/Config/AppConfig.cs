namespace Quillet.Game;

/// <summary>What is set before the managers are made.</summary>
public static class AppConfig
{
    private static readonly ExceptionReporter report = new(ReportDataManager.PostUseExceptoin_new);

    public static void Init()
    {
        CPlayerPrefs.useRijndael(true);
        ConsoleManager._instacne!.Init();
        // Once, however often a game is started in this process.
        Log.Written -= report.OnLog;
        Log.Written += report.OnLog;
    }
}
