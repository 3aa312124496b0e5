namespace Quillet.Game;

/// <summary>
/// Lets the player swipe on the letter wheel: links the letters that the pointer touches, draws a line between them, and submits the word on release.
/// </summary>
public sealed partial class LineDrawer : Component
{
    /// <summary>How close the pointer must come to a letter to link it, in world units.</summary>
    public const float RADIUS = 0.4f;

    /// <summary>The width of the line, in world units.</summary>
    private const float LineWidth = 0.15f;

    private readonly PointerPath pointer = new();
    private readonly LetterFinder letterFinder;

    /// <summary>The corners of the line, in world units.</summary>
    private readonly List<Vec2> corners = [];

    /// <summary>
    /// Whether the player has pressed the wheel, but the swipe hasn't started yet. While the wheel is locked, the press waits until it is free.
    /// </summary>
    private bool hasPendingPress;

    public LineDrawer() => letterFinder = new(this);

    /// <summary>The letter wheel. It sets this property itself when it is created.</summary>
    public Pan Wheel { get; set; } = null!;

    public required TextPreview textPreview { get; init; }

    /// <summary>The line between the linked letters.</summary>
    public required Line Line { get; init; }

    /// <summary>The positions of the wheel's letters, in world units. While the list is empty, the player can't swipe.</summary>
    public List<Vec2> letterPositions { get; set; } = [];

    /// <summary>The wheel's letters.</summary>
    public List<PanLetter> panLettersList { get; set; } = [];

    /// <summary>The linked letters, in the order in which the player has reached them.</summary>
    public List<PanLetter> selectedPanLetter { get; } = [];

    /// <summary>The word that the linked letters form.</summary>
    public string linkedWord { get; private set; } = "";

    /// <summary>The colour of the line.</summary>
    public Color normalColor { get; set; } = Color.White;

    public bool isDragging { get; private set; }

    /// <summary>Whether the player can link letters. If this becomes false, letters that are already linked stay linked.</summary>
    public bool canControl { get; set; } = true;

    private bool CanSwipe =>
        canControl && letterPositions.Count > 0 && DialogController.Instance?.Current is null && !Wheel.Circle.IsShuffling;

    public static LineDrawer Create(TextPreview preview)
    {
        var sparks = new Particles("Sparks")
        {
            Picture = "ui/spark", Lifetime = (0.35f, 0.7f), Speed = (20, 90), Drag = 2, ParticleSize = (14, 32), SizesOverLifetime = [1, 0],
        };
        var line = new Line("LineDrawer");
        line.AddComponent(new LineDrawerMesh { Sparks = sparks });
        return line.AddComponent(new LineDrawer { Line = line, textPreview = preview });
    }

    // ---- swipes ----

    protected override void OnUpdate()
    {
        var input = Stage.Input;
        if (!input.IsPointerHeld) hasPendingPress = false;
        else if (input.WasPointerPressed) hasPendingPress = IsOnWheel(input.Trail[0]);
        if (!CanSwipe) return;
        if (hasPendingPress) TryStartSwipe();
        // Cancel the swipe if a dialog, for example, has taken the pointer, or if the release was missed.
        else if (isDragging && !input.WasPointerReleased && !input.IsPressing(Wheel.Node)) CancelSwipe();
        if (!isDragging) return;

        foreach (var point in pointer.Continue(input.Trail))
            if (letterFinder.FindLetterAt(point) is { } letter) ReachLetter(letter);
        if (selectedPanLetter.Count > 0) Wheel.CloseWordTutorial();
        if (input.WasPointerReleased) EndSwipe();
        else DrawLine();
    }

    protected override void OnFocus(bool focused)
    {
        if (!focused) CancelSwipe();
    }

    protected override void OnDisable() => CancelSwipe();

    private bool IsOnWheel(Vec2 screenPosition) =>
        Wheel.Node.Rect.Contains(Wheel.Node.ToLocal(Stage.UiCamera.FromScreen(screenPosition)));

    private void TryStartSwipe()
    {
        if (Stage.Input.WasPointerPressed) CancelSwipe();
        if (!Stage.Input.IsPressing(Wheel.Node) && !Stage.Input.TryTakeOverPress(Wheel.Node)) return;
        hasPendingPress = false;
        isDragging = true;
        pointer.Start(Stage.UiCamera.FromScreen(Stage.Input.Trail[0]));
        Line.Thickness = LineWidth / Node.WorldScale.X;
        Line.Color = normalColor;
    }

    private void EndSwipe()
    {
        DeselectLetters();
        // Clear the linked letters only at the end, because the wheel first animates them according to the result.
        if (linkedWord.Length > 1) Wheel.CheckWord(linkedWord);
        else if (linkedWord.Length == 1) Wheel.RejectSingleLetter();
        Clear();
    }

    /// <summary>Unlinks all letters without submitting the word.</summary>
    private void CancelSwipe()
    {
        DeselectLetters();
        Clear();
    }

    private void DeselectLetters()
    {
        foreach (var letter in selectedPanLetter) letter.IsSelected(false);
    }

    private void Clear()
    {
        isDragging = false;
        Line.Points.Clear();
        if (selectedPanLetter.Count == 0) return;
        selectedPanLetter.Clear();
        linkedWord = "";
        letterFinder.UpdateRadii(lastLetter: null);
        textPreview.Clear();
    }

    // ---- linked letters ----

    /// <summary>Links a letter. If the player goes back to the letter before the last one, the last one is unlinked instead.</summary>
    private void ReachLetter(PanLetter letter)
    {
        var index = selectedPanLetter.IndexOf(letter);
        var hasGoneBack = index >= 0 && index == selectedPanLetter.Count - 2;
        if (hasGoneBack)
        {
            selectedPanLetter[^1].IsSelected(false);
            selectedPanLetter.RemoveAt(selectedPanLetter.Count - 1);
            SetWord(linkedWord[..^1]);
        }
        else if (index < 0 && IsAllowed(letter))
        {
            letter.IsSelected(true);
            selectedPanLetter.Add(letter);
            SetWord(linkedWord + letter.Letter);
        }
        else return;
        letterFinder.UpdateRadii(letter);
    }

    /// <summary>Whether the player may link this letter next. Some tutorials allow only one word.</summary>
    private bool IsAllowed(PanLetter letter)
    {
        var answer = Wheel.GetFixedAnswer();
        var nextIndex = selectedPanLetter.Count;
        return answer.Length == 0 || (nextIndex < answer.Length && letter.Letter.AsSpan().SequenceEqual(answer.AsSpan(nextIndex, 1)));
    }

    private void SetWord(string word)
    {
        linkedWord = word;
        Sound.Instance?.PlaySelectLetter(word.Length);
        textPreview.SetWord(word);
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
            for (var step = 0; step <= stepCount; step++)
                smoothed.Add(Vec2.Lerp(points[i - 1], points[i], step / (float)stepCount));
        smoothed.Add(points[^1]);
        return smoothed;
    }

    /// <summary>Draws the line through the linked letters. It ends at the pointer, unless all letters are linked.</summary>
    private void DrawLine()
    {
        corners.Clear();
        foreach (var letter in selectedPanLetter) corners.Add(letter.Node.WorldPosition);
        if (corners.Count > 0 && corners.Count < panLettersList.Count) corners.Add(pointer.Position);
        Line.Points.Clear();
        if (corners.Count < 2) return;
        foreach (var corner in corners) Line.Points.Add(Node.ToLocal(corner));
    }
}
