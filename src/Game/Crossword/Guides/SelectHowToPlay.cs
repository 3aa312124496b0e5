namespace Quillet.Game;

/// <summary>The list of topics in the help.</summary>
public sealed class SelectHowToPlay : Dialog
{
    public void OpenHowToPlayDialog() => DialogController.Instance?.ShowDialog(DialogType.HowtoPlay);
    public void OpenSpecialLevelDialog() => DialogController.Instance?.ShowDialog(DialogType.SpecialLevelDialog);
    public void OpenBonusWorldDialog() => DialogController.Instance?.ShowDialog(DialogType.BonusWordDialog);

    protected override Node CreateView() => new Card("How to play", Theme.Blue)
    {
        Close = ClickClose,
        Children = [
            CreateTopicButton(Theme.Green, "The game", OpenHowToPlayDialog),
            CreateTopicButton(Theme.Gold, "Special levels", OpenSpecialLevelDialog),
            CreateTopicButton(Theme.Coral, "Bonus words", OpenBonusWorldDialog),
        ],
    };

    private static Button CreateTopicButton(Tone tone, string text, Action open) =>
        new(tone, text, Theme.Heading) { Size = (Card.InnerWidth, 114), Click = open };
}
