namespace Quillet.Game;

/// <summary>The help that players ask for, by topic.</summary>
public sealed class SelectHowToPlay : Dialog
{
    public void OpenHowToPlayDialog() => DialogController.instance?.ShowDialog(DialogType.HowtoPlay);
    public void OpenSpecialLevelDialog() => DialogController.instance?.ShowDialog(DialogType.SpecialLevelDialog);
    public void OpenBonusWorldDialog() => DialogController.instance?.ShowDialog(DialogType.BonusWordDialog);

    protected override Node CreateView() => new Card("How to play", Theme.Blue)
    {
        Close = ClickClose,
        Children = [
            Topic(Theme.Green, "The game", OpenHowToPlayDialog),
            Topic(Theme.Gold, "Special levels", OpenSpecialLevelDialog),
            Topic(Theme.Coral, "Bonus words", OpenBonusWorldDialog),
        ],
    };

    private static Button Topic(Tone tone, string text, Action open) => new(tone, text, Theme.Heading) { Size = (Card.InnerWidth, 114), Click = open };
}
