namespace Quillet.Game;

/// <summary>
/// Blocks the whole screen until an operation is complete. Callers get the dialog from <see cref="DialogController.GetDialog"/>, and must call
/// <see cref="EndWait"/> after each <see cref="StartWait"/>.
/// </summary>
public sealed class WaitDialog : Dialog
{
    private const float MaxTextWidth = 370;

    /// <summary>Whether the operation is complete, so that the dialog may close.</summary>
    private bool isWaitOver;

    public WaitDialog() => isStatic = true;

    public Label LoadText { get; } = new Paragraph("") { Active = false };

    /// <param name="text">Shown below the rotating ring; null to leave the text as it is.</param>
    public void StartWait(string? text)
    {
        if (text is not null)
        {
            LoadText.Text = text;
            LoadText.ShrinkWidthToText(MaxTextWidth);
            LoadText.Active = true;
        }
        isWaitOver = false;
        if (!isShowing) DialogController.Instance?.ShowDialog(this, DialogShow.STACK);
    }

    public void EndWait()
    {
        isWaitOver = true;
        Close();
    }

    /// <summary>Closes the dialog, but only after <see cref="EndWait"/>. Until then, the player can't close it with the back key.</summary>
    public override void Close()
    {
        if (isWaitOver) base.Close();
    }

    /// <summary>Creates a rotating ring.</summary>
    public static Node CreateSpinner()
    {
        var arc = new Panel
        {
            Picture = "ui/ring", Anchor = Anchor.Fill, Color = Theme.Blue, Fill = 0.3f, FillFrom = FillFrom.Clockwise,
        };
        arc.RotateTo(-360, 1.1f).Ease(Ease.Linear).Loop();
        return new Panel
        {
            Picture = "ui/ring", Size = (110, 110), Color = Theme.Blue.Color.Fade(0.15f), Children = [arc],
        };
    }

    protected override Node CreateView() => new Card { Width = 480, Children = [CreateSpinner(), LoadText] };
}
