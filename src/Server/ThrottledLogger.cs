/*
 * Counts lines in a period that restarts with the first line logged after it runs out, so no timer
 * is needed. One instance is both the provider and the logger for every category, so Log and
 * direct calls to LogLine share one budget.
 */
using System.Diagnostics;

namespace Quillet.Server;

/// <summary>
/// Logs errors, but only a limited number of lines per minute. Clients can cause any number of errors, which would otherwise fill the disk.
/// </summary>
internal sealed class ThrottledLogger(Action<string> write) : ILoggerProvider, ILogger
{
    private const int MaxLinesPerPeriod = 100, MaxLineLength = 4000;
    private static readonly TimeSpan Period = TimeSpan.FromMinutes(1);

    private readonly Lock writeLock = new();
    private long periodStart = Stopwatch.GetTimestamp();
    private int linesInPeriod;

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
        // Also held during the write, so that this logger passes on one line at a time.
        lock (writeLock)
        {
            if (Stopwatch.GetElapsedTime(periodStart) > Period)
            {
                // After 250 lines in a period, 100 were written and this reports 150, once the
                // next line arrives.
                if (linesInPeriod > MaxLinesPerPeriod) write($"{linesInPeriod - MaxLinesPerPeriod:N0} more lines were left out");
                periodStart = Stopwatch.GetTimestamp();
                linesInPeriod = 0;
            }
            // Dropped lines count too, because the report needs their number.
            linesInPeriod++;
            if (linesInPeriod <= MaxLinesPerPeriod) write(line.Length > MaxLineLength ? line[..MaxLineLength] : line);
        }
    }
}
