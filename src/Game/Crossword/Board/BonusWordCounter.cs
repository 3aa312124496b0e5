using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>The button that shows the number of bonus words and opens their list. New words fly from the word preview to this button.</summary>
public sealed class BonusWordCounter : Button
{
    // A new bonus word first rises, then approaches the counter.
    private const float RiseDuration = 0.25f;
    private const float ApproachDuration = 0.3f;
    public const float FlightDuration = RiseDuration + ApproachDuration;

    /// <summary>How far a new bonus word rises before it flies to the counter, in world units.</summary>
    private const float RiseHeight = 0.35f;

    // The counter's animations: for the first bonus word, and for all later ones.
    private const string FirstWordClip = nameof(FirstWordClip);
    private const string CountClip = nameof(CountClip);

    private readonly List<Node> flyingWords = [];
    private readonly Animator animator = new();

    /// <summary>Shows the length up to which words are too short to count.</summary>
    private readonly Label tooShortLength = new()
    {
        TextSize = Theme.Small, Color = Theme.Ink, OutlineColor = Color.White, OutlineWidth = 3,
    };

    /// <summary>Sparks that burst out when a bonus word arrives.</summary>
    private readonly Particles arrivalSparks = new("Burst")
    {
        Picture = "ui/spark", Tints = [Color.White, "#fff3b0"], Lifetime = (0.3f, 0.6f), Speed = (90, 260), Drag = 3,
        ParticleSize = (14, 30), SizesOverLifetime = [1, 0],
    };

    public BonusWordCounter()
    {
        Name = "Counter";
        Picture = Theme.Coral.Round;
        Icon = "ui/icon-book";
        IconSize = 76;
        Size = (116, 116);
        Active = false;
        Add(CountBadge);
        Add(CreateTooShortSign());
        Add(arrivalSparks);
        AddComponent(animator.Add(CountClip, CountWord).Add(FirstWordClip, CountFirstWord));
    }

    /// <summary>The bonus words that are counted. They set this property themselves when they are created.</summary>
    public ExtraWordComponent Words { get; set; } = null!;

    public Badge CountBadge { get; } = new() { Name = "BonesNumBG" };

    private static SimpleObjectPool<Node> FlyingWordPool => ObjectPool.Instance.m_bonusGameObjectPool;

    /// <summary>Prepares the counter for a new level. Words that are still flying disappear.</summary>
    public void Reset()
    {
        while (flyingWords.Count > 0) EndFlight(flyingWords[^1]);
        tooShortLength.Text = $"{Words.DisableWord}";
        tooShortLength.Parent!.Active = Words.ShowDisableWordGuide;
        UpdateCount();
    }

    /// <summary>Shows the number of bonus words, without those that are still flying to the counter.</summary>
    public void UpdateCount()
    {
        var arrivedCount = Words.BonusWordCount - flyingWords.Count;
        CountBadge.Text = arrivedCount > 0 ? $"{arrivedCount}" : "";
    }

    /// <summary>Lets a copy of the swiped word fly from the word preview to the counter.</summary>
    public void Collect(TextPreview preview, Node flyLayer)
    {
        var word = FlyingWordPool.Allocate();
        flyingWords.Add(word);
        flyLayer.Add(word);
        preview.CopyTo(word);
        var start = preview.Node.WorldPosition;
        word.WorldPosition = start;
        word.Scale = Vec2.One;
        word.Active = true;
        new Sequence(word)
            .Append(word.MoveInWorldTo(start + (0, RiseHeight), RiseDuration))
            .Insert(0, word.ScaleTo(1.5f, RiseDuration))
            .Insert(RiseDuration, word.MoveInWorldTo(WorldPosition, ApproachDuration).Ease(Ease.QuadIn))
            .Insert(RiseDuration, word.ScaleTo(0.1f, ApproachDuration).Ease(Ease.QuadIn))
            .Then(() => OnWordArrived(word));
    }

    private void OnWordArrived(Node word)
    {
        var isFirst = Words.BonusWordCount == flyingWords.Count;
        EndFlight(word);
        arrivalSparks.Burst(14);
        animator.Play(isFirst ? FirstWordClip : CountClip);
        Sound.Instance?.Play(Sound.Others.ExtraGet, 1);
    }

    private void EndFlight(Node word)
    {
        flyingWords.Remove(word);
        FlyingWordPool.Recycle(word);
    }

    /// <summary>Creates the animation for a new bonus word: the counter bounces and its number changes.</summary>
    private Sequence CountWord() => new Sequence(this)
        .Insert(0, UpdateCount)
        .Insert(0, this.PunchScale((0.16f, 0.16f), 0.35f, 2));

    /// <summary>Creates the animation for the first bonus word, in which the number also appears.</summary>
    private Sequence CountFirstWord() => CountWord()
        .Insert(0, () => CountBadge.Scale = Vec2.Zero)
        .Insert(0, CountBadge.ScaleTo(1, 0.3f).Ease(Ease.BackOut));

    /// <summary>Creates the sign for words that are too short: a crossed-out number in a ring.</summary>
    private Panel CreateTooShortSign() => new("TooShort")
    {
        Picture = "ui/letter-back", Size = (44, 44), Anchor = BottomLeft, Position = (14, 14),
        Children = [
            new Panel { Picture = "ui/ring", Color = Theme.Coral, Size = (60, 60) },
            new Panel { Picture = "ui/pill", Color = Theme.Coral, Size = (44, 5), Rotation = 45 },
            tooShortLength,
        ],
    };
}
