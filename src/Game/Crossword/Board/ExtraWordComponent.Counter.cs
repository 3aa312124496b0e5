using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>The button that shows the number of bonus words. New words fly from the word preview to this button.</summary>
public sealed partial class ExtraWordComponent
{
    // The counter's animations: for the first bonus word, and for all later ones.
    private const string FirstWordClip = nameof(FirstWordClip), CountClip = nameof(CountClip);

    // In seconds. A new bonus word first rises, then approaches the counter.
    private const float RiseDuration = 0.25f, ApproachDuration = 0.3f, FlightDuration = RiseDuration + ApproachDuration;

    /// <summary>How far a new bonus word rises before it flies to the counter, in world units.</summary>
    private const float RiseHeight = 0.35f;

    private readonly List<Node> flyingWords = [];

    public required TextPreview TextPreviewScript { get; init; }

    /// <summary>The parent of bonus words while they fly to the counter.</summary>
    public required Node flyMidTrans { get; init; }

    /// <summary>The button with the number of bonus words.</summary>
    public required Node extraWordCanvasObj { get; init; }

    public required Badge CountBadge { get; init; }

    /// <summary>Shows the length up to which words are too short to count.</summary>
    public required Label TooShortLengthText { get; init; }

    /// <summary>Sparks that burst out when a bonus word arrives at the counter.</summary>
    public required Particles ArrivalSparks { get; init; }

    public required Animator CounterAnimator { get; init; }

    private Node CounterButton => extraWordCanvasObj;
    private static SimpleObjectPool<Node> FlyingWordPool => ObjectPool.Instance.m_bonusGameObjectPool;

    /// <summary>Creates the counter of bonus words: a button with a book, which opens the list of these words.</summary>
    public static Node Create(TextPreview preview, Node flyLayer)
    {
        var count = new Badge { Name = "BonesNumBG" };
        var tooShortLength = new Label { TextSize = Theme.Small, Color = Theme.Ink, OutlineColor = Color.White, OutlineWidth = 3 };
        var sparks = CreateArrivalSparks();
        var animator = new Animator();
        var button = new Button
        {
            Name = "Counter", Picture = Theme.Coral.Round, Icon = "ui/icon-book", IconSize = 76, Size = (116, 116), Active = false,
            Children = [count, CreateTooShortSign(tooShortLength), sparks], Components = [animator, new AniEvents()],
        };
        var bonusWords = new ExtraWordComponent
        {
            TextPreviewScript = preview, flyMidTrans = flyLayer, extraWordCanvasObj = button, CountBadge = count, TooShortLengthText = tooShortLength,
            ArrivalSparks = sparks, CounterAnimator = animator,
        };
        animator.Add(CountClip, bonusWords.CountWord).Add(FirstWordClip, bonusWords.CountFirstWord);
        button.Click = bonusWords.ShowExtrawordDialog;
        return new Node("ExtraWord") { Children = [button], Components = [bonusWords] };
    }

    private static Particles CreateArrivalSparks() => new("Burst")
    {
        Picture = "ui/spark", Tints = [Color.White, "#fff3b0"], Lifetime = (0.3f, 0.6f), Speed = (90, 260), Drag = 3,
        ParticleSize = (14, 30), SizesOverLifetime = [1, 0],
    };

    /// <summary>Creates the sign for words that are too short: a crossed-out number in a ring.</summary>
    private static Panel CreateTooShortSign(Label length) => new("TooShort")
    {
        Picture = "ui/letter-back", Size = (44, 44), Anchor = BottomLeft, Position = (14, 14),
        Children = [
            new Panel { Picture = "ui/ring", Color = Theme.Coral, Size = (60, 60) },
            new Panel { Picture = "ui/pill", Color = Theme.Coral, Size = (44, 5), Rotation = 45 },
            length,
        ],
    };

    /// <summary>Shows or hides the counter of bonus words.</summary>
    public void ShowExtraWord(bool show) => CounterButton.Active = show;

    /// <summary>Updates the number on the counter. Words that are still flying there aren't included.</summary>
    public void ChangeExtraCountText()
    {
        var arrivedCount = BonusWordCount - flyingWords.Count;
        CountBadge.Text = arrivedCount > 0 ? $"{arrivedCount}" : "";
    }

    private void ResetCounter()
    {
        while (flyingWords.Count > 0) EndFlight(flyingWords[^1]);
        TooShortLengthText.Text = $"{MaxTooShortLength}";
        TooShortLengthText.Parent!.Active = ShowDisableWordGuide;
        ChangeExtraCountText();
    }

    /// <summary>Lets a copy of the swiped word fly from the word preview to the counter.</summary>
    private void FlyToCounter()
    {
        var word = FlyingWordPool.Allocate();
        flyingWords.Add(word);
        flyMidTrans.Add(word);
        CopyLetters(word);
        var start = TextPreviewScript.Node.WorldPosition;
        word.WorldPosition = start;
        word.Scale = Vec2.One;
        word.Active = true;
        new Sequence(word)
            .Append(word.MoveInWorldTo(start + (0, RiseHeight), RiseDuration))
            .Insert(0, word.ScaleTo(1.5f, RiseDuration))
            .Insert(RiseDuration, word.MoveInWorldTo(CounterButton.WorldPosition, ApproachDuration).Ease(Ease.QuadIn))
            .Insert(RiseDuration, word.ScaleTo(0.1f, ApproachDuration).Ease(Ease.QuadIn))
            .Then(() => OnWordArrived(word));
    }

    /// <summary>Copies the letters of the word preview to a word that flies to the counter.</summary>
    private void CopyLetters(Node word)
    {
        for (var i = 0; i < word.Children.Count; i++)
        {
            var letter = (Label)word.Children[i];
            var original = TextPreviewScript.Texts[i];
            letter.Active = original.Active;
            letter.Text = original.Text;
            letter.TextSize = original.TextSize;
            letter.Position = original.Position;
        }
    }

    private void OnWordArrived(Node word)
    {
        var isFirst = BonusWordCount == flyingWords.Count;
        EndFlight(word);
        ArrivalSparks.Burst(14);
        CounterAnimator.Play(isFirst ? FirstWordClip : CountClip);
        Sound.Instance?.Play(Sound.Others.ExtraGet, 1);
    }

    /// <summary>Creates the animation for a new bonus word: the counter bounces and its number changes.</summary>
    private Sequence CountWord() => new Sequence(CounterButton)
        .Insert(0, () => CounterAnimator.RaiseEvent(AniEvents.CountChanges))
        .Insert(0, CounterButton.PunchScale((0.16f, 0.16f), 0.35f, 2));

    /// <summary>Creates the animation for the first bonus word, in which the number also appears.</summary>
    private Sequence CountFirstWord() => CountWord()
        .Insert(0, () => CountBadge.Scale = Vec2.Zero)
        .Insert(0, CountBadge.ScaleTo(1, 0.3f).Ease(Ease.BackOut));

    private void EndFlight(Node word)
    {
        flyingWords.Remove(word);
        FlyingWordPool.Recycle(word);
    }
}
