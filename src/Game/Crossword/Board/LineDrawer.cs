namespace Quillet.Game;

/// <summary>
/// Follows the pointer over the wheel, links the letters that it reaches into a word, and draws the line between them.
/// Letting go hands the word in.
/// </summary>
public sealed class LineDrawer : Component
{
    /// <summary>How near the pointer has to come to a letter, in world units.</summary>
    public const float RADIUS = 0.4f;
    /// <summary>Beside the last letter it has to come nearer, so that a straight stroke can pass a letter by.</summary>
    public const float RADIUS_SCALE = 0.5f;

    private const float LineWidth = 0.15f;
    /// <summary>Between the places that the pointer reports, it is looked for at least this often.</summary>
    private const float Stride = 0.1f;

    private readonly List<Vec2> points = [];
    private PanLetter? lastLetter;
    /// <summary>A press came a moment before the wheel was free. It counts from when it is.</summary>
    private bool early;
    private Vec2 mousePoint, pointBefore;

    /// <summary>Set by the wheel that this belongs to.</summary>
    public Pan _pan { get; set; } = null!;
    public required TextPreview textPreview { get; init; }
    /// <summary>The line, on this component's own node.</summary>
    public required Line _lineRenderer { get; init; }

    /// <summary>Where letters can stand; nothing is followed while there are none.</summary>
    public List<Vec2> letterPositions { get; set; } = [];
    public List<PanLetter> panLettersList { get; set; } = [];

    /// <summary>The chosen letters in their order, and the word that they make.</summary>
    public List<PanLetter> selectedPanLetter { get; } = [];
    public string linkedWord { get; private set; } = "";

    public Color normalColor { get; set; } = Color.White;
    public bool isDragging { get; private set; }

    /// <summary>Off, nothing is followed and all stays as it is.</summary>
    public bool canControl { get; set; } = true;

    public static LineDrawer Create(TextPreview preview)
    {
        var line = new Line("LineDrawer");
        line.AddComponent(new LineDrawerMesh
        {
            par = new Particles("Sparks") { Picture = "ui/spark", Lifetime = (0.35f, 0.7f), Speed = (20, 90), Drag = 2, PieceSize = (14, 32), SizesOverLifetime = [1, 0] },
        });
        return line.AddComponent(new LineDrawer { _lineRenderer = line, textPreview = preview });
    }

    /// <summary>In world units.</summary>
    public void SetLineWidth(float width) => _lineRenderer.Thickness = width / Node.WorldScale.X;

    protected override void OnUpdate()
    {
        var input = Stage.Input;
        early = input.IsPointerHeld && (input.WasPointerPressed ? LiesOnWheel(input.Trail[0]) : early);
        if (!canControl || letterPositions.Count == 0 || DialogController.instance?.current is not null || _pan.IsShuffling) return;
        if (early) Press();
        // What has come between the pointer and the wheel takes the rest of the stroke, and so does a release that went unseen.
        else if (isDragging && !input.WasPointerReleased && !input.IsPressing(_pan.Node)) Forget();
        if (!isDragging) return;

        FollowPointer(input.Trail);
        if (input.WasPointerReleased) Release();
        else Draw();
    }

    protected override void OnFocus(bool focused)
    {
        if (!focused) Forget();
    }

    protected override void OnDisable() => Forget();

    private bool LiesOnWheel(Vec2 screen) => _pan.Node.Rect.Contains(_pan.Node.ToLocal(Stage.UiCamera.FromScreen(screen)));

    private void Press()
    {
        if (Stage.Input.WasPointerPressed) Forget();
        if (!Stage.Input.IsPressing(_pan.Node) && !Stage.Input.TryTakeOverPress(_pan.Node)) return;
        (early, isDragging) = (false, true);
        mousePoint = pointBefore = Stage.UiCamera.FromScreen(Stage.Input.Trail[0]);
        SetLineWidth(LineWidth);
        _lineRenderer.Color = normalColor;
    }

    private void Release()
    {
        // The wheel answers on the letters that are still chosen, in its own way.
        Darken();
        if (linkedWord.Length > 1) _pan.CheckWord(linkedWord);
        else if (linkedWord.Length == 1) _pan.RejectSingleLetter();
        Clear();
    }

    /// <summary>Back to where no letter is chosen, without handing a word in.</summary>
    private void Forget()
    {
        Darken();
        Clear();
    }

    private void Darken()
    {
        foreach (var letter in selectedPanLetter) letter.IsSelected(false);
    }

    private void Clear()
    {
        isDragging = false;
        _lineRenderer.Points.Clear();
        if (selectedPanLetter.Count == 0) return;
        selectedPanLetter.Clear();
        linkedWord = "";
        lastLetter = null;
        ResetRadii();
        textPreview.Clear();
    }

