namespace Quillet.Game;

/// <summary>A letter on the wheel.</summary>
public sealed class PanLetter : Component
{
    /// <summary>Wheels with many letters have their own, since theirs are smaller.</summary>
    public const string Show = "Show", Show2 = "Show2";

    private const float ReachTime = 0.2f;

    private Tween? growing, tinting, fading;

    /// <summary>Plays the entrance; switched off as soon as the letter is used.</summary>
    public required Animator ani { get; init; }
    public required Label letterText { get; init; }
    /// <summary>The disc behind the letter while it is chosen.</summary>
    public required Panel backImage { get; init; }

    public float maxScale { get; set; } = 1.1f;
    public float minScale { get; set; } = 1;

    /// <summary>How near the pointer has to come, in world units.</summary>
    public float letterRecognizeRadius { get; set; }
    /// <summary>Its place on the circle, which a shuffle changes.</summary>
    public int slot { get; set; }

    public Color normalColor { get; private set; } = Theme.Ink;

    public string letter { get; set => letterText.Text = field = value; } = "";

    public static PanLetter Create()
    {
        var gloss = new Panel("Gloss") { Picture = "ui/letter-gloss", Anchor = Anchor.Fill };
        var back = new Panel("Back") { Picture = "ui/letter-back", Active = false, Children = [gloss] };
        var text = new Label("Text");
        var clips = new Animator();
        var letter = new PanLetter { ani = clips, letterText = text, backImage = back };
        clips.Add(Show, letter.Appear).Add(Show2, letter.Appear);
        _ = new Node("PanLetter") { Children = [back, text], Components = [clips, letter] };
        return letter;
    }

    /// <summary>As it stands before its entrance: not to be seen.</summary>
    public void Reset()
    {
        Settle();
        ani.Enabled = true;
        (Node.Scale, Node.Rotation, backImage.Active) = (Vec2.Zero, 0, false);
        ReSetNormalColor();
    }

    public void ReSetNormalColor()
    {
        var level = Data.LevelData.gameLevelData;
        normalColor = level.cellType == 1 ? Color.White : Theme.Ink;
        backImage.Color = level.PanColor;
        letterText.Color = normalColor;
    }

    public void IsSelected(bool isSelected)
    {
        fading?.Kill();
        (backImage.Active, backImage.Alpha) = (isSelected, 1);
        SetLetterBig(isSelected);
    }

    public void SetLetterBig(bool isBig)
    {
        StopEntrance();
        growing?.Kill();
        tinting?.Kill();
        growing = Node.ScaleTo(isBig ? maxScale : minScale, ReachTime).Ease(isBig ? Ease.BackOut : Ease.QuadOut);
        // It may still have shaken its head over a wrong word.
        Node.Rotation = 0;
        letterText.Color = isBig ? Color.White : normalColor;
    }

    /// <summary>The disc lights up once more and fades while the letter swings.</summary>
    public void RightLettersEffect()
    {
        Settle();
        Node.Scale = (minScale, minScale);
        growing = Node.PunchScale((0.22f, 0.22f), 0.5f, swings: 3, elasticity: 0.4f);
        (backImage.Active, backImage.Alpha, letterText.Color) = (true, 1, Color.White);
        fading = backImage.FadeTo(0, 0.3f).Delay(0.15f).Then(() => backImage.Active = false);
        tinting = letterText.ColorTo(normalColor, 0.2f).Delay(0.2f);
    }

    public void WrongLettersEffect()
    {
        Settle();
        (Node.Scale, Node.Rotation) = ((minScale, minScale), 0);
        growing = Node.PunchRotation(15, 0.7f, swings: 10);
    }

    protected override void OnStart() => EventDispatcher.AddEventListener(GlobalEvents.PassLevelItemShake, StopEntrance);

    private Sequence Appear()
    {
        Node.Scale = Vec2.Zero;
        return new Sequence(Node).Append(Node.ScaleTo(minScale, 0.3f).Ease(Ease.BackOut));
    }

    private void StopEntrance()
    {
        ani.Finish();
        ani.Enabled = false;
    }

    private void Settle()
    {
        growing?.Kill();
        tinting?.Kill();
        fading?.Kill();
    }
}
