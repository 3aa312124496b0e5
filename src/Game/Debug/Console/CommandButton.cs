/*
 * Lays out a row whose height follows its text: the name line has a fixed height, the wrapped
 * description hangs directly below it, and the button's size is the sum of both.
 */
using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>A console command in the list of commands, with its parameter and its description.</summary>
public sealed class CommandButton : Button
{
    private const float NameHeight = 36;

    public CommandButton(ConsoleCommand command, Action click)
    {
        // A command without a parameter shows only its name, so no comma is left dangling;
        // "Addcoin" appears as "Addcoin, amount".
        var parameter = command.Parameter == "" ? "" : $"<color=#3a7fb5>, {command.Parameter}</color>";
        var nameAndParameter = new Label
        {
            Text = command.Name + parameter, TextSize = 28, MinTextSize = 18, Color = Theme.Ink, Align = Align.Left,
            Anchor = TopLeft, Pivot = (0, 1), Size = (ToolGroup.ContentWidth, NameHeight),
        };
        var description = new Label
        {
            Text = command.Description, TextSize = 20, Color = Theme.SoftInk, Align = Align.Left, VerticalAlign = 1, Wrap = true,
            Anchor = TopLeft, Pivot = (0, 1), Y = -NameHeight, Width = ToolGroup.ContentWidth,
        };
        Name = command.Name;
        // Measured after the description has its text, size and wrapping width, because these
        // decide how many lines it takes.
        Size = (ToolGroup.ContentWidth, NameHeight + description.TextExtent.Y);
        Click = click;
        Children = [nameAndParameter, description];
    }
}
