namespace Quillet.Game;

/// <summary>A letter on the wheel.</summary>
public sealed class PanLetter : Component
{
    /// <summary>The entrance animations on usual wheels, and on wheels with many letters, which are smaller.</summary>
    public const string Show = "Show", Show2 = "Show2";

    private const float SelectionDuration = 0.2f;

    private Tween? letterTween, textColorTween, discFade;

    /// <summary>Plays the entrance animation. It is disabled as soon as the letter is linked.</summary>
    public required Animator ani { get; init; }

    public required Label letterText { get; init; }

    /// <summary>The disc behind the letter while it is linked.</summary>
    public required Panel backImage { get; init; }

    public float maxScale { get; set; } = 1.1f;
    public float minScale { get; set; } = 1;

    /// <summary>How near the pointer has to come to link the letter, in world units.</summary>
    public float letterRecognizeRadius { get; set; }

    /// <summary>The letter's place on the circle. Shuffling changes it.</summary>
    public int Slot { get; set; }

    public Color NormalColor { get; private set; } = Theme.Ink;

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

    /// <summary>Makes the letter invisible and ready for its entrance animation.</summary>
    public void Reset()
    {
        KillTweens();
        ani.Enabled = true;
        Node.Scale = Vec2.Zero;
        Node.Rotation = 0;
        backImage.Active = false;
        ResetColors();
    }

    public void ResetColors()
    {
        var level = Data.LevelData.gameLevelData;
        NormalColor = level.cellType == 1 ? Color.White : Theme.Ink;
        backImage.Color = level.PanColor;
        letterText.Color = NormalColor;
    }

    public void IsSelected(bool isSelected)
    {
        discFade?.Kill();
        backImage.Active = isSelected;
        backImage.Alpha = 1;
        SetHighlighted(isSelected);
    }

    public void SetHighlighted(bool isBig)
    {
        StopEntrance();
        letterTween?.Kill();
        textColorTween?.Kill();
        letterTween = Node.ScaleTo(isBig ? maxScale : minScale, SelectionDuration).Ease(isBig ? Ease.BackOut : Ease.QuadOut);
        // The tween that was just killed may have been the shake after a wrong word.
        Node.Rotation = 0;
        letterText.Color = isBig ? Color.White : NormalColor;
    }

    /// <summary>Shows the disc once more and fades it out while the letter bounces.</summary>
    public void RightLettersEffect()
    {
        KillTweens();
        Node.Scale = (minScale, minScale);
        letterTween = Node.PunchScale((0.22f, 0.22f), 0.5f, swings: 3, elasticity: 0.4f);
        backImage.Active = true;
        backImage.Alpha = 1;
        letterText.Color = Color.White;
        discFade = backImage.FadeTo(0, 0.3f).Delay(0.15f).Then(() => backImage.Active = false);
        textColorTween = letterText.ColorTo(NormalColor, 0.2f).Delay(0.2f);
    }

    public void WrongLettersEffect()
    {
        KillTweens();
        Node.Scale = (minScale, minScale);
        Node.Rotation = 0;
        letterTween = Node.PunchRotation(15, 0.7f, swings: 10);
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

    private void KillTweens()
    {
        letterTween?.Kill();
        textColorTween?.Kill();
        discFade?.Kill();
    }
}
