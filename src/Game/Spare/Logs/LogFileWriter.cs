using System.Text;

namespace Quillet.Game.KeelLog;

/// <summary>Appends lines to a log file, which is named after the current day. It can be used on any thread.</summary>
public sealed class LogFileWriter
{
    private readonly Lock m_locker = new();
    private StreamWriter? m_streamWriter;

    public LogFileWriter()
    {
        try
        {
            var folder = Directory.CreateDirectory(Path.Combine(Stage.DataFolder, "logs")).FullName;
            var file = Path.Combine(folder, $"log_{Stage.Clock.Now:yyyyMMdd}.txt");
            var stream = new FileStream(file, FileMode.Append, FileAccess.Write, FileShare.ReadWrite);
            m_streamWriter = new StreamWriter(stream, new UTF8Encoding(false)) { AutoFlush = true };
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException) { Engine.Log.Error(error.Message); }
    }

    public void WriteLog(string msg)
    {
        lock (m_locker)
        {
            try { m_streamWriter?.WriteLine(msg); }
            catch (IOException error)
            {
                // Must be reset first, since the following warning may be written to this file as well.
                m_streamWriter = null;
                Engine.Log.Warn($"The log file can't be written any more: {error.Message}");
            }
        }
    }

    public void Release()
    {
        lock (m_locker)
        {
            m_streamWriter?.Dispose();
            m_streamWriter = null;
        }
    }
}
