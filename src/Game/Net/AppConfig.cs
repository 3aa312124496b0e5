namespace Quillet.Game;

/// <summary>What is set before the managers are made.</summary>
public static class AppConfig
{
    private static bool reporting;

    public static void Init()
    {
        CPlayerPrefs.useRijndael(true);
        ConsoleManager._instacne!.Init();
        // Once, however often a game is started in this process.
        Log.Written -= ReportException;
        Log.Written += ReportException;
    }

    /// <summary>A fault in the report itself is not reported: that would never end.</summary>
    private static void ReportException(LogLevel level, string text, Exception? error)
    {
        if (error is null || reporting) return;
        Stage.Post(() =>
        {
            reporting = true;
            try { ReportDataManager.PostUseExceptoin_new(text, error.StackTrace ?? ""); }
            catch (Exception fault) { Log.Warn($"An exception could not be reported: {fault.Message}"); }
            reporting = false;
        });
    }
}
