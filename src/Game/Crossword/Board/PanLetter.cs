namespace Quillet.Game;

/// <summary>A letter on the wheel.</summary>
public sealed class PanLetter : Component
{
    /// <summary>The name of the entrance animation.</summary>
    public const string ShowClip = nameof(ShowClip);

    private const float SelectionDuration = 0.2f;

    private Tween? scaleTween;
    private Tween? colorTween;
    private Tween? discFade;

    /// <summary>The letter's colour while it isn't linked.</summary>
    private Color normalColor = Theme.Ink;

    /// <summary>Plays the entrance animation. The animator is disabled as soon as the player links the letter.</summary>
    public required Animator Animator { get; init; }

    public required Label letterText { get; init; }

    /// <summary>The disc that is shown behind the letter while it is linked.</summary>
    public required Panel backImage { get; init; }

    /// <summary>The letter's scale while it is linked.</summary>
    public float maxScale { get; set; } = 1.1f;

    /// <summary>The letter's scale while it isn't linked.</summary>
    public float minScale { get; set; } = 1;

    /// <summary>How close the pointer must come to link the letter, in world units.</summary>
    public float letterRecognizeRadius { get; set; }

    /// <summary>The index of the letter's place on the circle. Shuffling changes it.</summary>
    public int Slot { get; set; }

    public string Letter { get; set => letterText.Text = field = value; } = "";

    public static PanLetter Create()
    {
        var gloss = new Panel("Gloss") { Picture = "ui/letter-gloss", Anchor = Anchor.Fill };
        var back = new Panel("Back") { Picture = "ui/letter-back", Active = false, Children = [gloss] };
        var text = new Label("Text");
        var animator = new Animator();
        var letter = new PanLetter { Animator = animator, letterText = text, backImage = back };
        animator.Add(ShowClip, letter.Appear);
        _ = new Node("PanLetter") { Children = [back, text], Components = [animator, letter] };
        return letter;
    }

    /// <summary>Makes the letter invisible and ready for its entrance animation.</summary>
    public void Reset()
    {
        KillTweens();
        Animator.Enabled = true;
        Node.Scale = Vec2.Zero;
        Node.Rotation = 0;
        backImage.Active = false;
        var level = Data.LevelData.gameLevelData;
        normalColor = level.HasDarkCells ? Color.White : Theme.Ink;
        backImage.Color = level.PanColor;
        letterText.Color = normalColor;
    }

    /// <summary>Marks the letter as linked or not linked.</summary>
    public void IsSelected(bool isLinked)
    {
        discFade?.Kill();
        backImage.Active = isLinked;
        backImage.Alpha = 1;
        StopEntrance();
        scaleTween?.Kill();
        colorTween?.Kill();
        scaleTween = isLinked
            ? Node.ScaleTo(maxScale, SelectionDuration).Ease(Ease.BackOut)
            : Node.ScaleTo(minScale, SelectionDuration).Ease(Ease.QuadOut);
        // The letter may still be rotated, if a wrong word was being shaken.
        Node.Rotation = 0;
        letterText.Color = isLinked ? Color.White : normalColor;
    }

    /// <summary>Animates a letter of a right word: the letter bounces while the disc behind it fades out.</summary>
    public void RightLettersEffect()
    {
        KillTweens();
        Node.Scale = (minScale, minScale);
        scaleTween = Node.PunchScale((0.22f, 0.22f), 0.5f, swings: 3, elasticity: 0.4f);
        backImage.Active = true;
        backImage.Alpha = 1;
        letterText.Color = Color.White;
        discFade = backImage.FadeTo(0, 0.3f).Delay(0.15f).Then(() => backImage.Active = false);
        colorTween = letterText.ColorTo(normalColor, 0.2f).Delay(0.2f);
    }

    /// <summary>Shakes the letter after a wrong word.</summary>
    public void WrongLettersEffect()
    {
        KillTweens();
        Node.Scale = (minScale, minScale);
        Node.Rotation = 0;
        scaleTween = Node.PunchRotation(15, 0.7f, swings: 10);
    }

    protected override void OnStart() => EventDispatcher.AddEventListener(GlobalEvents.PassLevelItemShake, StopEntrance);

    private Sequence Appear()
    {
        Node.Scale = Vec2.Zero;
        return new Sequence(Node).Append(Node.ScaleTo(minScale, 0.3f).Ease(Ease.BackOut));
    }

    private void StopEntrance()
    {
        Animator.Finish();
        Animator.Enabled = false;
    }

    private void KillTweens()
    {
        scaleTween?.Kill();
        colorTween?.Kill();
        discFade?.Kill();
    }
}
