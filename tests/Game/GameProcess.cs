using System.Diagnostics;

namespace Quillet.Tests;

/// <summary>
/// The game as a process of its own, played by a robot in a small window until the test kills it.
/// If the process exits with an error, the test fails and shows the error output.
/// </summary>
internal sealed class GameProcess : IDisposable
{
    /// <summary>
    /// Date on which every game starts, so that failures can be repeated. No event opens by itself on it,
    /// and a new date at each start would bring another daily gift.
    /// </summary>
    private const string StartTime = "2026-03-04T12:00Z";

    /// <summary>Exit code of a process that was ended by SIGKILL.</summary>
    private const int KilledExitCode = 128 + 9;

    private readonly Process process;
    private readonly Task<string> errorOutput;

    /// <param name="data">Folder with the player's data.</param>
    /// <param name="robot">What plays the game, as for the option <c>--robot</c>.</param>
    /// <param name="moreOptions">Options on the command line. They override the default ones.</param>
    /// <param name="program">Folder with the program; by default the one with the tests.</param>
    public GameProcess(string data, string robot, string[] moreOptions, string? program = null)
    {
        // If an option is given twice, the last one counts.
        string[] options = ["--data", data, "--robot", robot, "--size", "270x480", "--seed", "1", "--now", StartTime, .. moreOptions];
        process = Process.Start(new ProcessStartInfo(Path.Combine(program ?? AppContext.BaseDirectory, "Quillet.Desktop"), options)
        {
            RedirectStandardOutput = true, RedirectStandardError = true,
            // Turkish writes 10,0 and the day before the month, and its capital i has a dot: none of this may break the game.
            // Without a graphics card Mesa renders in software: one thread per game leaves room for several games at once.
            Environment = { ["LC_ALL"] = "tr_TR", ["LP_NUM_THREADS"] = "1" },
        })!;
        errorOutput = process.StandardError.ReadToEndAsync();
    }

    /// <summary>Standard output, with the robot's messages.</summary>
    public StreamReader Output => process.StandardOutput;

    /// <summary>Error output of the game. Waits until the process has ended.</summary>
    public string ErrorOutput => errorOutput.Result;

    /// <summary>Returns whether the game ended by itself in time.</summary>
    public bool WaitForExit(TimeSpan timeout) => process.WaitForExit(timeout);

    /// <summary>Kills the game. Fails the test if the game had ended with an error before.</summary>
    /// <returns>Whether the game was still running; false if the robot had already finished.</returns>
    public bool Kill()
    {
        process.Kill();
        process.WaitForExit();
        if (process.ExitCode is not (0 or KilledExitCode)) Assert.Fail($"The game ended with {process.ExitCode}: {ErrorOutput}");
        return process.ExitCode == KilledExitCode;
    }

    /// <summary>Kills the game, so that it doesn't run on after a failed test.</summary>
    public void Dispose()
    {
        process.Kill();
        process.Dispose();
    }
}
