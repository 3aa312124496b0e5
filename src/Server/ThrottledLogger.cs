using System.Diagnostics;

namespace Quillet.Server;

/// <summary>
/// All that the server and the web server below it complain about.
/// It leaves out what is too much, since whoever is refused again and again would fill the disk with it.
/// </summary>
internal sealed class ThrottledLogger(Action<string> write) : ILoggerProvider, ILogger
{
    private const int Most = 100, Longest = 4000;
    private static readonly TimeSpan each = TimeSpan.FromMinutes(1);

    private readonly Lock door = new();
    private long begun = Stopwatch.GetTimestamp();
    private int lines;

    public ILogger CreateLogger(string categoryName) => this;
    public bool IsEnabled(LogLevel logLevel) => logLevel >= LogLevel.Warning;
    public IDisposable? BeginScope<TState>(TState state) where TState : notnull => null;

    public void Log<TState>(LogLevel logLevel, EventId eventId, TState state, Exception? exception, Func<TState, Exception?, string> formatter)
    {
        if (IsEnabled(logLevel)) LogLine($"{formatter(state, exception)} {exception}");
    }

    public void Dispose() { }

    public void LogLine(string line)
    {
        lock (door)
        {
            if (Stopwatch.GetElapsedTime(begun) > each)
            {
                if (lines > Most) write($"{lines - Most:N0} more lines were left out");
                (begun, lines) = (Stopwatch.GetTimestamp(), 0);
            }
            if (++lines <= Most) write(line.Length > Longest ? line[..Longest] : line);
        }
    }
}
