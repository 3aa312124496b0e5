namespace Quillet.Game;

/// <summary>
/// Follows the pointer over the wheel, links the letters that it reaches into a word, and draws the line between them. Releasing the pointer
/// submits the word.
/// </summary>
public sealed class LineDrawer : Component
{
    /// <summary>How near the pointer has to come to a letter, in world units.</summary>
    public const float RADIUS = 0.4f;

    /// <summary>Factor on the radius for the neighbours of the last linked letter, so that a straight stroke can pass a neighbour without linking it.</summary>
    public const float NeighbourRadiusFactor = 0.5f;

    private const float LineWidth = 0.15f;

    /// <summary>The pointer's path is searched for letters in steps of at most this length, in world units.</summary>
    private const float MaxStep = 0.1f;

    private readonly List<Vec2> points = [];
    private readonly List<PanLetter> linkedLetters = [];
    private PanLetter? lastLetter;

    /// <summary>Whether a press on the wheel hasn't begun a stroke yet. If the wheel is locked, the press waits until it is free.</summary>
    private bool hasPendingPress;

    private Vec2 pointerPosition;

    /// <summary>Where the pointer was before <see cref="pointerPosition"/>. The direction between the two helps to reconstruct quick strokes.</summary>
    private Vec2 previousPointerPosition;

    /// <summary>The wheel. It sets this property when it is created.</summary>
    public Pan Wheel { get; set; } = null!;

    public required TextPreview textPreview { get; init; }

    /// <summary>The line, on this component's own node.</summary>
    public required Line Line { get; init; }

    /// <summary>The positions of the wheel's letters in world units. While there are none, the pointer isn't followed.</summary>
    public List<Vec2> letterPositions { get; set; } = [];

    public List<PanLetter> panLettersList { get; set; } = [];

    /// <summary>The letters that are linked, in their order.</summary>
    public List<PanLetter> selectedPanLetter => linkedLetters;

    /// <summary>The word that the linked letters form.</summary>
    public string linkedWord { get; private set; } = "";

    public Color normalColor { get; set; } = Color.White;
    public bool isDragging { get; private set; }

    /// <summary>While this is false, the pointer isn't followed, and letters that are linked already stay linked.</summary>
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

    /// <summary>In world units.</summary>
    public void SetLineWidth(float width) => Line.Thickness = width / Node.WorldScale.X;

    protected override void OnUpdate()
    {
        var input = Stage.Input;
        if (!input.IsPointerHeld) hasPendingPress = false;
        else if (input.WasPointerPressed) hasPendingPress = IsOnWheel(input.Trail[0]);
        if (!canControl || letterPositions.Count == 0 || DialogController.Instance?.Current is not null || Wheel.IsShuffling) return;
        if (hasPendingPress) TryStartStroke();
        // Something else, such as a dialog, has taken the pointer, or the release happened while the pointer wasn't followed.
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
        // The letters stay in the list until the wheel has animated them according to the result.
        if (linkedWord.Length > 1) Wheel.CheckWord(linkedWord);
        else if (linkedWord.Length == 1) Wheel.RejectSingleLetter();
        Clear();
    }

    /// <summary>Unlinks all letters without submitting the word.</summary>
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
    /// Returns a point on a cubic Bézier curve from start to end that carries on the movement from the previous point. If previous and start are
    /// the same, the curve is a straight line.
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
            // With a single position in this frame, the points of a quick stroke in between are missing. A curve replaces them.
            var previous = trail.Count == 1 ? previousPointerPosition : start;
            var stepCount = Math.Max((int)MathF.Ceiling(Vec2.Distance(start, end) / MaxStep), 1);
            for (var step = 1; step <= stepCount; step++)
            {
                pointerPosition = GetPathPoint(previous, start, end, step / (float)stepCount);
                if (FindLetterAtPointer() is { } letter) ReachLetter(letter);
            }
            previousPointerPosition = start;
        }
        if (linkedLetters.Count > 0) Wheel.CloseWordLesson();
    }

    /// <summary>Returns the letter that the pointer touches. Outside the circle of letters, the pointer may be twice as far away.</summary>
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

    /// <summary>Links a letter. If the pointer has gone back to the last letter but one, unlinks the last one instead.</summary>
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

    /// <summary>Whether the letter may be linked next. During some lessons only one word can be formed.</summary>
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

    /// <summary>Returns points along a line, with each section between two corners divided into this many steps.</summary>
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
