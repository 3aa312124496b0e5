namespace Quillet.Game;

/// <summary>
/// Lets the player swipe on the letter wheel: links the letters that the pointer touches, draws a line between them, and submits the word on release.
/// </summary>
public sealed class LineDrawer : Component
{
    /// <summary>How close the pointer must come to a letter to link it, in world units.</summary>
    public const float RADIUS = 0.4f;

    /// <summary>
    /// For the letters beside the last linked one, <see cref="RADIUS"/> is multiplied by this factor. A straight swipe can then pass them without
    /// linking them.
    /// </summary>
    public const float NeighbourRadiusFactor = 0.5f;

    private const float LineWidth = 0.15f;

    /// <summary>The pointer's path is checked for letters at points that are at most this far apart, in world units.</summary>
    private const float MaxStep = 0.1f;

    private readonly List<Vec2> points = [];
    private readonly List<PanLetter> linkedLetters = [];
    private PanLetter? lastLetter;

    /// <summary>
    /// Whether the player has pressed the wheel, but the swipe hasn't started yet. While the wheel is locked, the press waits until it is free.
    /// </summary>
    private bool hasPendingPress;

    private Vec2 pointerPosition;

    /// <summary>The pointer's position before <see cref="pointerPosition"/>. It helps to estimate the path of a fast swipe.</summary>
    private Vec2 previousPointerPosition;

    /// <summary>The letter wheel. It sets this property itself when it is created.</summary>
    public Pan Wheel { get; set; } = null!;

    public required TextPreview textPreview { get; init; }

    /// <summary>The line between the linked letters.</summary>
    public required Line Line { get; init; }

    /// <summary>The positions of the wheel's letters, in world units. While the list is empty, the player can't swipe.</summary>
    public List<Vec2> letterPositions { get; set; } = [];

    public List<PanLetter> panLettersList { get; set; } = [];

    /// <summary>The linked letters, in the order in which the player has reached them.</summary>
    public List<PanLetter> selectedPanLetter => linkedLetters;

    /// <summary>The word that the linked letters form.</summary>
    public string linkedWord { get; private set; } = "";

    public Color normalColor { get; set; } = Color.White;
    public bool isDragging { get; private set; }

    /// <summary>Whether the player can link letters. If this becomes false, letters that are already linked stay linked.</summary>
    public bool canControl { get; set; } = true;

    private List<PanLetter> Letters => panLettersList;

    public static LineDrawer Create(TextPreview preview)
    {
        var line = new Line("LineDrawer");
        line.AddComponent(new LineDrawerMesh
        {
            Sparks = new Particles("Sparks")
            {
                Picture = "ui/spark", Lifetime = (0.35f, 0.7f), Speed = (20, 90), Drag = 2, ParticleSize = (14, 32), SizesOverLifetime = [1, 0],
            },
        });
        return line.AddComponent(new LineDrawer { Line = line, textPreview = preview });
    }

    /// <summary>Sets the width of the line, in world units.</summary>
    public void SetLineWidth(float width) => Line.Thickness = width / Node.WorldScale.X;

    protected override void OnUpdate()
    {
        var input = Stage.Input;
        if (!input.IsPointerHeld) hasPendingPress = false;
        else if (input.WasPointerPressed) hasPendingPress = IsOnWheel(input.Trail[0]);
        if (!canControl || letterPositions.Count == 0 || DialogController.Instance?.Current is not null || Wheel.IsShuffling) return;
        if (hasPendingPress) TryStartStroke();
        // Cancel the swipe if a dialog, for example, has taken the pointer, or if the release was missed.
        else if (isDragging && !input.WasPointerReleased && !input.IsPressing(Wheel.Node)) CancelStroke();
        if (!isDragging) return;

        FollowPointer(input.Trail);
        if (input.WasPointerReleased) EndStroke();
        else Draw();
    }

    protected override void OnFocus(bool focused)
    {
        if (!focused) CancelStroke();
    }

    protected override void OnDisable() => CancelStroke();

    private bool IsOnWheel(Vec2 screenPosition) => Wheel.Node.Rect.Contains(Wheel.Node.ToLocal(Stage.UiCamera.FromScreen(screenPosition)));

    private void TryStartStroke()
    {
        if (Stage.Input.WasPointerPressed) CancelStroke();
        if (!Stage.Input.IsPressing(Wheel.Node) && !Stage.Input.TryTakeOverPress(Wheel.Node)) return;
        hasPendingPress = false;
        isDragging = true;
        pointerPosition = Stage.UiCamera.FromScreen(Stage.Input.Trail[0]);
        previousPointerPosition = pointerPosition;
        SetLineWidth(LineWidth);
        Line.Color = normalColor;
    }

    private void EndStroke()
    {
        DeselectLetters();
        // Clear the linked letters only at the end, because the wheel first animates them according to the result.
        if (linkedWord.Length > 1) Wheel.CheckWord(linkedWord);
        else if (linkedWord.Length == 1) Wheel.RejectSingleLetter();
        Clear();
    }

    /// <summary>Cancels a swipe: unlinks all letters without submitting the word.</summary>
    private void CancelStroke()
    {
        DeselectLetters();
        Clear();
    }

    private void DeselectLetters()
    {
        foreach (var letter in linkedLetters) letter.IsSelected(false);
    }

    private void Clear()
    {
        isDragging = false;
        Line.Points.Clear();
        if (linkedLetters.Count == 0) return;
        linkedLetters.Clear();
        linkedWord = "";
        lastLetter = null;
        UpdateRadii();
        textPreview.Clear();
    }

