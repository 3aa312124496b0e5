namespace Quillet.Game;

/// <summary>
/// Sends a report for each exception in the log. Exceptions during the sending of a report are ignored, because they could cause endless reports.
/// </summary>
/// <param name="send">Sends a report. The arguments are the exception's type and message, and its stack trace.</param>
public sealed class ExceptionReporter(Action<string, string> send)
{
    private const int MaxReportsPerDay = 50;

    private static readonly string HomeFolder = Environment.GetFolderPath(Environment.SpecialFolder.UserProfile);

    /// <summary>The exceptions that were reported today. Each one is reported only once per start and day, even if it occurs in every frame.</summary>
    private readonly PerStage<HashSet<string>> reportedTexts = new(static () => []);

    private DateTime day;
    private bool isSending;

    /// <summary>Called for each line of the log. If the line has an exception, a report is sent.</summary>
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

    /// <summary>Replaces the path of the home folder by "~", because it can contain the player's name.</summary>
    private static string RemoveHomeFolder(string text) => HomeFolder.Length > 1 ? text.Replace(HomeFolder, "~") : text;
}
