/*
 * Reaches the settings through the map, then takes one of two paths. In a release it checks that
 * the tools are hidden and stops there; otherwise it works through the console commands and then
 * the options, all by tapping the real controls. Each command or changeable option follows the
 * same pattern: copy the store, act, wait briefly, and print what differs from the copy. Nothing
 * is reset between steps, so each one starts from the data that the earlier ones left behind.
 */
using System.Globalization;

namespace Quillet.Desktop.Robots;

/// <summary>
/// Tests the tools for testers: runs each command of the console, changes each option, and prints the effect on the player's data. In a release
/// build, it checks that players can't open the tools.
/// </summary>
internal sealed class ToolsRobot : SocialRobot
{
    private const int MaxPrintedChanges = 4;
    private const int MaxValueLength = 40;

    /// <summary>Sample arguments for the commands. The keys are the descriptions of the commands' parameters.</summary>
    private static readonly Dictionary<string, string> SampleArguments = new()
    {
        ["amount"] = "500", ["count"] = "2", ["hours"] = "1", ["price"] = "90", ["index"] = "1", ["level"] = "3", ["day"] = "4",
        ["days"] = "2", ["name"] = "test", ["id"] = "tester",
        ["kind;amount"] = "6;5", ["3.1-3.8"] = "3.1-3.3", ["levels-points"] = "3-40", ["0 or 1"] = "1", ["1 to 11"] = "7",
        ["JSON"] = """{"one": 1, "more": {"two": 2}}""",
    };

    protected override IEnumerator<Wait> Play()
    {
        yield return Wait.For(EnterNewestLevel());
        SkipMapTutorials();
        yield return Wait.For(GoToMap());
        yield return Wait.For(TapByName("SettingsButton"));
        yield return Wait.For(TakeDelayedScreenshot("settings"));
        // May be null, which is a good result in a release. Only the path for other builds relies
        // on the button being there.
        var toolsButton = Stage.Persistent.FindDeep("Tools");
        if (PlatformUtil.GetAppIsRelease(true))
        {
            CheckToolsAreHidden(toolsButton);
            yield break;
        }
        yield return Wait.For(Tap(toolsButton!));
        yield return Wait.For(TakeDelayedScreenshot("facts"));
        yield return Wait.For(RunAllCommands());
        yield return Wait.For(TapByName("Facts"));
        yield return Wait.For(UseAllOptions());
        yield return Wait.Seconds(5);
        // Reached only if the process is still running five seconds after the last option, so
        // getting this far is itself the failure.
        Fail("the game didn't end");
    }

    private void CheckToolsAreHidden(Node? toolsButton)
    {
        Print("This is a release.");
        // A button that exists but is inactive passes. The console dialog must not even be
        // registered, whether or not a button leads to it.
        if (toolsButton is { ActiveInHierarchy: true } || DialogTemplates.All.ContainsKey(DialogType.ConsoleDialog)) Fail("a player can open the tools");
        else Print("No way leads to the tools.");
    }

    private IEnumerator<Wait> RunAllCommands()
    {
        yield return Wait.For(TapByName("Commands"));
        yield return Wait.For(TakeDelayedScreenshot("commands"));
        CurrentDialog!.Node.FindDeep<Scroller>()!.ScrollProgress = 1;
        yield return Wait.For(TakeDelayedScreenshot("last-commands"));
        foreach (var command in ConsoleCommands.Groups.SelectMany(static group => group.Commands)) yield return Wait.For(RunCommand(command));
    }

    /// <summary>Changes all options one by one. The option that quits the game comes last.</summary>
    private IEnumerator<Wait> UseAllOptions()
    {
        yield return Wait.For(TapByName("Options"));
        yield return Wait.For(TakeDelayedScreenshot("options"));
        var lines = CurrentDialog!.Node.FindDeep<Scroller>()!;
        lines.ScrollProgress = 1;
        yield return Wait.For(TakeDelayedScreenshot("last-options"));
        // False sorts before true, so ClearCache moves to the end while the others keep their
        // order. Run earlier, it would cut off the options after it.
        var options = Option.All.SelectMany(static category => category).OrderBy(static option => option.Name == nameof(SROptions.ClearCache));
        foreach (var option in options) yield return Wait.For(UseOption(option, lines));
    }

