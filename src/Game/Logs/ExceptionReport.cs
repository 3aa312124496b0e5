namespace Quillet.Game;

/// <summary>Sends on each exception that is logged, its type first, but none that its own sending logs: that would never end.</summary>
public sealed class ExceptionReport(Action<string, string> send)
{
    private bool sending;

    /// <summary>For <see cref="Log.Written"/>.</summary>
    public void OnLog(LogLevel level, string text, Exception? error)
    {
        if (error is not null && !sending) Stage.Post(() => Send($"{error.GetType().Name}: {text}", error.StackTrace ?? ""));
    }

    private void Send(string text, string stackTrace)
    {
        sending = true;
        try { send(text, stackTrace); }
        catch (Exception fault) { Log.Warn($"An exception could not be reported: {fault.Message}"); }
        sending = false;
    }
}
