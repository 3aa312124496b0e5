namespace Quillet.Game;

/// <summary>The letters on the wheel, which stand in a circle. The component belongs to the node at the circle's centre.</summary>
public sealed class LetterCircle : Component
{
    /// <summary>The sizes for a number of letters, in the local units of the circle's node.</summary>
    private readonly record struct Sizes(int Radius, int LetterSize, int DiscSize);

    private const int MinLetters = 3;

    /// <summary>With at least this many letters, each letter is smaller.</summary>
    private const int MinLettersOfFullWheel = 8;

    // Seconds for shuffling the letters: the flight to the centre, the pause there, and the flight to their new places.
    private const float GatherDuration = 0.15f;
    private const float PauseDuration = 0.15f;
    private const float SpreadDuration = 0.15f;

    /// <summary>The sizes for up to five letters, for six, for seven, and for eight or more.</summary>
    private static readonly Sizes[] SizesByLetterCount = [new(215, 170, 195), new(230, 150, 180), new(245, 130, 165), new(245, 130, 165)];

    public List<PanLetter> Letters { get; } = [];

    // The places on the circle: in world units, and relative to its centre.
    public List<Vec2> WorldPositions { get; } = [];
    public List<Vec2> LocalPositions { get; } = [];

    /// <summary>The order of the letters on the circle, as indexes into <see cref="Letters"/>. Only used after the first shuffle.</summary>
    public List<int> Order { get; } = [];

    /// <summary>Whether the letters are being shuffled.</summary>
    public bool IsShuffling { get; private set; }

    /// <summary>Creates invisible letters in a random order. Fewer than three characters create none.</summary>
    public void Load(string characters)
    {
        var count = characters.Length;
        if (count < MinLetters) return;
        Order.AddRange(Enumerable.Range(0, count));
        Order.Shuffle();
        var sizes = SizesByLetterCount[Math.Clamp(count - 5, 0, SizesByLetterCount.Length - 1)];
        for (var slot = 0; slot < count; slot++)
        {
            var (sin, cos) = MathF.SinCos(MathF.PI / 2 + slot * MathF.Tau / count);
            var position = new Vec2(cos, sin) * sizes.Radius;
            LocalPositions.Add(position);
            WorldPositions.Add(Node.ToWorld(position));
            var letter = AddLetter(char.ToUpperInvariant(characters[Order.IndexOf(slot)]), sizes);
            letter.Slot = slot;
            letter.Node.Position = position;
            (letter.maxScale, letter.minScale) = count >= MinLettersOfFullWheel ? (0.98f, 0.9f) : (1.1f, 1);
        }
    }

    public void Clear()
    {
        Order.Clear();
        WorldPositions.Clear();
        LocalPositions.Clear();
        foreach (var letter in Letters) ObjectPool.Instance.panLetterPool.Recycle(letter);
        Letters.Clear();
    }

    /// <summary>Moves the letters to other places on the circle. Returns false if there are none, or if they are already moving.</summary>
    public bool TryShuffle()
    {
        if (IsShuffling || Letters.Count < MinLetters) return false;
        var previousOrder = Order.ToArray();
        do Order.Shuffle();
        while (Order.SequenceEqual(previousOrder) || IsShownInOrder());
        StartCoroutine(AnimateShuffle());
        return true;
    }

    protected override void OnDisable() => IsShuffling = false;

    /// <summary>Whether the letters already stand in this order. Before the first shuffle, the previous order doesn't show this.</summary>
    private bool IsShownInOrder() => Letters.TrueForAll(letter => Order[letter.Slot] == Letters.IndexOf(letter));

    private PanLetter AddLetter(char character, Sizes sizes)
    {
        var letter = ObjectPool.Instance.panLetterPool.Allocate();
        Node.Add(letter.Node);
        letter.Node.Active = true;
        letter.Reset();
        letter.Letter = character.ToString();
        letter.letterRecognizeRadius = LineDrawer.RADIUS;
        letter.letterText.TextSize = sizes.LetterSize;
        letter.backImage.Size = (sizes.DiscSize, sizes.DiscSize);
        Letters.Add(letter);
        return letter;
    }

    private IEnumerator<Wait> AnimateShuffle()
    {
        IsShuffling = true;
        foreach (var letter in Letters)
        {
            letter.Node.MoveTo(Vec2.Zero, GatherDuration).Ease(Ease.QuadIn);
            letter.letterText.FadeTo(0, GatherDuration).Ease(Ease.QuadIn);
        }
        yield return Wait.Seconds(GatherDuration + PauseDuration);
        foreach (var (index, letter) in Letters.Index())
        {
            letter.Slot = Order.IndexOf(index);
            letter.Node.MoveTo(LocalPositions[letter.Slot], SpreadDuration).Ease(Ease.BackOut);
            letter.letterText.FadeTo(1, SpreadDuration);
        }
        yield return Wait.Seconds(SpreadDuration);
        IsShuffling = false;
    }
}
