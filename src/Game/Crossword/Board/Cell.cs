namespace Quillet.Game;

/// <summary>
/// A letter's square on the board. What is known of it changes at once; the letter's flight, the coloured tile and the
/// coin follow.
/// </summary>
public sealed class Cell : Component
{
    /// <summary>How large a letter is on its square.</summary>
    private const float LetterShare = 0.68f;
    private const float letterTextOffset = -1;
    private const float CoinShare = 0.6f;
    private const float FlightDelay = 0.1f, FlightTime = 0.2f, FlightSpread = 0.15f;
    private const float TileTime = 0.3f;

    private static readonly Easing ShowCurve = Ease.BackOut;
    private static readonly Easing LetterFlyCurve = Ease.QuadInOut;
    private static readonly Color AssistColor = "#2fae4a";
    private static readonly Color DarkSquare = "#17304ecc";

    public string letter = "";
    /// <summary>Whether the letter is known; it may still be on its way.</summary>
    public bool isShown;
    /// <summary>Whether it has a coin that nobody has collected yet.</summary>
    public bool isCoin;
    /// <summary>The letter's place in the word that made the cell.</summary>
    public int cellIndex;
    /// <summary>That word's place on the board.</summary>
    public int lineIndex;
    public int row;
    public int col;
    public float _cellSize;
    public Vec2 originCellLocalPosition;
    public Vec2 originCellWorldPosition;
    public float originLetterRotation;
    public HintType _hintType;
    public bool isSpecificStatus;

    private Tween? cellPunchTween;
    private Node? answerObj, lastWordObj, flyEffect, downEffect, multiHintEffect, multiDownEffect, specificEffect, coinObj;

    public required Label letterText { get; init; }
    /// <summary>Whose letters fly to the cells.</summary>
    public required TextPreview TextPreviewScript { get; init; }
    /// <summary>The coins' count; they fly to "CoinPos" on it.</summary>
    public required Node rubyBalance { get; init; }
    public Func<Node> rubyFly { get; init; } = RubyFly.Make;
    /// <summary>Carries what flies.</summary>
    public required Node flyMidTrans { get; init; }
    public float _CellTextRatio { get; init; } = 1;

    private bool IsPlainHint => _hintType is HintType.None or HintType.NormalHint;
    private static ObjectPool Pool => ObjectPool.instance;
    private static BaseGame Game => LevelMaster.instance.gamePtr;

    /// <summary>A cell is a button too: taps ask for the meaning of its words, or pick it for a hint.</summary>
    public static Cell Make(TextPreview preview, Node balance, Node flyLayer)
    {
        var text = new Label("LetterText");
        var square = new Button { Name = "Cell", Sound = "", Children = [text] };
        var cell = square.AddComponent(new Cell { letterText = text, TextPreviewScript = preview, rubyBalance = balance, flyMidTrans = flyLayer });
        square.Click = cell.SpecificClick;
        return cell;
    }

    // ---- from level to level ----

    /// <summary>A blank square again, whatever was going on.</summary>
    public void Reset()
    {
        Node.KillTweens();
        letterText.KillTweens();
        cellPunchTween = null;
        (letter, letterText.Text) = ("", "");
        isShown = isCoin = isSpecificStatus = false;
        row = col = cellIndex = 0;
        _cellSize = 0;
        originCellLocalPosition = originCellWorldPosition = Vec2.Zero;
        originLetterRotation = 0;
        _hintType = HintType.None;
        (Node.Rotation, Node.Scale, Node.Alpha) = (0, Vec2.One, 1);
        TakeLetterHome((letterTextOffset, -5));
        (letterText.Rotation, letterText.OutlineWidth) = (0, 0);
        ((Panel)Node).Picture = "ui/cell-empty";
        Node.Color = Game.gameLevelData.cellType == 1 ? DarkSquare : Color.White;
        Return(ref answerObj, Pool.CellAnswerImagePool);
        Return(ref lastWordObj, Pool.LastWordImagePool);
        Return(ref flyEffect, Pool.HintFlyTrailEffectPool);
        Return(ref downEffect, Pool.HintDownEffectPool);
        Return(ref multiDownEffect, Pool.MultiHintDownEffectPool);
        Return(ref multiHintEffect, Pool.MultiHintEffectPool);
        Return(ref specificEffect, Pool.SpecificNormalEffectPool);
        DropCoin();
    }

    public void CellShowAni()
    {
        Node.Scale = (0.3f, 0.3f);
        Node.ScaleTo(1, 0.33f).Ease(Ease.BackOut);
        CellAssist();
    }

