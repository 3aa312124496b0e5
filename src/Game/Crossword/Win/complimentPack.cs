namespace Quillet.Game;

/// <summary>A word of praise with its sounds and particles. It disappears by itself after a short time.</summary>
public sealed class complimentPack : Component
{
    /// <summary>The praise for combos of two words, three words, and so on. The player sees these names.</summary>
    public enum PraiseKind { Good, Great, Excellent, Amazing, Unbelievable, Outstanding }

    // Names of the animation clips.
    private const string ShowClip = nameof(ShowClip);
    private const string HideClip = nameof(HideClip);

    /// <summary>Seconds before the praise appears. The found word needs this time to leave the word preview.</summary>
    private const float ShowDelay = 0.12f;

    /// <summary>Seconds until the praise begins to disappear.</summary>
    private const float HideDelay = 1.2f;

    /// <summary>The colours for each <see cref="PraiseKind"/>, and the two sounds that play together.</summary>
    private static readonly (Tone Tone, Sound.Combo Music, Sound.Combo Sound)[] Styles =
    [
        (Theme.Green, Sound.Combo.Good_Music, Sound.Combo.Good_Sound),
        (Theme.Blue, Sound.Combo.Great_Music, Sound.Combo.Great_Sound),
        (Theme.Purple, Sound.Combo.Excellent_Music, Sound.Combo.Excellent_Sound),
        (Theme.Coral, Sound.Combo.Amazing_Music, Sound.Combo.Amazing_Sound),
        (Theme.Gold, Sound.Combo.Unbelievable_Music, Sound.Combo.Unbelievable_Sound),
        (Theme.Gold, Sound.Combo.Outstanding_Music, Sound.Combo.Outstanding_Sound),
    ];

    private Particles? particles;

    public required Animator Animator { get; init; }
    public required Label WordLabel { get; init; }
    public PraiseKind Kind { get; private set; }

    private Tone Tone => Styles[(int)Kind].Tone;

    public static complimentPack Create()
    {
        var word = new Label("Word")
        {
            TextSize = 76, Size = (330, 90), MinTextSize = 40, OutlineWidth = 7, ShadowColor = "#06203a60", ShadowOffset = (0, -5),
        };
        var node = new Node("Praise") { Alpha = 0, Children = [word] };
        var animator = node.Add<Animator>().Add(ShowClip, () => AnimateShow(node)).Add(HideClip, () => AnimateHide(node));
        return node.AddComponent(new complimentPack { Animator = animator, WordLabel = word });
    }

    /// <summary>Shows the praise for a combo.</summary>
    /// <param name="wordCount">The number of words in the combo.</param>
    public void Show(int wordCount)
    {
        Kind = (PraiseKind)Math.Clamp(wordCount - 2, 0, (int)PraiseKind.Outstanding);
        WordLabel.Text = $"{Kind}!";
        WordLabel.LowerColor = Color.Lerp(Tone, Color.White, 0.2f);
        WordLabel.OutlineColor = Tone.Dark;
        Animator.Play(ShowClip);
        Sound.Instance?.Play(Styles[(int)Kind].Music, 1);
        Sound.Instance?.Play(Styles[(int)Kind].Sound, 1);
        SpawnParticles();
    }

    /// <summary>Removes the word and its particles, so that another praise can be shown.</summary>
    public void ResetComppack()
    {
        HideWord();
        particles.OrNull()?.Destroy();
    }

    /// <summary>Hides the word. Particles that are already flying stay visible.</summary>
    public void HideWord()
    {
        if (Animator.CurrentClip != HideClip) Animator.Play(HideClip);
    }

    private static Sequence AnimateShow(Node praise) => new Sequence(praise)
        .Insert(ShowDelay, () =>
        {
            praise.Alpha = 1;
            praise.Scale = (0.3f, 0.3f);
            praise.Rotation = -8;
        })
        .Insert(ShowDelay, praise.ScaleTo(1, 0.4f).Ease(Ease.BackOut))
        .Insert(ShowDelay, praise.RotateTo(0, 0.4f).Ease(Ease.BackOut))
        .Insert(HideDelay, praise.ScaleTo(0.8f, 0.25f).Ease(Ease.QuadIn))
        .Insert(HideDelay, praise.FadeTo(0, 0.25f));

    private static Sequence AnimateHide(Node praise) => new Sequence(praise)
        .Insert(0, praise.FadeTo(0, 0.15f))
        .Insert(0, praise.ScaleTo(0.8f, 0.15f));

    /// <summary>Creates sparks, confetti or stars, depending on the praise.</summary>
    private Particles CreateParticles() => Kind switch
    {
        < PraiseKind.Excellent => new("Sparks")
        {
            Picture = "ui/spark", Size = (360, 60), Tints = [Color.White, "#fff3b0", Tone], Lifetime = (0.4f, 0.9f),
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

    /// <summary>Lets particles burst out behind the word of praise. Higher praise has more particles.</summary>
    private void SpawnParticles()
    {
        particles.OrNull()?.Destroy();
        particles = CreateParticles();
        particles.SetParent(Node, keepWorldPosition: false, index: 0);
        particles.Burst(18 + 9 * (int)Kind);
    }
}
