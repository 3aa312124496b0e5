using System.Globalization;

namespace Quillet.Game;

/// <summary>A line of the testers' options page. It shows an option's title and a control to change the option.</summary>
public sealed class OptionLine : Row
{
    private const float LineWidth = ToolGroup.ContentWidth;
    private const float ControlWidth = 262;
    private const float LineHeight = 60;

    /// <summary>The width of a value that stands between two arrows.</summary>
    private const float ValueWidth = 130;

    private readonly Option option;
    private readonly Action onChanged;

    /// <summary>Updates the control to show the option's current value. Set when the control is created. Does nothing for options that are buttons.</summary>
    private Action showValue = static () => { };

    public OptionLine(Option option, Action onChanged)
    {
        this.option = option;
        this.onChanged = onChanged;
        Name = option.Name;
        FitWidth = true;
        FitHeight = true;
        Children = option.IsAction ? [CreateActionButton()] : [CreateTitle(), CreateControlArea()];
    }

    private double Number => Convert.ToDouble(option.Value, CultureInfo.InvariantCulture);

    /// <summary>Shows the option's current value, which a change of another option may have affected.</summary>
    public void Refresh() => showValue();

    private Button CreateActionButton() => new(Theme.Blue, option.Title, 26)
    {
        Name = "Do", Picture = Theme.Blue.Small, Size = (LineWidth, LineHeight), Click = () => Change(option.Run),
    };

    private Label CreateTitle() => new()
    {
        Text = option.Title, TextSize = Theme.Small, Color = Theme.Ink, Align = Engine.Align.Left, Wrap = true,
        Size = (LineWidth - ControlWidth, LineHeight), MinTextSize = 16,
    };

    private Row CreateControlArea() => new()
    {
        Size = (ControlWidth, LineHeight), Align = Anchor.Right, Spacing = 6, Children = [.. CreateControls()],
    };

    /// <summary>Creates the control for the type of the option, such as a switch, or a number with two arrows.</summary>
    private IEnumerable<Node> CreateControls()
    {
        if (option.Type == typeof(bool)) return [CreateSwitch()];
        if (option.Type.IsEnum)
            return [CreateArrow("←", () => SelectNext(-1)), CreateChoiceLabel(), CreateArrow("→", () => SelectNext(1))];
        if (!option.CanSet) return [CreateReadOnlyLabel()];
        if (!option.IsNumber) return [CreateField(ControlWidth)];
        return [
            CreateArrow("–", () => option.SetNumber(Number - option.Step)),
            CreateField(ValueWidth),
            CreateArrow("+", () => option.SetNumber(Number + option.Step)),
        ];
    }

    private Toggle CreateSwitch()
    {
        var toggle = new Toggle { Name = "Switch", Changed = on => Change(() => option.Set(on)) };
        showValue = () => toggle.SetWithoutNotify((bool)option.Value);
        return toggle;
    }

    /// <summary>Creates the text between the arrows that select a value from a list.</summary>
    private Label CreateChoiceLabel()
    {
        var label = new Label { Name = "Value", TextSize = Theme.Small, Color = Theme.Ink, Size = (ValueWidth, LineHeight), MinTextSize = 12 };
        showValue = () => label.Text = $"{option.Value}";
        return label;
    }

    /// <summary>Switches to the next or previous value of a list. Skips values that the option doesn't accept.</summary>
    private void SelectNext(int direction)
    {
        var values = Enum.GetValues(option.Type);
        var previousValue = option.Value;
        var index = Array.IndexOf(values, previousValue);
        for (var i = 1; i < values.Length && option.Value.Equals(previousValue); i++)
        {
            index = (index + direction + values.Length) % values.Length;
            option.Set(values.GetValue(index)!);
        }
    }

    private Label CreateReadOnlyLabel()
    {
        var label = new Label
        {
            Name = "Value", TextSize = Theme.Small, Color = Theme.SoftInk,
            Size = (ControlWidth, LineHeight), Align = Engine.Align.Right, MinTextSize = 14,
        };
        showValue = () => label.Text = $"{option.Value}";
        return label;
    }

    private TextField CreateField(float width)
    {
        var field = new TextField { Name = "Field", Size = (width, LineHeight) };
        field.Label.TextSize = 22;
        field.Submitted = text => Change(() => SetText(text));
        showValue = () => field.Text = $"{option.Value}";
        return field;
    }

    /// <summary>Sets the option to the text that a tester has typed. Does nothing if the option needs a number and the text isn't one.</summary>
    private void SetText(string text)
    {
        if (!option.IsNumber) option.Set(text);
        else if (double.TryParse(text, CultureInfo.InvariantCulture, out var number) && double.IsFinite(number)) option.SetNumber(number);
    }

    private Button CreateArrow(string sign, Action step) =>
        new()
        {
            Name = sign, Picture = Theme.Blue.Round, Size = (LineHeight, LineHeight), Click = () => Change(step),
            Children = [new Caption(sign, Theme.Body, Theme.Blue) { Y = 2 }],
        };

    private void Change(Action change)
    {
        change();
        onChanged();
    }
}
