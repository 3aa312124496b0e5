namespace Quillet.Game.SideGames;

/// <summary>How the game of the week is played: a drawing, and a few words.</summary>
public sealed class UITileRules : PageBase
{
    private readonly Panel drawing = new("Drawing") { Size = (470, 250) };
    private readonly Paragraph text = new("");
    private Card card = null!;

    protected override Node CreateView() => card = new Card("How to play", Theme.Blue)
    {
        Close = ClickClose, Children = [drawing, text, new Button(Theme.Green, "Got it!") { Name = "GotIt", Click = CloseButton }],
    };

    protected override void OnBeginOpen(bool pIsBack)
    {
        if (SideGame.Current is not { } game) return;
        (card.Title, text.Text, drawing.Picture) = (LanguageManager.Get(95017), LanguageManager.Get(game.RulesTextId), game.RulesPicture);
    }
}