    /// <summary>Shows testers what belongs here.</summary>
    public void CellAssist()
    {
        if (isShown || ConsoleManager._instacne?.ShowAssistAnswer != true) return;
        letterText.Text = letter;
        letterText.Color = AssistColor;
    }

    // ---- the letter comes ----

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
        letterText.FollowInWorld([CUtils.GetMiddlePoint(beginPosition, end, -0.3f), end], time)
            .Delay(FlightDelay).Ease(LetterFlyCurve).Then(OnMoveToComplete);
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
        Run(HintAnimate(trans));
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

    /// <summary>The tile in the level's colour comes up behind the letter.</summary>
    public void ShowColor()
    {
        var tile = PutTile();
        tile.Scale = Vec2.Half;
        tile.Alpha = 0;
        tile.FadeTo(1, TileTime / 2);
        tile.ScaleTo(1, TileTime).Ease(ShowCurve);
        letterText.ColorTo(Color.White, TileTime / 2);
        letterText.OutlineWidth = 0;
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
        ShowText();
        // Seen over the landscape and over blank squares alike; the tile turns it white.
        (letterText.Color, letterText.Outline, letterText.OutlineWidth) = (Game.gameLevelData.PanColor, Color.White, 4);
        letterText.SetParent(flyMidTrans, keepPlace: false);
        (letterText.WorldPosition, letterText.Rotation) = (from, 0);
        letterText.Scale = Vec2.One * (size / letterText.TextSize);
    }

    private void OnMoveToComplete()
    {
        TakeLetterHome((letterTextOffset, 0));
        Sound.instance?.Play(Sound.Others.ClickLetter, 0.6f);
        letterText.RotateTo(originLetterRotation, 0.1f);
        letterText.PunchScale((0.22f, 0.22f), 0.3f, 2);
        if (_hintType != HintType.None) Run(LandEffect());
        After(0.1f, ShowColor);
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
        Fit();
    }

    /// <summary>Gives the letter the size that belongs to the square's.</summary>
    public void Fit() => letterText.TextSize = Math.Max(_cellSize * _CellTextRatio * LetterShare, 1);

    private Node PutTile()
    {
        answerObj ??= Pool.CellAnswerImagePool.Allocate();
        answerObj.Color = Game.gameLevelData.PanColor;
        SetRectTransform(answerObj, Node);
        return answerObj;
    }

    // ---- coins ----

    /// <summary>A coin appears, later for later letters.</summary>
    public void ShowCoin(float delay, float fixDelay)
    {
        isCoin = true;
        Run(ShowStar(cellIndex, delay, fixDelay));
    }

    /// <summary>Found by the player: a coin that waits here is theirs. The index is the letter's in the word found.</summary>
    public void SetShown(int index)
    {
        isShown = true;
        if (!isCoin) return;
        isCoin = false;
        Run(GetCoin(index));
    }

    /// <summary>Shown by a hint: a coin that waits here is lost.</summary>
    public void SetHintShown()
    {
        isShown = true;
        isCoin = false;
        DropCoin();
    }

    private IEnumerator<Wait> ShowStar(int index, float delay, float fixDelay)
    {
        yield return Wait.Seconds(fixDelay + delay * index);
        if (isCoin && coinObj is null)
        {
            coinObj = Pool.AllocateGameobject(ObjectPool.coinTag)!;
            SetRectTransform(coinObj, Node);
            (coinObj.Anchor, coinObj.Size) = (Anchor.Center, Vec2.One * (CoinShare * _cellSize));
            coinObj.PunchScale((0.25f, 0.25f), 0.3f, 2);
        }
        Sound.instance?.Play(Sound.Others.CoinWord, 1);
    }

    /// <summary>The coin is owed from the first moment on, so that it is paid even if its flight never ends.</summary>
    private IEnumerator<Wait> GetCoin(int index)
    {
        var data = AppFacade.Instance.GetDataManager;
        var money = data.CurrencyData;
        money.Owe(1);
        Node? coin = null;
        var paid = false;
        try
        {
            yield return Wait.Seconds(index * 0.1f);
            DropCoin();
            coin = rubyFly();
            PutAt(coin, flyMidTrans, Node.WorldPosition);
            coin.ScaleTo(1, 0.3f);
            yield return Wait.For(coin.MoveInWorldTo(rubyBalance.Find("CoinPos")!.WorldPosition, 0.3f));
            yield return Wait.For(coin.ScaleTo(0, 0.15f));
            paid = true;
            money.PayOwed(1);
            data.PropStatisticsData.AddReward(PropStatisticsData.RewardLocation.coin_word, 0, 0, 0, coin: 1, isInGame: 1, data.LevelData.CurrentAbsLevel);
            Sound.instance?.Play(Sound.Others.GetCoin, 1);
        }
        finally
        {
            coin.OrNull()?.Destroy();
            if (!paid) money.PayOwed(1);
        }
    }

