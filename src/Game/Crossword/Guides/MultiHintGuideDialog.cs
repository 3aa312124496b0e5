namespace Quillet.Game;

/// <summary>Presents the multi hint: that it is there now, or from when on it will be.</summary>
public sealed class MultiHintGuideDialog : Dialog
{
    private readonly Paragraph unlockText = new("A new hint! It shows a letter of every word at once.");
    private readonly Paragraph lockText = new($"This hint shows a letter of every word at once. You'll get it at level {Pan.MultiHintUnlockLevel}.");

    private readonly Button ok = new(Theme.Green, "");

    protected override Node CreateView() => new Card("Sparkles", Theme.Green)
    {
        Close = ClickClose,
        Children = [
            new Panel { Picture = Theme.Green.Round, Size = (190, 190), Children = [new Panel { Picture = "ui/icon-sparkles", Size = (124, 124) }] },
            unlockText, lockText,
            ok,
        ],
    };

    public override void RefreshData() => CheckTextShow();

    private bool CameByLock => dialogData.para == nameof(MultiHint.MultiHintClick);

    private void CheckTextShow()
    {
        ok.Click = ClickClose;
        ok.Text = CameByLock ? "Got it" : "Great!";
        lockText.Active = CameByLock;
        unlockText.Active = !CameByLock;
    }

    /// <summary>Who came by the locked button has nothing to try yet.</summary>
    protected override void OnClosed()
    {
        if (!CameByLock && PlayMode.Current is { IsLevelOpen: true, GivesClassicLessons: true })
            LevelMaster.instance?.userGuide?.InitUserGuide(UserGuid.GuideType.MultiHint);
    }
}
