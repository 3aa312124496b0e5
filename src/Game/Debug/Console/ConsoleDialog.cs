using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>The testers' console. It shows facts about the player and runs commands. Can only be opened in test builds.</summary>
public sealed class ConsoleDialog : Dialog
{
    private const float HeaderHeight = 190;
    private const float SmallButtonWidth = 136;
    private const float Gap = 10;
    private const float WidthBesideButton = TallCard.InnerWidth - SmallButtonWidth - Gap;

    /// <summary>The time between two updates of the displayed progress of downloads, in seconds.</summary>
    private const float ProgressInterval = 0.5f;

    // The indices of the dialog's tabs.
    private const int FactsTab = 0;
    private const int CommandsTab = 1;

    private static readonly PerStage<string> TargetTagPerStage = new(static () => "");

    private readonly TextField commandField = new() { Name = "Command", Size = (WidthBesideButton, 72), Placeholder = "Addcoin,500" };
    private readonly Label downloadProgress = new() { Name = "Progress", TextSize = Theme.Small, Color = Theme.SoftInk };
    private readonly Column factsPage = CreatePage();
    private readonly Column commandsPage = CreatePage();
    private readonly TallCard card = new("Tools", Theme.Blue);

    /// <summary>The group of players (such as "pay_high") to which a tester has moved the player. Empty if no tester has chosen one.</summary>
    public static string targetTag { get => TargetTagPerStage.Value; set => TargetTagPerStage.Value = value; }

    protected override Node CreateView()
    {
        card.Close = ClickClose;
        commandField.Submitted = _ => RunCommand();
        card.Rows.Add(factsPage);
        card.Rows.Add(commandsPage);
        foreach (var (name, commands) in ConsoleCommands.Groups)
            commandsPage.Add(new ToolGroup(name) { Children = [.. commands.Select(CreateCommandButton)] });
        commandsPage.Active = false;
        card.Add(CreateHeader());
        // Leave room for the header above the page.
        card.Scroller.Height -= HeaderHeight;
        card.Scroller.Y -= HeaderHeight / 2;
        return card;

        CommandButton CreateCommandButton(ConsoleCommand command) => new(command, () => InsertCommand(command));
    }

    private Column CreateHeader() => new()
    {
        Name = "Head", Anchor = Top, Pivot = (0.5f, 1), Y = -112, Width = TallCard.InnerWidth, FitHeight = true, Spacing = 14,
        Children = [
            CreateHeaderRow(commandField, CreateSmallButton(Theme.Green, "Run", RunCommand)),
            CreateHeaderRow(
                new Tabs(WidthBesideButton, "Facts", "Commands") { Changed = ShowPage },
                CreateSmallButton(Theme.Purple, "Options", OpenOptions)),
        ],
    };

    private static Row CreateHeaderRow(Node left, Button right) => new() { FitWidth = true, FitHeight = true, Spacing = Gap, Children = [left, right] };

    protected override void OnStart()
    {
        factsPage.Add(downloadProgress);
        foreach (var (name, facts) in ConsoleFacts.Groups)
        {
            var lines = facts.Select(static fact => new ToolFact(LanguageManager.Get(fact.Title), fact.GetValue()));
            factsPage.Add(new ToolGroup(name) { Children = [.. lines] });
        }
        StartCoroutine(ShowDownloadProgress());
    }

    protected override void OnClosed() => TestLevel.ReloadMapIfChanged();

    /// <summary>Runs the command that was typed into the text field.</summary>
    public void RunCommand()
    {
        var line = commandField.Text.Trim();
        if (line == "") return;
        var command = ConsoleCommands.Run(line, out var error);
        if (command is null) Toast.Instance?.ShowMessage(error);
        else if (command.ClosesConsole) Close();
        else Toast.Instance?.ShowMessage("Done");
    }

    /// <summary>
    /// Shows the values of a JSON object in the list of facts, including those of nested objects. Returns false if the text isn't a JSON object.
    /// </summary>
    public bool ShowTable(string text)
    {
        Log.Info(text);
        if (ParseObject(text) is not { } table) return false;
        var values = new ToolGroup("Read");
        AddValues(values, table);
        factsPage.Add(values);
        return true;
    }

    private static void AddValues(ToolGroup values, JObject table)
    {
        foreach (var (key, value) in table)
        {
            if (ParseObject($"{value}") is { } inner) AddValues(values, inner);
            else values.Add(new ToolFact(key, $"{value}"));
        }
    }

    private static JObject? ParseObject(string text)
    {
        try { return JObject.Parse(text); }
        catch (JsonException) { return null; }
    }

    /// <summary>Updates the displayed progress of downloads while the console is open.</summary>
    private IEnumerator<Wait> ShowDownloadProgress()
    {
        var shownProgress = "";
        while (true)
        {
            if (shownProgress != Data.ProcessData.ABLoadProgress)
            {
                shownProgress = Data.ProcessData.ABLoadProgress;
                downloadProgress.Text = $"Downloads: {shownProgress}";
            }
            yield return Wait.Seconds(ProgressInterval);
        }
    }

    private void ShowPage(int tab)
    {
        factsPage.Active = tab == FactsTab;
        commandsPage.Active = tab == CommandsTab;
        card.Scroller.Offset = Vec2.Zero;
    }

    private static void OpenOptions() => DialogController.Instance?.Open(new OptionsDialog(), DialogShow.REPLACE_CURRENT);

    /// <summary>Copies a command into the text field, where the tester can add a value.</summary>
    private void InsertCommand(ConsoleCommand command)
    {
        commandField.Text = command.Parameter == "" ? command.Name : command.Name + ",";
        commandField.Focus();
    }

    private static Button CreateSmallButton(Tone tone, string text, Action click) =>
        new(tone, text, 26) { Name = text, Picture = tone.Small, Size = (SmallButtonWidth, 68), Click = click };

    private static Column CreatePage() => new() { FitWidth = true, FitHeight = true, Spacing = 18 };
}
