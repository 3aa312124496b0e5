using System.Diagnostics;

namespace Quillet.Server;

/// <summary>What the server says about calls. It leaves out what is too much, since whoever is refused again and again would fill the disk with it.</summary>
internal sealed class Journal(Action<string> write)
{
    private const int Most = 100, Longest = 4000;
    private static readonly TimeSpan each = TimeSpan.FromMinutes(1);

    private readonly Lock door = new();
    private long begun = Stopwatch.GetTimestamp();
    private int lines;

    public void Say(string line)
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
