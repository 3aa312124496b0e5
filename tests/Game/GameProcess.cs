using System.Diagnostics;

namespace Quillet.Tests;

/// <summary>
/// The program itself, played by a robot in a small window until somebody kills it.
/// What it complains about is shown when it ends in another way than it should.
/// </summary>
internal sealed class GameProcess : IDisposable
{
    /// <summary>
    /// On which nothing comes by itself.
    /// Each game starts on it, so that a failure can be repeated, and a clock that jumps would bring another day's gift.
    /// </summary>
    private const string Day = "2026-03-04T12:00Z";
    /// <summary>What the system says of a process that was killed.</summary>
    private const int Killed = 128 + 9;

    private readonly Process process;
    private readonly Task<string> complaints;

    /// <param name="program">The folder with it, if it isn't this one.</param>
    public GameProcess(string data, string robot, string[] more, string? program = null)
    {
        // Of an option that is given twice the last one counts.
        string[] options = ["--data", data, "--robot", robot, "--size", "270x480", "--seed", "1", "--now", Day, .. more];
        process = Process.Start(new ProcessStartInfo(Path.Combine(program ?? AppContext.BaseDirectory, "Quillet.Desktop"), options)
        {
            RedirectStandardOutput = true, RedirectStandardError = true,
            // A language that writes 10,0, the day before the month, and another capital for i: that mustn't matter. Where pictures are
            // drawn without a graphics card, one thread does, so that several games leave each other room.
            Environment = { ["LC_ALL"] = "tr_TR", ["LP_NUM_THREADS"] = "1" },
        })!;
        complaints = process.StandardError.ReadToEndAsync();
    }

    /// <summary>What the robot says.</summary>
    public StreamReader Output => process.StandardOutput;

    /// <summary>What the game complained about. It is known when it has ended.</summary>
    public string ErrorOutput => complaints.Result;

    /// <summary>Whether it ends by itself before that.</summary>
    public bool WaitForExit(TimeSpan longest) => process.WaitForExit(longest);

    /// <summary>Whatever it does now. If it had ended before, the robot must have come to its end.</summary>
    /// <returns>Whether it still played.</returns>
    public bool Kill()
    {
        process.Kill();
        process.WaitForExit();
        if (process.ExitCode is not (0 or Killed)) Assert.Fail($"The game ended with {process.ExitCode}: {ErrorOutput}");
        return process.ExitCode == Killed;
    }

    /// <summary>Where a test fails it mustn't play on.</summary>
    public void Dispose()
    {
        process.Kill();
        process.Dispose();
    }
}
