using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>What testers see of the player, and a line for commands. Only test builds have a way to it.</summary>
public sealed class ConsoleDialog : Dialog
{
    private const float HeadHeight = 190, ProgressTime = 0.5f, NameHeight = 36;

    private static readonly PerStage<string> _targetTag = new(static () => "");

    private readonly TextField commondText = new() { Name = "Command", Size = (TallCard.InnerWidth - 146, 72), Placeholder = "Addcoin,500" };
    private readonly Label AbloadProgressText = new() { Name = "Progress", TextSize = Theme.Small, Color = Theme.SoftInk };
    private readonly Column ConfigText = Page(), commands = Page();
    private readonly TallCard card = new("Tools", Theme.Blue);

    /// <summary>The segment that a tester has chosen for the player, until the game ends; empty for none.</summary>
    public static string targetTag { get => _targetTag.Value; set => _targetTag.Value = value; }

    protected override Node CreateView()
    {
        (card.Close, commondText.Submitted) = (ClickClose, _ => ClickCommond());
        card.Rows.Add(ConfigText);
        card.Rows.Add(commands);
        foreach (var (name, listed) in ConsoleCommands.Groups) commands.Add(new ToolGroup(name) { Children = [.. listed.Select(Line)] });
        commands.Active = false;
        card.Add(new Column
        {
            Name = "Head", Anchor = Top, Pivot = (0.5f, 1), Y = -112, Width = TallCard.InnerWidth, FitHeight = true, Spacing = 14,
            Children = [
                new Row { FitWidth = true, FitHeight = true, Spacing = 10, Children = [commondText, Small(Theme.Green, "Run", ClickCommond)] },
                new Row
                {
                    FitWidth = true, FitHeight = true, Spacing = 10,
                    Children = [new Tabs(TallCard.InnerWidth - 146, "Facts", "Commands") { Changed = Turn }, Small(Theme.Purple, "Options", OpenOptions)],
                },
            ],
        });
        (card.Scroller.Height, card.Scroller.Y) = (card.Scroller.Height - HeadHeight, card.Scroller.Y - HeadHeight / 2);
        return card;
    }

    protected override void OnStart()
    {
        ConfigText.Add(AbloadProgressText);
        foreach (var (name, facts) in ConsoleFacts.Groups)
            ConfigText.Add(new ToolGroup(name) { Children = [.. facts.Select(static fact => new ToolFact(LanguageManager.Get(fact.Title), fact.GetValue()))] });
        StartCoroutine(ABloadProgress());
    }

    protected override void OnClosed() => TestLevel.ReloadMapIfChanged();

    /// <summary>Does what was typed: a command's name, or that, a comma and what it needs.</summary>
    public void ClickCommond()
    {
        var line = commondText.Text.Trim();
        if (line == "") return;
        var done = ConsoleCommands.Run(line, out var fault);
        if (done is null) Toast.instance?.ShowMessage(fault);
        else if (done.ClosesConsole) Close();
        else Toast.instance?.ShowMessage("Done");
    }

    /// <summary>Adds what stands in a JSON object to the read-out, objects within it too. Answers false when it is none.</summary>
    public bool ShowTable(string text)
    {
        Log.Info(text);
        if (Read(text) is not { } table) return false;
        var values = new ToolGroup("Read");
        Fill(values, table);
        ConfigText.Add(values);
        return true;
    }

    private static void Fill(ToolGroup values, JObject table)
    {
        foreach (var (key, value) in table)
        {
            if (Read($"{value}") is { } inner) Fill(values, inner);
            else values.Add(new ToolFact(key, $"{value}"));
        }
    }

    private static JObject? Read(string text)
    {
        try { return JObject.Parse(text); }
        catch (JsonException) { return null; }
    }

    private IEnumerator<Wait> ABloadProgress()
    {
        var shown = "";
        while (true)
        {
            if (shown != Data.ProcessData.ABLoadProgress) AbloadProgressText.Text = $"Downloads: {shown = Data.ProcessData.ABLoadProgress}";
            yield return Wait.Seconds(ProgressTime);
        }
    }

    private void Turn(int page)
    {
        (ConfigText.Active, commands.Active) = (page == 0, page == 1);
        card.Scroller.Offset = Vec2.Zero;
    }

    private static void OpenOptions() => DialogController.instance?.Open(new OptionsDialog(), DialogShow.REPLACE_CURRENT);

    /// <summary>A command in the list. A press writes it into the line, ready for what it needs.</summary>
    private Button Line(ConsoleCommand command)
    {
        var needs = command.Parameter == "" ? "" : $"<color=#3a7fb5>, {command.Parameter}</color>";
        var effect = new Label
        {
            Text = command.Description, TextSize = 20, Color = Theme.SoftInk, Align = Align.Left, VerticalAlign = 1, Wrap = true,
            Anchor = TopLeft, Pivot = (0, 1), Y = -NameHeight, Width = ToolGroup.ContentWidth,
        };
        return new()
        {
            Name = command.Name, Size = (ToolGroup.ContentWidth, NameHeight + effect.TextExtent.Y), Click = () => Write(command),
            Children = [
                new Label
                {
                    Text = command.Name + needs, TextSize = 28, Color = Theme.Ink, Align = Align.Left, Anchor = TopLeft, Pivot = (0, 1),
                    Size = (ToolGroup.ContentWidth, NameHeight), MinTextSize = 18,
                },
                effect,
            ],
        };
    }

    private void Write(ConsoleCommand command)
    {
        commondText.Text = command.Parameter == "" ? command.Name : command.Name + ",";
        commondText.Focus();
    }

    private static Button Small(Tone tone, string text, Action click) =>
        new(tone, text, 26) { Name = text, Picture = tone.Small, Size = (136, 68), Click = click };

    private static Column Page() => new() { FitWidth = true, FitHeight = true, Spacing = 18 };
}
