/*
 * Shows text fields with different rules: a limited length, a hidden password, and digits only.
 * The first field rewrites the greeting above it, and the button gives that field the focus.
 */
using static Quillet.Engine.Theme;

namespace Quillet.Desktop;

internal static class TextFieldExample
{
    public static Node Create()
    {
        var greeting = new Label { Text = "Hello!", TextSize = Heading, Color = Ink };
        // An empty text restores the first greeting, because the other form would show "Hello, !".
        var name = new TextField
        {
            Placeholder = "Your name", MaxLength = 12,
            Changed = text => greeting.Text = text == "" ? "Hello!" : $"Hello, {text}!",
        };

        return new Column
        {
            Picture = "ui/card-plain", Padding = (80, 64), Spacing = 24, FitWidth = true, FitHeight = true,
            Children = [
                greeting,
                name,
                new TextField { Placeholder = "Password", IsPassword = true, Text = "secret" },
                new TextField { Placeholder = "A number", Accepts = char.IsAsciiDigit, MaxLength = 6 },
                new Button(Green, "Write") { Click = name.Focus },
            ],
        };
    }
}
