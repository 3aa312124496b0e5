/*
 * Tests the command line at two levels. The first two tests call Options.TryParse directly, while
 * the last one starts the real program as a child process and judges it by its error output and
 * exit code. Each case of that test prepares one obstacle in a fresh data folder, and the other
 * conditions stay usable.
 */
using System.Diagnostics;
using Quillet.Desktop;

namespace Quillet.Tests;

public class OptionsTests
{
    [Theory]
    [InlineData("--foo"), InlineData("--foo", "1"), InlineData("word")]
    [InlineData("--data"), InlineData("--data", "")]
    [InlineData("--size", "720"), InlineData("--size", "10x10"), InlineData("--size", "720x1280x2")]
    [InlineData("--speed", "0"), InlineData("--speed", "-1"), InlineData("--speed", "1,5"), InlineData("--speed", "NaN")]
    [InlineData("--seed", "x"), InlineData("--seed", "1.5")]
    [InlineData("--now", "soon"), InlineData("--now", "2026-13-01"), InlineData("--now", "9999-12-31")]
    [InlineData("--robot", "nobody"), InlineData("--robot", "idle:x"), InlineData("--robot", "solve:-1"), InlineData("--robot", "solve:1.5")]
    [InlineData("--robot", "crawl:nowhere"), InlineData("--robot", "dialogs:Shop,nothing")]
    [InlineData("--robot", "win:2"), InlineData("--speed", "21", "--robot", "win"), InlineData("--show", "nothing")]
    public void InvalidOptionsAreReportedInOneLine(params string[] arguments)
    {
        Assert.False(Options.TryParse(arguments, out _, out var error));
        // The message must name the first argument: "--speed 21 --robot win" has to be reported
        // with "--speed".
        Assert.Contains(arguments[0], error);
        Assert.DoesNotContain('\n', error);
    }

    [Fact]
    public void AllOptionsAreRead()
    {
        // The seed of -3 shows that a value may begin with a dash without being taken for an
        // option.
        string[] arguments = ["--size", "1080x1920", "--speed", "2.5", "--seed", "-3", "--now", "2026-12-24T18:30", "--robot", "idle:2", "--data", "here"];
        Assert.True(Options.TryParse(arguments, out var options, out _));
        Assert.Equal((new Vec2(1080, 1920), 2.5f, -3, "idle:2"), (options.Size, options.Speed, options.Seed, options.RobotName));
        // The text has no offset, so it is expected to mean local time.
        Assert.Equal(new DateTime(2026, 12, 24, 18, 30, 0), options.Now!.Value.LocalDateTime);
        Assert.Equal(Path.GetFullPath("here"), options.DataFolder);
    }

    /// <summary>Starts the program in situations in which it can't run.</summary>
    [Theory]
    [InlineData("a bad value", 2)]
    [InlineData("no folder", 2)]
    [InlineData("no home", 2)]
    [InlineData("no folder for pictures", 2)]
    [InlineData("no store", 2)]
    [InlineData("a second game", 1)]
    [InlineData("no screen", 1)]
    [InlineData("no virtual screen", 1)]
    public void AGameThatCannotStartSaysWhyInOneLine(string problem, int code)
    {
        var data = Directory.CreateTempSubdirectory("quillet-start-").FullName;
        // Holds the data folder open while the child runs, which makes the child the second game.
        // In the other cases it is null, which using accepts.
        using var store = problem == "a second game" ? new Store(data) : null;
        // No folder can be created below a plain file, which is what makes data/file/below
        // invalid.
        File.WriteAllText(Path.Combine(data, "file"), "");
        if (problem == "no store") File.WriteAllText(Path.Combine(data, "store"), "");
        var start = new ProcessStartInfo(Path.Combine(AppContext.BaseDirectory, "Quillet.Desktop"), ["--robot", "idle:0"]) { RedirectStandardError = true };
        var invalidFolder = Path.Combine(data, "file", "below");
        string[] arguments = problem switch
        {
            "a bad value" => ["--speed", "fast"],
            "no folder for pictures" => ["--shots", invalidFolder],
            "no folder" => ["--data", invalidFolder],
            "no home" => [],
            _ => ["--data", data],
        };
        foreach (var argument in arguments) start.ArgumentList.Add(argument);
        if (problem == "no home")
        {
            Assert.SkipUnless(OperatingSystem.IsLinux(), "Other systems don't use these variables");
            start.Environment["HOME"] = invalidFolder;
            // By the XDG convention an empty value counts as unset, so the default below HOME
            // applies, and that is invalid here.
            start.Environment["XDG_DATA_HOME"] = "";
        }
        if (problem.EndsWith("screen"))
        {
            Assert.SkipUnless(OperatingSystem.IsLinux(), "Other systems always have a screen");
            start.Environment["DISPLAY"] = problem == "no screen" ? ":9999" : "";
            // With an empty path, helper programs can't be found by name.
            start.Environment["PATH"] = "";
        }

        using var game = Process.Start(start)!;
        // Reads before waiting for the exit, since a child that fills the pipe would otherwise
        // block for good.
        var lines = game.StandardError.ReadToEnd().Split('\n', StringSplitOptions.RemoveEmptyEntries);
        // Lines that mention "virtual" don't count; exactly one other line must remain.
        Assert.Single(lines, static line => !line.Contains("virtual"));
        game.WaitForExit();
        Assert.Equal(code, game.ExitCode);
        // Closes the store before its folder is deleted. The using statement disposes of it once
        // more at the end, so Dispose must bear a second call.
        store?.Dispose();
        Directory.Delete(data, recursive: true);
    }
}
