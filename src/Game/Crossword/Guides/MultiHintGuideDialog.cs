namespace Quillet.Game;

/// <summary>Introduces the multi hint when it is unlocked. Before that, the dialog says at which level the player will get the hint.</summary>
public sealed class MultiHintGuideDialog : Dialog
{
    /// <summary>The key of a dialog parameter: whether the hint stays locked after the introduction. If left out, the hint is unlocked.</summary>
    public const string StaysLockedKey = nameof(StaysLockedKey);

    private readonly Paragraph unlockedText = new("A new hint! It shows a letter of every word at once.");
    private readonly Paragraph lockedText = new($"This hint shows a letter of every word at once. You'll get it at level {DueTutorial.FirstMultiHintLevel}.");
    private readonly Button okButton = new(Theme.Green, "");

    private bool StaysLocked => dialogParams?.getExtraBool(StaysLockedKey, false) == true;

    protected override Node CreateView() => new Card("Sparkles", Theme.Green)
    {
        Close = ClickClose,
        Children = [
            new Panel
            {
                Picture = Theme.Green.Round, Size = (190, 190), Children = [new Panel { Picture = "ui/icon-sparkles", Size = (124, 124) }],
            },
            unlockedText, lockedText,
            okButton,
        ],
    };

    public override void RefreshData()
    {
        okButton.Click = ClickClose;
        okButton.Text = StaysLocked ? "Got it" : "Great!";
        lockedText.Active = StaysLocked;
        unlockedText.Active = !StaysLocked;
    }

    /// <summary>Starts the tutorial about the multi hint, unless the hint is still locked.</summary>
    protected override void OnClosed()
    {
        if (!StaysLocked && PlayMode.Current is { IsLevelOpen: true, GivesClassicTutorials: true })
            LevelMaster.Instance?.userGuide?.InitUserGuide(UserGuid.GuideType.MultiHint);
    }
}
