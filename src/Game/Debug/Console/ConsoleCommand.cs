using System.Globalization;

namespace Quillet.Game;

/// <summary>Something that can be typed into the console: its name, and behind a comma what it needs.</summary>
/// <param name="Parameter">What stands behind the comma; empty if it needs nothing.</param>
/// <param name="Description">What it does, for the list.</param>
/// <param name="Run">Answers false, and has changed nothing, when what was typed can't be read.</param>
public sealed record ConsoleCommand(string Name, string Parameter, string Description, Func<string, bool> Run)
{
    /// <summary>Whether the game goes on when it is done.</summary>
    public bool ClosesConsole { get; init; } = true;
    /// <summary>Whether what it needs can hold commas itself.</summary>
    public bool AcceptsCommas { get; init; }

    public ConsoleCommand(string name, string effect, Action run) : this(name, "", effect, _ => Do(run)) { }

    public ConsoleCommand(string name, string needs, string effect, Action<int> run)
        : this(name, needs, effect, typed => TryParseInt(typed, out var number) && Do(() => run(number))) { }

    public static bool TryParseInt(string text, out int number) => int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out number);

    private static bool Do(Action run)
    {
        run();
        return true;
    }
}
