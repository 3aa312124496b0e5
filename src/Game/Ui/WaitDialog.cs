namespace Quillet.Game;

/// <summary>
/// Keeps the player from everything else until something is done. A feature gets one by
/// <see cref="DialogController.GetDialog"/>, keeps it, and ends each wait that it starts.
/// </summary>
public sealed class WaitDialog : Dialog
{
    private const float Widest = 370;

    public WaitDialog() => isStatic = true;

    public Label LoadText { get; } = new Paragraph("") { Active = false };
    public bool endWait { get; private set; }

    public void StartWait(string? text)
    {
        if (text is not null)
        {
            LoadText.Text = text;
            LoadText.ShrinkWidthToText(Widest);
            LoadText.Active = true;
        }
        endWait = false;
        if (!isShowing) DialogController.instance?.ShowDialog(this, DialogShow.STACK);
    }

    public void EndWait()
    {
        endWait = true;
        Close();
    }

    /// <summary>Neither a button nor the back key ends the wait.</summary>
    public override void Close()
    {
        if (endWait) base.Close();
    }

    /// <summary>A ring that turns.</summary>
    public static Node CreateSpinner()
    {
        var arc = new Panel { Picture = "ui/ring", Anchor = Anchor.Fill, Color = Theme.Blue, Fill = 0.3f, FillFrom = FillFrom.Clockwise };
        arc.RotateTo(-360, 1.1f).Ease(Ease.Linear).Loop();
        return new Panel { Picture = "ui/ring", Size = (110, 110), Color = Theme.Blue.Color.Fade(0.15f), Children = [arc] };
    }

    protected override Node CreateView() => new Card { Width = 480, Children = [CreateSpinner(), LoadText] };
}
