namespace Quillet.Game;

/// <summary>A word of praise with its sounds and particles. It disappears by itself after a moment.</summary>
public sealed class complimentPack : Component
{
    /// <summary>The praise for a combo of two words, of three words, and so on.</summary>
    public enum PraiseKind { Good, Great, Excellent, Amazing, Unbelievable, Outstanding }

    // Names of the animation clips.
    private const string show = nameof(show), hide = nameof(hide);

    /// <summary>Seconds before the praise appears. By then the found word has left the word preview.</summary>
    private const float ShowDelay = 0.12f;

    private static readonly string[] Texts = ["Good!", "Great!", "Excellent!", "Amazing!", "Unbelievable!", "Outstanding!"];
    private static readonly Tone[] Tones = [Theme.Green, Theme.Blue, Theme.Purple, Theme.Coral, Theme.Gold, Theme.Gold];

    private Particles? particle;

    public required Animator Animator { get; init; }
    public required Label WordLabel { get; init; }
    public PraiseKind Kind { get; private set; }

    public static complimentPack Create()
    {
        var clips = new Animator();
        var word = new Label("Word")
        {
            TextSize = 76, Size = (330, 90), MinTextSize = 40, OutlineWidth = 7, ShadowColor = "#06203a60", ShadowOffset = (0, -5),
        };
        var node = new Node("Praise") { Alpha = 0, Children = [word] };
        clips.Add(show, () => new Sequence(node)
            .Insert(ShowDelay, () => (node.Alpha, node.Scale, node.Rotation) = (1, (0.3f, 0.3f), -8))
            .Insert(ShowDelay, node.ScaleTo(1, 0.4f).Ease(Ease.BackOut))
            .Insert(ShowDelay, node.RotateTo(0, 0.4f).Ease(Ease.BackOut))
            .Insert(1.2f, node.ScaleTo(0.8f, 0.25f).Ease(Ease.QuadIn))
            .Insert(1.2f, node.FadeTo(0, 0.25f)));
        clips.Add(hide, () => new Sequence(node)
            .Insert(0, node.FadeTo(0, 0.15f))
            .Insert(0, node.ScaleTo(0.8f, 0.15f)));
        var pack = new complimentPack { Animator = clips, WordLabel = word };
        node.AddComponent(clips);
        return node.AddComponent(pack);
    }

    public void Show(int correctTimes)
    {
        Kind = (PraiseKind)Math.Clamp(correctTimes - 2, 0, (int)PraiseKind.Outstanding);
        var tone = Tones[(int)Kind];
        WordLabel.Text = Texts[(int)Kind];
        WordLabel.LowerColor = Color.Lerp(tone, Color.White, 0.2f);
        WordLabel.OutlineColor = tone.Dark;
        Animator.Play(show);
        // Each praise has two sounds, which play together.
        Sound.instance?.Play((Sound.Combo)(2 * (int)Kind), 1);
        Sound.instance?.Play((Sound.Combo)(2 * (int)Kind + 1), 1);
        SpawParticle(CreateParticles());
    }

    public void ResetComppack()
    {
        HideWord();
        particle.OrNull()?.Destroy();
    }

    /// <summary>Hides the word. Particles that are already flying stay visible.</summary>
    public void HideWord()
    {
        if (Animator.CurrentClip != hide) Animator.Play(hide);
    }

    /// <summary>Creates sparks, confetti or stars, depending on the praise.</summary>
    private Particles CreateParticles() => Kind switch
    {
        < PraiseKind.Excellent => new("Sparks")
        {
            Picture = "ui/spark", Size = (360, 60), Tints = [Color.White, "#fff3b0", Tones[(int)Kind]], Lifetime = (0.4f, 0.9f),
            Speed = (120, 380), Drag = 2.5f, ParticleSize = (16, 42), SizesOverLifetime = [1, 0],
        },
        < PraiseKind.Unbelievable => CreateFountain("ui/confetti", tumble: (0.5f, 2)),
        _ => CreateFountain("ui/star", tumble: 0),
    };

    private static Particles CreateFountain(Picture piece, RandomRange tumble) => new("Fountain")
    {
        Picture = piece, Size = (440, 40), Tints = [Theme.Coral, Theme.Gold, Theme.Blue, Theme.Green, Theme.Purple], Lifetime = (0.8f, 1.4f),
        Speed = (250, 700), Direction = (30, 150), Gravity = (0, -1100), Drag = 1, Spin = (-250, 250), Tumble = tumble,
        ParticleSize = (18, 32), ColorsOverLifetime = [Color.White, Color.White, Color.Clear],
    };

    private void SpawParticle(Particles effect)
    {
        particle.OrNull()?.Destroy();
        particle = effect;
        // Index 0 is behind the word.
        effect.SetParent(Node, keepWorldPosition: false, 0);
        effect.Burst(18 + 9 * (int)Kind);
    }
}
