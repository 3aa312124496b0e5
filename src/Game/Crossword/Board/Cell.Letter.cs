namespace Quillet.Game;

// Puts letters onto their cells: from the word preview, from a hint, or from a saved level.
public sealed partial class Cell
{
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
        Recycle(ref lastWordHighlight, Pool.LastWordImagePool);
        var wordLength = WordPreview.Word.Length;
        var duration = FlightDuration + (wordLength > 0 ? letterIndex * FlightSpread / wordLength : 0);
        var end = Node.WorldPosition;
        StartLetterFlight(start, WordPreview.Texts[0].TextSize);
        letterText.ScaleTo(1, duration).Delay(FlightDelay);
        letterText.FollowPathInWorld([CUtils.GetMiddlePoint(start, end, -0.3f), end], duration)
            .Delay(FlightDelay).Ease(LetterFlyCurve).Then(OnLetterLanded);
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
        var startScale = letterTile is null ? 0.5f : 0.85f;
        var tile = ShowTile();
        tile.Scale = (startScale, startScale);
        tile.ScaleTo(1, TileDuration).Ease(ShowCurve).Then(() => letterText.OutlineWidth = 0);
    }

    /// <summary>Marks the letter as not revealed, and hides it.</summary>
    public void SetUnFinished()
    {
        isShown = false;
        HideText();
        Recycle(ref letterTile, Pool.CellAnswerImagePool);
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

        var trail = HasPlainEffects
            ? AllocateOnce(ref hintTrail, Pool.HintFlyTrailEffectPool)
            : AllocateOnce(ref multiHintTrail, Pool.MultiHintEffectPool);
        ShowAt(trail, FlyLayer, start);
        trail.MoveInWorldTo(end, HintFlightDuration);

        yield return Wait.Seconds(TrailDuration);
        Recycle(ref hintTrail, Pool.HintFlyTrailEffectPool);
        Recycle(ref multiHintTrail, Pool.MultiHintEffectPool);
    }

    /// <summary>Moves the letter to the layer above all cells, where its flight begins.</summary>
    /// <param name="textSize">The letter's size at the start of the flight.</param>
    private void StartLetterFlight(Vec2 start, float textSize)
    {
        letterText.KillTweens();
        if (letterTile is not null) KeepLetterCopy();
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
        var effect = HasPlainEffects
            ? AllocateOnce(ref hintLandingEffect, Pool.HintDownEffectPool)
            : AllocateOnce(ref multiHintLandingEffect, Pool.MultiHintDownEffectPool);
        ShowAt(effect, Node, Node.WorldPosition);
        yield return Wait.Seconds(LandingEffectDuration);
        Recycle(ref hintLandingEffect, Pool.HintDownEffectPool);
        Recycle(ref multiHintLandingEffect, Pool.MultiHintDownEffectPool);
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
    public void UpdateTextSize() => letterText.TextSize = Math.Max(_cellSize * _CellTextRatio * LetterShare, 1);

    /// <summary>Shows the tile behind the letter in the colour of the level, and returns it.</summary>
    private Node ShowTile()
    {
        letterTile ??= Pool.CellAnswerImagePool.Allocate();
        letterTile.Color = Game.gameLevelData.PanColor;
        SetRectTransform(letterTile, Node);
        return letterTile;
    }
}
