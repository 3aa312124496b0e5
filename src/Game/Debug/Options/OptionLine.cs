using System.Globalization;

namespace Quillet.Game;

/// <summary>An option's name, and what it takes to change it: a switch, a number between two buttons, a field, or a button of its own.</summary>
public sealed class OptionLine : Row
{
    private const float Whole = ToolGroup.ContentWidth, ControlWidth = 262, High = 60;

    private readonly Option option;
    private readonly Action changed;
    private Action refresh = static () => { };

    public OptionLine(Option option, Action changed)
    {
        (this.option, this.changed) = (option, changed);
        (Name, FitWidth, FitHeight) = (option.Name, true, true);
        if (option.IsAction)
        {
            Add(new Button(Theme.Blue, option.Title, 26) { Name = "Do", Picture = Theme.Blue.Small, Size = (Whole, High), Click = () => Change(option.Run) });
            return;
        }
        Add(new Label
        {
            Text = option.Title, TextSize = Theme.Small, Color = Theme.Ink, Align = Engine.Align.Left, Wrap = true,
            Size = (Whole - ControlWidth, High), MinTextSize = 16,
        });
        Add(new Row { Size = (ControlWidth, High), Align = Anchor.Right, Spacing = 6, Children = [.. Controls()] });
    }

    public void Refresh() => refresh();

    private IEnumerable<Node> Controls()
    {
        if (option.Type == typeof(bool)) return [Switch()];
        if (option.Type.IsEnum) return Choice();
        if (!option.CanSet) return [Text()];
        if (!option.IsNumber) return [Field(ControlWidth)];
        return [Arrow("–", () => option.SetNumber(Number - option.Step)), Field(130), Arrow("+", () => option.SetNumber(Number + option.Step))];
    }

    private double Number => Convert.ToDouble(option.Value, CultureInfo.InvariantCulture);

    private Toggle Switch()
    {
        var toggle = new Toggle { Name = "Switch", Changed = on => Change(() => option.Set(on)) };
        refresh = () => toggle.SetWithoutNotify((bool)option.Value);
        return toggle;
    }

    private Node[] Choice()
    {
        var value = new Label { Name = "Value", TextSize = Theme.Small, Color = Theme.Ink, Size = (130, High), MinTextSize = 12 };
        refresh = () => value.Text = $"{option.Value}";
        return [Arrow("←", () => Turn(-1)), value, Arrow("→", () => Turn(1))];
    }

    /// <summary>To the next value that holds: some only stand for another one.</summary>
    private void Turn(int way)
    {
        var (values, was) = (Enum.GetValues(option.Type), option.Value);
        for (var i = 1; i < values.Length && option.Value.Equals(was); i++)
            option.Set(values.GetValue((Array.IndexOf(values, was) + way * i + values.Length) % values.Length)!);
    }

    private Label Text()
    {
        var value = new Label
        {
            Name = "Value", TextSize = Theme.Small, Color = Theme.SoftInk,
            Size = (ControlWidth, High), Align = Engine.Align.Right, MinTextSize = 14,
        };
        refresh = () => value.Text = $"{option.Value}";
        return value;
    }

    private TextField Field(float width)
    {
        var field = new TextField { Name = "Field", Size = (width, High) };
        field.Label.TextSize = 22;
        field.Submitted = text => Change(() => Take(text));
        refresh = () => field.Text = $"{option.Value}";
        return field;
    }

    /// <summary>What is no number changes nothing.</summary>
    private void Take(string text)
    {
        if (!option.IsNumber) option.Set(text);
        else if (double.TryParse(text, CultureInfo.InvariantCulture, out var number) && double.IsFinite(number)) option.SetNumber(number);
    }

    private Button Arrow(string sign, Action step) =>
        new()
        {
            Name = sign, Picture = Theme.Blue.Round, Size = (High, High), Click = () => Change(step),
            Children = [new Caption(sign, Theme.Body, Theme.Blue) { Y = 2 }],
        };

    private void Change(Action change)
    {
        change();
        changed();
    }
}
