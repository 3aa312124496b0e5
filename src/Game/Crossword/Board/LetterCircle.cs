namespace Quillet.Game;

/// <summary>The letters on the wheel, which stand in a circle. The component belongs to the node at the circle's centre.</summary>
public sealed class LetterCircle : Component
{
    private const int MinLetters = 3;

    // Seconds for shuffling the letters: the flight to the centre, the pause there, and the flight to their new places.
    private const float GatherDuration = 0.15f;
    private const float PauseDuration = 0.15f;
    private const float SpreadDuration = 0.15f;

    /// <summary>The layouts for up to five letters, for six, for seven, and for eight or more.</summary>
    private static readonly CircleLayout[] Layouts =
    [
        new(Radius: 215, LetterSize: 170, DiscSize: 195, Scale: 1, LinkedScale: 1.1f),
        new(Radius: 230, LetterSize: 150, DiscSize: 180, Scale: 1, LinkedScale: 1.1f),
        new(Radius: 245, LetterSize: 130, DiscSize: 165, Scale: 1, LinkedScale: 1.1f),
        new(Radius: 245, LetterSize: 130, DiscSize: 165, Scale: 0.9f, LinkedScale: 0.98f),
    ];

    public List<PanLetter> Letters { get; } = [];

    // The places on the circle: in world units, and relative to its centre.
    public List<Vec2> WorldPositions { get; } = [];
    public List<Vec2> LocalPositions { get; } = [];

    /// <summary>The letter at each place of the circle, as an index into <see cref="Letters"/>. Only valid after the first shuffle.</summary>
    public List<int> Order { get; } = [];

    /// <summary>Whether the letters are being shuffled.</summary>
    public bool IsShuffling { get; private set; }

    /// <summary>Creates invisible letters in a random order. Fewer than three characters create none.</summary>
    public void Load(string characters)
    {
        var count = characters.Length;
        if (count < MinLetters) return;
        // At first, this list contains the place of each character.
        Order.AddRange(Enumerable.Range(0, count));
        Order.Shuffle();
        var layout = Layouts[Math.Clamp(count - 5, 0, Layouts.Length - 1)];
        for (var slot = 0; slot < count; slot++)
        {
            var (sin, cos) = MathF.SinCos(MathF.PI / 2 + slot * MathF.Tau / count);
            var position = new Vec2(cos, sin) * layout.Radius;
            LocalPositions.Add(position);
            WorldPositions.Add(Node.ToWorld(position));
            var letter = AddLetter(char.ToUpperInvariant(characters[Order.IndexOf(slot)]), layout);
            letter.Slot = slot;
            letter.Node.Position = position;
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
        // In the first shuffle, the previous order isn't the one on the circle, so both are compared.
        do Order.Shuffle();
        while (Order.SequenceEqual(previousOrder) || IsOrderOnCircle());
        StartCoroutine(AnimateShuffle());
        return true;
    }

    protected override void OnDisable() => IsShuffling = false;

    /// <summary>Whether the letters already stand in this order.</summary>
    private bool IsOrderOnCircle() => Letters.TrueForAll(letter => Order[letter.Slot] == Letters.IndexOf(letter));

    private PanLetter AddLetter(char character, CircleLayout layout)
    {
        var letter = ObjectPool.Instance.panLetterPool.Allocate();
        Node.Add(letter.Node);
        letter.Node.Active = true;
        letter.Reset();
        letter.Letter = character.ToString();
        letter.letterRecognizeRadius = LineDrawer.RADIUS;
        letter.letterText.TextSize = layout.LetterSize;
        letter.backImage.Size = (layout.DiscSize, layout.DiscSize);
        letter.minScale = layout.Scale;
        letter.maxScale = layout.LinkedScale;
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

    /// <summary>The sizes for a number of letters, in the local units of the circle's node.</summary>
    /// <param name="Scale">The scale of each letter.</param>
    /// <param name="LinkedScale">The scale of a letter while the player links it with others.</param>
    private readonly record struct CircleLayout(int Radius, int LetterSize, int DiscSize, float Scale, float LinkedScale);
}
