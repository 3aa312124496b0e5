using System.Text;

namespace Quillet.Game.KeelLog;

/// <summary>Appends lines to a log file, which is named after the current day. It can be used on any thread.</summary>
public sealed class LogFileWriter
{
    private readonly Lock writeLock = new();
    private StreamWriter? writer;

    public LogFileWriter()
    {
        try
        {
            var folder = Directory.CreateDirectory(Path.Combine(Stage.DataFolder, "logs")).FullName;
            var file = Path.Combine(folder, $"log_{Stage.Clock.Now:yyyyMMdd}.txt");
            var stream = new FileStream(file, FileMode.Append, FileAccess.Write, FileShare.ReadWrite);
            writer = new StreamWriter(stream, new UTF8Encoding(false)) { AutoFlush = true };
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException) { Engine.Log.Error(error.Message); }
    }

    public void WriteLine(string line)
    {
        lock (writeLock)
        {
            try { writer?.WriteLine(line); }
            catch (IOException error)
            {
                // Must be reset first, since the following warning may be written to this file as well.
                writer = null;
                Engine.Log.Warn($"The log file can't be written any more: {error.Message}");
            }
        }
    }

    public void Release()
    {
        lock (writeLock)
        {
            writer?.Dispose();
            writer = null;
        }
    }
}
