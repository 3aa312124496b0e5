namespace Quillet.Game;

// How a letter comes to its cell: from the word above the wheel, from a hint, or as it was left.
public sealed partial class Cell
{
    /// <summary>The letter flies in from the word above the wheel, where it has the given place.</summary>
    public void AnswerAnimate(int count)
    {
        StopPunch();
        Animate(count);
    }

    public void Animate(int count) => Animate(TextPreviewScript.Texts[count].WorldPosition, count);

    public void Animate(Vec2 beginPosition, int count)
    {
        isShown = true;
        _hintType = HintType.None;
        Return(ref lastWordObj, Pool.LastWordImagePool);
        var word = TextPreviewScript.Word.Length;
        var time = FlightTime + (word > 0 ? count * FlightSpread / word : 0);
        var end = Node.WorldPosition;
        SendLetter(beginPosition, TextPreviewScript.Texts[0].TextSize);
        letterText.ScaleTo(1, time).Delay(FlightDelay);
        letterText.FollowPathInWorld([CUtils.GetMiddlePoint(beginPosition, end, -0.3f), end], time)
            .Delay(FlightDelay).Ease(LetterFlyCurve).Then(OnMoveToComplete);
    }

    public IEnumerator<Wait> AnswerAnimateCor(float delay, int count)
    {
        yield return Wait.Seconds(delay);
        Animate(count);
    }

    public void ShowText()
    {
        isShown = true;
        letterText.Text = letter;
    }

    public void HideText() => letterText.Text = "";

    /// <summary>The letter comes from a hint.</summary>
    public void ShowHint(Node trans, HintType type)
    {
        _hintType = type;
        ShowHint(trans);
    }

    public void ShowHint(Node trans)
    {
        isShown = true;
        StartCoroutine(HintAnimate(trans));
    }

    /// <summary>Shown from the start, as it was when the level was left.</summary>
    public void ShowColorProgress()
    {
        if (isShown) return;
        isShown = true;
        isCoin = false;
        DropCoin();
        PutTile();
        letterText.Color = Color.White;
        TakeLetterHome(Vec2.Zero);
    }

    /// <summary>The tile in the level's colour comes up behind the letter. One that is there already only springs.</summary>
    public void ShowColor()
    {
        var from = answerObj is null ? 0.5f : 0.85f;
        var tile = PutTile();
        tile.Scale = (from, from);
        tile.ScaleTo(1, TileTime).Ease(ShowCurve).Then(() => letterText.OutlineWidth = 0);
    }

    /// <summary>Hides the letter again.</summary>
    public void SetUnFinished()
    {
        isShown = false;
        HideText();
        Return(ref answerObj, Pool.CellAnswerImagePool);
    }

    private IEnumerator<Wait> HintAnimate(Node from)
    {
        yield return Wait.Seconds(0.2f);
        var begin = from.WorldPosition;
        var end = Node.WorldPosition;
        SendLetter(begin, letterText.TextSize);
        (letterText.Rotation, letterText.Scale) = (-180, Vec2.Zero);
        letterText.RotateTo(0, 0.3f);
        letterText.ScaleTo(1, 0.3f);
        letterText.MoveInWorldTo(end, 0.3f).Then(OnMoveToComplete);

        var trail = IsPlainHint
            ? flyEffect ??= Pool.HintFlyTrailEffectPool.Allocate()
            : multiHintEffect ??= Pool.MultiHintEffectPool.Allocate();
        PutAt(trail, flyMidTrans, begin);
        trail.MoveInWorldTo(end, 0.3f);

        yield return Wait.Seconds(0.8f);
        Return(ref flyEffect, Pool.HintFlyTrailEffectPool);
        Return(ref multiHintEffect, Pool.MultiHintEffectPool);
    }

    /// <summary>Puts the letter into the air, above all cells.</summary>
    private void SendLetter(Vec2 from, float size)
    {
        letterText.KillTweens();
        if (answerObj is not null) LeaveTwin();
        ShowText();
        // Its edge shows it over the landscape and over blank squares, and is lost on a tile.
        (letterText.Color, letterText.Outline, letterText.OutlineWidth) = (Color.White, Game.gameLevelData.PanColor, letterText.TextSize * FlightEdge);
        letterText.SetParent(flyMidTrans, keepPlace: false);
        (letterText.WorldPosition, letterText.Rotation) = (from, 0);
        letterText.Scale = Vec2.One * (size / letterText.TextSize);
    }

    /// <summary>Another word runs through the cell: what stands on its tile stays there until the new letter lands.</summary>
    private void LeaveTwin()
    {
        if (twin is not null || letterText.Parent != Node) return;
        Node.Add(twin = letterText.Copy());
        (twin.Scale, twin.Rotation) = (Vec2.One, originLetterRotation);
    }

    private void DropTwin()
    {
        twin?.DestroyNow();
        twin = null;
    }

    private void OnMoveToComplete()
    {
        DropTwin();
        TakeLetterHome((letterTextOffset, 0));
        Sound.instance?.Play(Sound.Others.ClickLetter, 0.6f);
        letterText.RotateTo(originLetterRotation, 0.1f);
        letterText.PunchScale((0.22f, 0.22f), 0.3f, 2);
        if (_hintType != HintType.None) StartCoroutine(LandEffect());
        ShowColor();
    }

    private IEnumerator<Wait> LandEffect()
    {
        var effect = IsPlainHint
            ? downEffect ??= Pool.HintDownEffectPool.Allocate()
            : multiDownEffect ??= Pool.MultiHintDownEffectPool.Allocate();
        PutAt(effect, Node, Node.WorldPosition);
        yield return Wait.Seconds(0.5f);
        Return(ref downEffect, Pool.HintDownEffectPool);
        Return(ref multiDownEffect, Pool.MultiHintDownEffectPool);
    }

    private void TakeLetterHome(Vec2 place)
    {
        if (letterText.Parent != Node) letterText.SetParent(Node, keepPlace: false);
        letterText.Scale = Vec2.One;
        letterText.Position = place;
        UpdateTextSize();
    }

    /// <summary>Gives the letter the size that belongs to the square's.</summary>
    public void UpdateTextSize() => letterText.TextSize = Math.Max(_cellSize * _CellTextRatio * LetterShare, 1);

    private Node PutTile()
    {
        answerObj ??= Pool.CellAnswerImagePool.Allocate();
        answerObj.Color = Game.gameLevelData.PanColor;
        SetRectTransform(answerObj, Node);
        return answerObj;
    }
}
