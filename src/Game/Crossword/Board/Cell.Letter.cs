namespace Quillet.Game;

// Puts letters onto their cells: from the word preview, from a hint, or from a saved level.
public sealed partial class Cell
{
    /// <summary>The letter's size, as a share of the cell's size.</summary>
    private const float LetterShare = 0.68f;

    private const float LetterOffsetX = -1;

    // Seconds for the flight of a found letter. A word's later letters fly longer than its first one, by up to FlightSpread.
    private const float FlightDelay = 0.1f;
    private const float FlightDuration = 0.2f;
    private const float FlightSpread = 0.15f;

    /// <summary>The width of a flying letter's outline, as a share of the letter's size.</summary>
    private const float FlightOutlineShare = 0.09f;

    // Seconds for a letter that a hint reveals: the delay, the flight, the trail behind it, and the effect when it lands.
    private const float HintFlightDelay = 0.2f;
    private const float HintFlightDuration = 0.3f;
    private const float TrailDuration = 0.8f;
    private const float LandingEffectDuration = 0.5f;

    /// <summary>Seconds in which the tile behind the letter appears.</summary>
    private const float TileDuration = 0.3f;

    /// <summary>Seconds until all letters of a found word have landed on the board, with a short pause at the end.</summary>
    public const float LandingDuration = FlightDelay + FlightDuration + FlightSpread + TileDuration + 0.25f;

    /// <summary>The tile behind a found letter.</summary>
    private readonly PooledNode letterTile = new(static () => Pool.CellAnswerImagePool);

    /// <summary>A copy of the letter that stays on the tile while the letter itself flies in again.</summary>
    private Node? letterCopy;

    // Effects for a letter that a hint reveals. The normal hint has plain ones.
    private readonly PooledNode plainTrail = new(static () => Pool.HintFlyTrailEffectPool);
    private readonly PooledNode plainLandingEffect = new(static () => Pool.HintDownEffectPool);
    private readonly PooledNode sparklingTrail = new(static () => Pool.MultiHintEffectPool);
    private readonly PooledNode sparklingLandingEffect = new(static () => Pool.MultiHintDownEffectPool);

    /// <summary>Whether the letter has simple effects, because the player or the normal hint has revealed it.</summary>
    private bool HasPlainEffects => RevealedBy is HintType.None or HintType.NormalHint;

    /// <summary>Lets the letter of a found word fly from the word preview to its cell.</summary>
    /// <param name="letterIndex">The letter's position in the word.</param>
    public void AnswerAnimate(int letterIndex)
    {
        StopPunch();
        Animate(letterIndex);
    }

    public void Animate(int letterIndex) => Animate(WordPreview.Texts[letterIndex].WorldPosition, letterIndex);

    /// <summary>Lets the letter fly to its cell.</summary>
    /// <param name="start">Where the flight begins, in world units.</param>
    public void Animate(Vec2 start, int letterIndex)
    {
        isShown = true;
        RevealedBy = HintType.None;
        lastWordHighlight.Recycle();
        var wordLength = WordPreview.Word.Length;
        var duration = FlightDuration + (wordLength > 0 ? letterIndex * FlightSpread / wordLength : 0);
        var end = Node.WorldPosition;
        StartLetterFlight(start, WordPreview.Texts[0].TextSize);
        letterText.ScaleTo(1, duration).Delay(FlightDelay);
        letterText.FollowPathInWorld([CUtils.GetMiddlePoint(start, end, -0.3f), end], duration)
            .Delay(FlightDelay).Ease(Ease.QuadInOut).Then(OnLetterLanded);
    }

    public void ShowText()
    {
        isShown = true;
        letterText.Text = Letter;
    }

    private void HideText() => letterText.Text = "";

    /// <summary>Lets a letter that a hint reveals fly to its cell.</summary>
    /// <param name="source">The node where the flight begins: the hint's button, or a bee.</param>
    public void ShowHint(Node source, HintType type)
    {
        RevealedBy = type;
        ShowHint(source);
    }

    public void ShowHint(Node source)
    {
        isShown = true;
        StartCoroutine(FlyFromHint(source));
    }

    /// <summary>Restores a revealed letter without an animation, when the player returns to a saved level.</summary>
    public void ShowColorProgress()
    {
        if (isShown) return;
        isShown = true;
        isCoin = false;
        RemoveCoin();
        ShowTile();
        letterText.Color = Color.White;
        ReturnLetter(Vec2.Zero);
    }