    // ---- the way of the pointer ----

    /// <summary>Straight on at first, and then round towards where it is now.</summary>
    private static Vec2 Between(Vec2 before, Vec2 from, Vec2 to, float share)
    {
        var rest = 1 - share;
        var (came, goes) = (from + (to - before) / 3, to - (to - from) / 3);
        return from * (rest * rest * rest) + came * (3 * rest * rest * share) + goes * (3 * rest * share * share) + to * (share * share * share);
    }

    private void FollowPointer(IReadOnlyList<Vec2> trail)
    {
        for (var i = 0; i < trail.Count; i++)
        {
            var (from, to) = (mousePoint, Stage.UiCamera.FromScreen(trail[i]));
            // A frame that knows only one place has missed some of a quick stroke. What lay between follows from how the pointer came.
            var (before, steps) = (trail.Count == 1 ? pointBefore : from, Math.Max((int)MathF.Ceiling(Vec2.Distance(from, to) / Stride), 1));
            for (var step = 1; step <= steps; step++)
            {
                mousePoint = Between(before, from, to, step / (float)steps);
                if (Reached() is { } letter) Take(letter);
            }
            pointBefore = from;
        }
        if (selectedPanLetter.Count > 0) _pan.CloseWordLesson();
    }

    /// <summary>The letter under the pointer. Outside of the circle it reaches further.</summary>
    private PanLetter? Reached()
    {
        var (nearest, distance) = (default(PanLetter), float.MaxValue);
        foreach (var letter in panLettersList)
        {
            var away = Vec2.Distance(letter.Node.WorldPosition, mousePoint);
            if (away < distance) (nearest, distance) = (letter, away);
        }
        if (nearest is null) return null;
        var middle = Node.WorldPosition;
        var outside = Vec2.Distance(mousePoint, middle) > Vec2.Distance(nearest.Node.WorldPosition, middle);
        return distance < nearest.letterRecognizeRadius * (outside ? 2 : 1) ? nearest : null;
    }

    private void Take(PanLetter letter)
    {
        var at = selectedPanLetter.IndexOf(letter);
        if (at >= 0 && at == selectedPanLetter.Count - 2)
        {
            selectedPanLetter[^1].IsSelected(false);
            selectedPanLetter.RemoveAt(selectedPanLetter.Count - 1);
            SetWord(linkedWord[..^1]);
        }
        else if (at < 0 && Fits(letter))
        {
            letter.IsSelected(true);
            selectedPanLetter.Add(letter);
            SetWord(linkedWord + letter.letter);
        }
        else return;
        lastLetter = letter;
        ResetRadii();
    }

    /// <summary>A lesson may allow one word only, letter by letter.</summary>
    private bool Fits(PanLetter letter)
    {
        var answer = _pan.GetFixedAnswer();
        var next = selectedPanLetter.Count;
        return answer.Length == 0 || (next < answer.Length && letter.letter.AsSpan().SequenceEqual(answer.AsSpan(next, 1)));
    }

    private void SetWord(string word)
    {
        linkedWord = word;
        Sound.instance?.PlaySelectLetter(word.Length);
        textPreview.SetWord(word);
    }

    private void ResetRadii()
    {
        foreach (var letter in panLettersList) letter.letterRecognizeRadius = IsBesideLast(letter) ? RADIUS * RADIUS_SCALE : RADIUS;
    }

    private bool IsBesideLast(PanLetter letter)
    {
        if (lastLetter is null) return false;
        var apart = Math.Abs(letter.slot - lastLetter.slot);
        return apart == 1 || apart == panLettersList.Count - 1;
    }

    // ---- the line ----

    /// <summary>The word was found.</summary>
    public void Sparkle()
    {
        var ribbon = Get<LineDrawerMesh>()!;
        ribbon.par.Tints = [normalColor, Theme.Gold];
        ribbon.Begin(_lineRenderer);
    }

    /// <summary>Puts so many steps between each two points.</summary>
    public static List<Vec2> GetLerpPoints(IReadOnlyList<Vec2> points, int smooth)
    {
        var smoothed = new List<Vec2>();
        for (var i = 1; i < points.Count; i++)
            for (var step = 0; step <= smooth; step++) smoothed.Add(Vec2.Lerp(points[i - 1], points[i], step / (float)smooth));
        smoothed.Add(points[^1]);
        return smoothed;
    }

    private void Draw()
    {
        points.Clear();
        foreach (var letter in selectedPanLetter) points.Add(letter.Node.WorldPosition);
        if (points.Count > 0 && points.Count < panLettersList.Count) points.Add(mousePoint);
        _lineRenderer.Points.Clear();
        if (points.Count < 2) return;
        foreach (var point in points) _lineRenderer.Points.Add(Node.ToLocal(point));
    }
}
