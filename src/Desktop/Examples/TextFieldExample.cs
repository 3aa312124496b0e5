using static Quillet.Engine.Theme;

namespace Quillet.Desktop;

internal static class TextFieldExample
{
    public static Node Make()
    {
        var greeting = new Label { Text = "Hello!", TextSize = Heading, Color = Ink };
        var name = new TextField
        {
            Hint = "Your name", MaxLength = 12,
            Changed = text => greeting.Text = text == "" ? "Hello!" : $"Hello, {text}!",
        };

        return new Column
        {
            Picture = "ui/card-plain", Padding = (80, 64), Spacing = 24, FitWidth = true, FitHeight = true,
            Children = [
                greeting,
                name,
                new TextField { Hint = "Password", Password = true, Text = "secret" },
                new TextField { Hint = "A number", Accepts = char.IsAsciiDigit, MaxLength = 6 },
                new Button(Green, "Write") { Click = name.Focus },
            ],
        };
    }
}