    // ---- the pointer's path ----

    /// <summary>
    /// Returns a point on a smooth curve (a cubic Bézier curve) from start to end. The previous point decides in which direction the curve begins. If
    /// it is the same as the start, the curve is a straight line.
    /// </summary>
    private static Vec2 GetPathPoint(Vec2 previous, Vec2 start, Vec2 end, float progress)
    {
        var rest = 1 - progress;
        var startControl = start + (end - previous) / 3;
        var endControl = end - (end - start) / 3;
        return start * (rest * rest * rest) + startControl * (3 * rest * rest * progress)
            + endControl * (3 * rest * progress * progress) + end * (progress * progress * progress);
    }

    private void FollowPointer(IReadOnlyList<Vec2> trail)
    {
        for (var i = 0; i < trail.Count; i++)
        {
            var start = pointerPosition;
            var end = Stage.UiCamera.FromScreen(trail[i]);
            // During a fast swipe, there is only one pointer position per frame. A curve replaces the missing points.
            var previous = trail.Count == 1 ? previousPointerPosition : start;
            var stepCount = Math.Max((int)MathF.Ceiling(Vec2.Distance(start, end) / MaxStep), 1);
            for (var step = 1; step <= stepCount; step++)
            {
                pointerPosition = GetPathPoint(previous, start, end, step / (float)stepCount);
                if (FindLetterAtPointer() is { } letter) ReachLetter(letter);
            }
            previousPointerPosition = start;
        }
        if (linkedLetters.Count > 0) Wheel.CloseWordTutorial();
    }

    /// <summary>
    /// Returns the letter at the pointer, or null. If the pointer is outside the circle of letters, it may be twice as far from the letter.
    /// </summary>
    private PanLetter? FindLetterAtPointer()
    {
        PanLetter? nearest = null;
        var nearestDistance = float.MaxValue;
        foreach (var letter in Letters)
        {
            var distance = Vec2.Distance(letter.Node.WorldPosition, pointerPosition);
            if (distance < nearestDistance) (nearest, nearestDistance) = (letter, distance);
        }
        if (nearest is null) return null;
        var center = Node.WorldPosition;
        var isOutsideCircle = Vec2.Distance(pointerPosition, center) > Vec2.Distance(nearest.Node.WorldPosition, center);
        var maxDistance = isOutsideCircle ? 2 * nearest.letterRecognizeRadius : nearest.letterRecognizeRadius;
        return nearestDistance < maxDistance ? nearest : null;
    }

    /// <summary>Links a letter. If the player goes back to the letter before the last one, the last one is unlinked instead.</summary>
    private void ReachLetter(PanLetter letter)
    {
        var index = linkedLetters.IndexOf(letter);
        var hasGoneBack = index >= 0 && index == linkedLetters.Count - 2;
        if (hasGoneBack)
        {
            linkedLetters[^1].IsSelected(false);
            linkedLetters.RemoveAt(linkedLetters.Count - 1);
            SetWord(linkedWord[..^1]);
        }
        else if (index < 0 && IsAllowed(letter))
        {
            letter.IsSelected(true);
            linkedLetters.Add(letter);
            SetWord(linkedWord + letter.Letter);
        }
        else return;
        lastLetter = letter;
        UpdateRadii();
    }

    /// <summary>Whether the player may link this letter next. Some tutorials allow only one word.</summary>
    private bool IsAllowed(PanLetter letter)
    {
        var answer = Wheel.GetFixedAnswer();
        var nextIndex = linkedLetters.Count;
        return answer.Length == 0 || (nextIndex < answer.Length && letter.Letter.AsSpan().SequenceEqual(answer.AsSpan(nextIndex, 1)));
    }

    private void SetWord(string word)
    {
        linkedWord = word;
        Sound.Instance?.PlaySelectLetter(word.Length);
        textPreview.SetWord(word);
    }

    private void UpdateRadii()
    {
        foreach (var letter in Letters) letter.letterRecognizeRadius = IsBesideLast(letter) ? RADIUS * NeighbourRadiusFactor : RADIUS;
    }

    private bool IsBesideLast(PanLetter letter)
    {
        if (lastLetter is null) return false;
        var slotDistance = Math.Abs(letter.Slot - lastLetter.Slot);
        return slotDistance == 1 || slotDistance == Letters.Count - 1;
    }

    // ---- the line ----

    /// <summary>Emits sparks along the line when a word was found.</summary>
    public void Sparkle()
    {
        var emitter = Get<LineDrawerMesh>()!;
        emitter.Sparks.Tints = [normalColor, Theme.Gold];
        emitter.Begin(Line);
    }

    /// <summary>Returns points along a line. Each section between two corners is divided into <paramref name="stepCount"/> steps.</summary>
    public static List<Vec2> GetLerpPoints(IReadOnlyList<Vec2> points, int stepCount)
    {
        var smoothed = new List<Vec2>();
        for (var i = 1; i < points.Count; i++)
            for (var step = 0; step <= stepCount; step++) smoothed.Add(Vec2.Lerp(points[i - 1], points[i], step / (float)stepCount));
        smoothed.Add(points[^1]);
        return smoothed;
    }

    private void Draw()
    {
        points.Clear();
        foreach (var letter in linkedLetters) points.Add(letter.Node.WorldPosition);
        if (points.Count > 0 && points.Count < Letters.Count) points.Add(pointerPosition);
        Line.Points.Clear();
        if (points.Count < 2) return;
        foreach (var point in points) Line.Points.Add(Node.ToLocal(point));
    }
}