    private void DropCoin()
    {
        if (coinObj is null) return;
        Pool.RecycleGameObj(coinObj);
        coinObj = null;
    }

    // ---- signs ----

    /// <summary>Says that the word was found before.</summary>
    public void CellPunch(bool isHorizontal)
    {
        Game.cellShowTrans.Add(Node);
        StopPunch();
        cellPunchTween = Node.PunchPosition(isHorizontal ? (5, 0) : (0, 5), 1, 10);
    }

    private void StopPunch()
    {
        cellPunchTween?.Kill();
        Node.LocalPosition = originCellLocalPosition;
    }

    /// <summary>Points at the cell of the word that is left.</summary>
    public void DoSliderAnim()
    {
        if (lastWordObj is null)
        {
            lastWordObj = Pool.LastWordImagePool.Allocate();
            SetRectTransform(lastWordObj, Node);
            lastWordObj.Index = Node.Children.Count - 2;
        }
        lastWordObj.Get<Clips>()?.Trigger("ShowSlider");
    }

    /// <summary>The square leaves when the level is won.</summary>
    public void PassLevelShake()
    {
        if (!Node.Alive) return;
        Node.Rotation = 0;
        Node.RotateTo(-45, 0.5f);
        Node.ScaleTo(0.3f, 0.5f);
        Node.FadeTo(0, 0.5f);
    }

    // ---- taps ----

    public void EnterSpecificStatus()
    {
        isSpecificStatus = true;
        ActiveSpecificEffect(true);
    }

    public void ExitSpecificHintStatus()
    {
        isSpecificStatus = false;
        ActiveSpecificEffect(false);
    }

    public void ActiveSpecificEffect(bool active)
    {
        if (!active) Return(ref specificEffect, Pool.SpecificNormalEffectPool);
        else if (specificEffect is null) PutAt(specificEffect = Pool.SpecificNormalEffectPool.Allocate(), Node, Node.WorldPosition);
    }

    /// <summary>Picks the cell for a hint, or looks up the found words that run through it.</summary>
    public void SpecificClick()
    {
        if (isSpecificStatus)
        {
            Game._skillManager.specificHint.SpecificHintSelect(this);
            if (AppFacade.Instance.GetDataManager.LevelData.CurrentAbsLevel == 4) EventDispatcher.TriggerEvent(GlobalEvents.SelectACell);
            return;
        }
        if (Game._skillManager.specificHint.isActive) return;
        KeelLog.Log.Info(letterText.Text);
        var words = Game.wordList.Where(word => word.hasFind && word.cellList.Contains(this)).Select(static word => word.answer).ToList();
        foreach (var word in words) KeelLog.Log.Info("find word " + word);
        if (words.Count == 0) return;
        DialogController.instance?.ShowDialog(DialogType.DictionaryDialog, new DialogParams().putExtraObject("DictionaryDialogExtraObjectKey", words));
    }

    /// <summary>Stretches something over its parent, behind all else there.</summary>
    public static void SetRectTransform(Node rectTransform, Node parent)
    {
        rectTransform.SetParent(parent, keepPlace: false, index: 0);
        (rectTransform.Anchor, rectTransform.Size, rectTransform.Position) = (Anchor.Fill, Vec2.Zero, Vec2.Zero);
        (rectTransform.Alpha, rectTransform.Scale, rectTransform.Rotation) = (1, Vec2.One, 0);
        rectTransform.Active = true;
    }

    protected override void OnCreate() => EventDispatcher.AddEventListener(GlobalEvents.PassLevelItemShake, PassLevelShake);
    protected override void OnDestroy() => EventDispatcher.RemoveEventListener(GlobalEvents.PassLevelItemShake, PassLevelShake);

    private void PutAt(Node effect, Node parent, Vec2 place)
    {
        parent.Add(effect);
        effect.Scale = Vec2.One * (_cellSize / CellEffects.CellSide);
        effect.WorldPosition = place;
        effect.Active = true;
    }

    private static void Return(ref Node? effect, SimpleObjectPool<Node> pool)
    {
        if (effect is null) return;
        effect.Rotation = 0;
        pool.Recycle(effect);
        effect = null;
    }
}
