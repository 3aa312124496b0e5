namespace Quillet.Game;

/// <summary>
/// Reports logged exceptions. Ignores exceptions that occur while a report is being sent. Reporting them could cause an endless series of reports.
/// </summary>
/// <param name="send">Sends a report. Its parameters are the type and message of the exception, and the stack trace.</param>
public sealed class ExceptionReporter(Action<string, string> send)
{
    private const int MaxReportsPerDay = 50;

    private static readonly string HomeFolder = Environment.GetFolderPath(Environment.SpecialFolder.UserProfile);

    /// <summary>The exceptions that were reported today. An exception may occur in every frame, but is reported only once per start and day.</summary>
    private readonly PerStage<HashSet<string>> reportedTexts = new(static () => []);

    private DateTime day;
    private bool isSending;

    /// <summary>Called for each line of the log. Reports its exception, if there is one.</summary>
    public void OnLog(LogLevel level, string text, Exception? error)
    {
        if (error is not null && !isSending) Stage.Post(() => Send($"{error.GetType().Name}: {text}", error.StackTrace ?? ""));
    }

    private void Send(string text, string stackTrace)
    {
        if (day != Stage.Clock.Now.Date) reportedTexts.Value.Clear();
        day = Stage.Clock.Now.Date;
        if (reportedTexts.Value.Count >= MaxReportsPerDay || !reportedTexts.Value.Add(text)) return;
        isSending = true;
        try { send(RemoveHomeFolder(text), RemoveHomeFolder(stackTrace)); }
        catch (Exception sendError) { Log.Warn($"An exception could not be reported: {sendError.Message}"); }
        isSending = false;
    }

    /// <summary>Removes the path of the user's folder, which can contain the player's name.</summary>
    private static string RemoveHomeFolder(string text) => HomeFolder.Length > 1 ? text.Replace(HomeFolder, "~") : text;
}
