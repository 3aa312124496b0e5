namespace Quillet.Game;

/// <summary>Sends on each exception that is logged, its type first, but none that its own sending logs: that would never end.</summary>
public sealed class ExceptionReporter(Action<string, string> send)
{
    private const int Most = 50;

    private static readonly string home = Environment.GetFolderPath(Environment.SpecialFolder.UserProfile);

    /// <summary>What is broken fails in every frame, and is told once a start, and on each day of a game that is never closed.</summary>
    private readonly PerStage<HashSet<string>> told = new(static () => []);
    private DateTime day;
    private bool sending;

    /// <summary>For <see cref="Log.Written"/>.</summary>
    public void OnLog(LogLevel level, string text, Exception? error)
    {
        if (error is not null && !sending) Stage.Post(() => Send($"{error.GetType().Name}: {text}", error.StackTrace ?? ""));
    }

    private void Send(string text, string stackTrace)
    {
        if (day != Stage.Clock.Now.Date) told.Value.Clear();
        day = Stage.Clock.Now.Date;
        if (told.Value.Count >= Most || !told.Value.Add(text)) return;
        sending = true;
        try { send(Nameless(text), Nameless(stackTrace)); }
        catch (Exception fault) { Log.Warn($"An exception could not be reported: {fault.Message}"); }
        sending = false;
    }

    /// <summary>The way to a file names whose computer it is.</summary>
    private static string Nameless(string text) => home.Length > 1 ? text.Replace(home, "~") : text;
}