    /// <summary>Shows the coloured tile behind the letter with an animation. If the tile is already there, it only bounces.</summary>
    public void ShowColor()
    {
        var startScale = letterTile.IsInUse ? 0.85f : 0.5f;
        var tile = ShowTile();
        tile.Scale = (startScale, startScale);
        tile.ScaleTo(1, TileDuration).Ease(Ease.BackOut).Then(() => letterText.OutlineWidth = 0);
    }

    /// <summary>Marks the letter as not revealed, and hides it.</summary>
    public void SetUnFinished()
    {
        isShown = false;
        HideText();
        letterTile.Recycle();
    }

    private IEnumerator<Wait> FlyFromHint(Node source)
    {
        yield return Wait.Seconds(HintFlightDelay);
        var start = source.WorldPosition;
        var end = Node.WorldPosition;
        StartLetterFlight(start, letterText.TextSize);
        letterText.Rotation = -180;
        letterText.Scale = Vec2.Zero;
        letterText.RotateTo(0, HintFlightDuration);
        letterText.ScaleTo(1, HintFlightDuration);
        letterText.MoveInWorldTo(end, HintFlightDuration).Then(OnLetterLanded);

        var trail = HasPlainEffects ? plainTrail.Allocate() : sparklingTrail.Allocate();
        ShowAt(trail, FlyLayer, start);
        trail.MoveInWorldTo(end, HintFlightDuration);

        yield return Wait.Seconds(TrailDuration);
        plainTrail.Recycle();
        sparklingTrail.Recycle();
    }

    /// <summary>Moves the letter to the layer above all cells, where its flight begins.</summary>
    /// <param name="textSize">The letter's size at the start of the flight.</param>
    private void StartLetterFlight(Vec2 start, float textSize)
    {
        letterText.KillTweens();
        if (letterTile.IsInUse) KeepLetterCopy();
        ShowText();
        // A white letter needs an outline as long as there is no tile behind it. The outline is removed when the tile has appeared.
        letterText.Color = Color.White;
        letterText.OutlineColor = Game.gameLevelData.PanColor;
        letterText.OutlineWidth = letterText.TextSize * FlightOutlineShare;
        letterText.SetParent(FlyLayer, keepWorldPosition: false);
        letterText.WorldPosition = start;
        letterText.Rotation = 0;
        letterText.Scale = Vec2.One * (textSize / letterText.TextSize);
    }

    /// <summary>Leaves a copy of the letter on its tile while the letter itself flies in again for a crossing word.</summary>
    private void KeepLetterCopy()
    {
        if (letterCopy is not null || letterText.Parent != Node) return;
        letterCopy = letterText.Copy();
        Node.Add(letterCopy);
        letterCopy.Scale = Vec2.One;
        letterCopy.Rotation = originLetterRotation;
    }

    private void RemoveLetterCopy()
    {
        letterCopy?.DestroyNow();
        letterCopy = null;
    }

    /// <summary>Puts the letter onto its cell after a flight, and shows the tile behind it.</summary>
    private void OnLetterLanded()
    {
        RemoveLetterCopy();
        ReturnLetter((LetterOffsetX, 0));
        Sound.Instance?.Play(Sound.Others.ClickLetter, 0.6f);
        letterText.RotateTo(originLetterRotation, 0.1f);
        letterText.PunchScale((0.22f, 0.22f), 0.3f, 2);
        if (RevealedBy != HintType.None) StartCoroutine(PlayLandingEffect());
        ShowColor();
    }

    private IEnumerator<Wait> PlayLandingEffect()
    {
        var effect = HasPlainEffects ? plainLandingEffect.Allocate() : sparklingLandingEffect.Allocate();
        ShowAt(effect, Node, Node.WorldPosition);
        yield return Wait.Seconds(LandingEffectDuration);
        plainLandingEffect.Recycle();
        sparklingLandingEffect.Recycle();
    }

    /// <summary>Moves a letter back to its cell after a flight.</summary>
    private void ReturnLetter(Vec2 position)
    {
        if (letterText.Parent != Node) letterText.SetParent(Node, keepWorldPosition: false);
        letterText.Scale = Vec2.One;
        letterText.Position = position;
        UpdateTextSize();
    }

    /// <summary>Adapts the letter to the size of the cell.</summary>
    private void UpdateTextSize() => letterText.TextSize = Math.Max(_cellSize * _CellTextRatio * LetterShare, 1);

    /// <summary>Shows the tile behind the letter in the colour of the level, and returns it.</summary>
    private Node ShowTile()
    {
        var tile = letterTile.Allocate();
        tile.Color = Game.gameLevelData.PanColor;
        SetRectTransform(tile, Node);
        return tile;
    }
}
