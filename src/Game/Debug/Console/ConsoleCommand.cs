using System.Globalization;

namespace Quillet.Game;

/// <summary>A command of the testers' console. Testers type its name, followed by a comma and a value if the command needs one.</summary>
/// <param name="Parameter">Describes the value. Empty if the command needs none.</param>
/// <param name="Description">Describes what the command does. Shown in the list of commands.</param>
/// <param name="Run">Runs the command with the value. If the value is invalid, changes nothing and returns false.</param>
public sealed record ConsoleCommand(string Name, string Parameter, string Description, Func<string, bool> Run)
{
    /// <summary>Whether the console closes after the command has run.</summary>
    public bool ClosesConsole { get; init; } = true;

    /// <summary>Whether the value may contain commas.</summary>
    public bool AcceptsCommas { get; init; }

    public ConsoleCommand(string name, string description, Action run) : this(name, "", description, _ => Execute(run)) { }

    public ConsoleCommand(string name, string parameter, string description, Action<int> run)
        : this(name, parameter, description, text => TryParseInt(text, out var number) && Execute(() => run(number))) { }

    public static bool TryParseInt(string text, out int number) => int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out number);

    private static bool Execute(Action run)
    {
        run();
        return true;
    }
}