    private IEnumerator<Wait> RunCommand(ConsoleCommand command)
    {
        // The previous command may have closed the console, so it is opened again when needed.
        if (CurrentDialog is not ConsoleDialog)
        {
            DialogController.Instance!.ShowDialog(DialogType.ConsoleDialog);
            yield return Wait.Seconds(0.8f);
        }
        // A command that takes "amount" becomes "name,500". A parameter description without an
        // entry in SampleArguments throws here, so a new kind of parameter needs a sample too.
        var line = command.Parameter == "" ? command.Name : $"{command.Name},{SampleArguments[command.Parameter]}";
        CurrentDialog!.Node.FindDeep<TextField>()!.Text = line;
        var before = ReadStore();
        yield return Wait.For(TapByName("Run", pause: 0.5f));
        PrintChanges(line, before);
        if (command.Name == "Unlocklevel") yield return Wait.For(TakeDelayedScreenshot("unlocked"));
        var hasClosedConsole = CurrentDialog is not ConsoleDialog;
        // Fails in both directions: if the console closes unexpectedly, or if it stays open
        // although the command is declared to close it.
        if (hasClosedConsole != command.ClosesConsole) Fail($"{command.Name} leaves the console {(hasClosedConsole ? "closed" : "open")}");
    }

    private IEnumerator<Wait> UseOption(Option option, Scroller lines)
    {
        var line = lines.FindDeep(option.Name)!;
        lines.ScrollTo(line);
        yield return Wait.Frame;
        // Read-only options have nothing to tap, so only their value is printed.
        if (!option.IsAction && !option.CanSet)
        {
            Print($"{option.Name}: {option.Value}");
            yield break;
        }
        var before = ReadStore();
        // Kept as text now, because option.Value already gives the new value when the line is
        // printed.
        var valueBefore = option.IsAction ? "" : $"{option.Value}";
        yield return Wait.For(UseControl(line));
        yield return Wait.Seconds(0.3f);
        PrintChanges(option.IsAction ? option.Name : $"{option.Name}: {valueBefore} -> {option.Value}", before);
        // Switches the option off again whatever the tap did, so that it isn't on while the
        // remaining options are used.
        if (option.Name == nameof(SROptions.AutoPlay)) option.Set(false);
        if (CurrentDialog is not OptionsDialog)
        {
            yield return Wait.For(TakeDelayedScreenshot(option.Name));
            yield return Wait.For(Press(Key.Escape, pause: 0.8f));
        }
    }

    /// <summary>Taps the button, the switch or the arrow of an option. If it has a text field instead, submits the text in it.</summary>
    private IEnumerator<Wait> UseControl(Node line)
    {
        // The first name found wins, so "+" is only tapped on a line without "Do" or "Switch".
        var button = line.FindDeep("Do") ?? line.FindDeep("Switch") ?? line.FindDeep("+") ?? line.FindDeep("→");
        if (button is not null) yield return Wait.For(Tap(button));
        else
        {
            yield return Wait.For(Tap(line.FindDeep("Field")!));
            yield return Wait.For(Press(Key.Enter));
        }
    }

    /// <summary>Returns all keys and values that the game has stored, with the values as text.</summary>
    private static Dictionary<string, string> ReadStore() =>
        Stage.Store.Keys.ToDictionary(static key => key,
            static key => Stage.Store.GetText(key) is { Length: > 0 } text ? text : Stage.Store.GetInt(key).ToString(CultureInfo.InvariantCulture));

    private static void PrintChanges(string what, Dictionary<string, string> before)
    {
        var now = ReadStore();
        // A new key has no earlier value, so it counts as changed and prints as "none -> value".
        // Removed keys come last and are the first to be dropped by the limit: of seven changes,
        // four are printed, followed by "and 3 more".
        var changes = now.Where(entry => before.GetValueOrDefault(entry.Key) != entry.Value)
            .Select(entry => $"{entry.Key} {Shorten(before.GetValueOrDefault(entry.Key, "none"))} -> {Shorten(entry.Value)}")
            .Concat(before.Keys.Except(now.Keys).Select(static key => $"{key} is gone")).ToArray();
        Print(what);
        foreach (var change in changes.Take(MaxPrintedChanges)) Print($"      {change}");
        if (changes.Length > MaxPrintedChanges) Print($"      and {changes.Length - MaxPrintedChanges} more");
    }

    private static string Shorten(string value) => value.Length > MaxValueLength ? value[..MaxValueLength] + "…" : value;
}
