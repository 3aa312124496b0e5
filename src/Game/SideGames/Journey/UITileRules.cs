/*
 * CreateView lays out a card with placeholder content, and OnBeginOpen fills in the title, text
 * and picture for the current side game.
 */
namespace Quillet.Game.SideGames;

/// <summary>Explains the rules of the puzzle game with a drawing and a short text.</summary>
public sealed class UITileRules : PageBase
{
    private readonly Panel drawing = new("Drawing") { Size = (470, 250) };
    private readonly Paragraph text = new("");
    /// <summary>
    /// Null until CreateView assigns it, so OnBeginOpen must run after that.
    /// </summary>
    private Card card = null!;

    protected override Node CreateView()
    {
        var confirm = new Button(Theme.Green, "Got it!") { Name = "GotIt", Click = CloseButton };
        card = new Card("How to play", Theme.Blue) { Close = ClickClose, Children = [drawing, text, confirm] };
        return card;
    }

    protected override void OnBeginOpen(bool isReturning)
    {
        // Without a current game, the card keeps what it has, initially "How to play" above an
        // empty text.
        if (SideGame.Current is not { } game) return;
        card.Title = LanguageManager.Get(TextId.HowToPlay);
        text.Text = LanguageManager.Get(game.RulesTextId);
        drawing.Picture = game.RulesPicture;
    }
}
