/*
 * Builds a fixed card of text with two ways out, the card's close control and the green button,
 * which both run ClickClose; it reads no gift data and stores nothing.
 */
namespace Quillet.Game;

/// <summary>Explains the daily gifts.</summary>
public sealed class DailySignHelpDialog : Dialog
{
    protected override Node CreateView() => new Card("Daily gifts", Theme.Green)
    {
        Close = ClickClose,
        Children = [
            new Panel { Picture = "ui/icon-gift", Size = (150, 150) },
            new Paragraph("Each day brings a gift, and the next one is there after midnight. Every seventh day is a special one.\n\n"
                + "A day away costs you nothing: you continue where you left off."),
            new Button(Theme.Green, "Got it") { Click = ClickClose },
        ],
    };
}
