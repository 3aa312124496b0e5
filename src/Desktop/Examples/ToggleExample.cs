/*
 * Shows three settings with switches and two toggles that look like buttons. `CreateSetting`
 * combines an icon, a name and a switch that reports its changes to the log, while `CreateChoice`
 * makes the toggle itself carry the text.
 */
using static Quillet.Engine.Anchor;
using static Quillet.Engine.Theme;

namespace Quillet.Desktop;

internal static class ToggleExample
{
    public static Node Create() => new Column
    {
        Picture = "ui/card-plain", Padding = (70, 60), Spacing = 30, FitWidth = true, FitHeight = true,
        Children = [
            CreateSetting("Sound", "ui/sound-on", true),
            CreateSetting("Music", "ui/music-on", true),
            CreateSetting("Notifications", "ui/bell", false),
            new Row
            {
                Spacing = 28, FitWidth = true, FitHeight = true,
                Children = [CreateChoice("Easy", true), CreateChoice("Hard", false)],
            },
        ],
    };

    /// <summary>
    /// The icon's square is 92 high in a row of 76, so it is 16 higher than its row. The column's
    /// spacing of 30 still leaves 14 between two squares. `IsOn` is assigned before `Changed`, so
    /// the starting state has no handler to call yet.
    /// </summary>
    private static Node CreateSetting(string name, Picture icon, bool isOn) => new()
    {
        Size = (440, 76),
        Children = [
            new Panel { Picture = Blue.Square, Size = (92, 92), Anchor = Left, X = 38, Children = [new Panel { Picture = icon, Size = (44, 44), Y = 2 }] },
            new Label { Text = name, TextSize = Body, Color = Ink, Anchor = Left, X = 98, Align = Align.Left },
            new Toggle { Anchor = Right, X = -50, IsOn = isOn, Changed = value => Log.Info($"{name} is {(value ? "on" : "off")}") },
        ],
    };

    /// <summary>Returns a toggle without a knob. Its picture shows whether it is on or off.</summary>
    private static Node CreateChoice(string text, bool isOn) => new Toggle
    {
        Picture = Green.Small, OffPicture = Grey.Small, KnobPicture = null, Size = (196, 76), IsOn = isOn,
        Children = [new Caption(text, Body, Green) { Anchor = Fill, Y = 2 }],
    };
}
