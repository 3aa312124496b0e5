namespace Quillet.Game;

/// <summary>
/// A square of the board with its letter. Changes of its state take effect at once; the animations of the letter, the coloured tile and the
/// coin follow.
/// </summary>
public sealed partial class Cell : Component
{
    /// <summary>The letter's size as a share of the cell's.</summary>
    private const float LetterShare = 0.68f;

    private const float letterTextOffset = -1;
    private const float CoinShare = 0.6f;
    private const float FlightDelay = 0.1f, FlightDuration = 0.2f;

    /// <summary>Later letters of a word fly longer, by up to this many seconds.</summary>
    private const float FlightSpread = 0.15f;

    /// <summary>Outline of a flying letter, as a share of its size.</summary>
    private const float FlightOutlineShare = 0.09f;

    private const float TileDuration = 0.3f;

    /// <summary>Seconds until all letters of a found word have landed on their tiles, with a moment to look at them.</summary>
    public const float LandingDuration = FlightDelay + FlightDuration + FlightSpread + TileDuration + 0.25f;

    private static readonly Easing ShowCurve = Ease.BackOut;
    private static readonly Easing LetterFlyCurve = Ease.QuadInOut;
    private static readonly Color AssistColor = "#2fae4a";
    private static readonly Color DarkSquare = "#17304ecc";

    public string letter = "";

    /// <summary>Whether the letter is revealed. It may still be flying to its cell.</summary>
    public bool isShown;

    /// <summary>Whether a coin lies on the cell and waits to be collected.</summary>
    public bool isCoin;

    /// <summary>The letter's index in the word for which the cell was created. A crossing word uses the same cell.</summary>
    public int cellIndex;

    /// <summary>The index of that word on the board.</summary>
    public int lineIndex;

    public int row;
    public int col;
    public float _cellSize;
    public Vec2 originCellLocalPosition;
    public Vec2 originCellWorldPosition;
    public float originLetterRotation;
    public HintType _hintType;
    public bool CanBePicked;

    // Items of other modes.
    /// <summary>Whether the cell hides a flower of the daily puzzle or a pig of the postcards.</summary>
    public bool hasFlower;

    public ButterFly? butterFly;

    /// <summary>Set if the letter was shown from the start, without a tile.</summary>
    public PreCell? preCell;

    public GoldPig? pigObj;

    private Tween? cellPunchTween;

    /// <summary>A copy of the letter that stays on the tile while the letter itself flies in again.</summary>
    private Node? letterCopy;

    private Node? answerObj, lastWordObj, butterflyLastWordObj, flyEffect, downEffect, multiHintEffect, multiDownEffect, specificEffect, coinObj;

    public required Label letterText { get; init; }

    /// <summary>The word above the wheel. Found letters start their flight there.</summary>
    public required TextPreview TextPreviewScript { get; init; }

    /// <summary>The coin balance. Collected coins fly to its child "CoinPos".</summary>
    public required Node rubyBalance { get; init; }

    public Func<Node> rubyFly { get; init; } = RubyFly.Create;

    /// <summary>The layer for flying letters and coins, above all cells.</summary>
    public required Node flyMidTrans { get; init; }

    public float _CellTextRatio { get; init; } = 1;

    private bool IsPlainHint => _hintType is HintType.None or HintType.NormalHint;
    private static ObjectPool Pool => ObjectPool.instance;
    private static BaseGame Game => LevelMaster.instance.gamePtr;

    /// <summary>Creates a cell. It is a button: a tap looks up its words, or picks it for a hint.</summary>
    public static Cell Create(TextPreview preview, Node balance, Node flyLayer)
    {
        var text = new Label("LetterText") { Components = [new LetterText()] };
        var button = new Button { Name = "Cell", IsSilent = true, ClickCooldown = DoubleClickGuard.Duration, Children = [text] };
        var cell = button.AddComponent(new Cell { letterText = text, TextPreviewScript = preview, rubyBalance = balance, flyMidTrans = flyLayer });
        button.Click = cell.OnClick;
        return cell;
    }

    // ---- from level to level ----

    /// <summary>Stops all animations and makes the cell a blank square again, for use in another level.</summary>
    public void Reset()
    {
        Node.KillTweens();
        letterText.KillTweens();
        RemoveLetterCopy();
        cellPunchTween = null;
        letter = letterText.Text = "";
        isShown = isCoin = hasFlower = CanBePicked = false;
        butterFly = null;
        preCell = null;
        row = col = cellIndex = 0;
        _cellSize = 0;
        originCellLocalPosition = originCellWorldPosition = Vec2.Zero;
        originLetterRotation = 0;
        _hintType = HintType.None;
        Node.Rotation = 0;
        Node.Scale = Vec2.One;
        Node.Alpha = 1;
        ReturnLetter((letterTextOffset, -5));
        letterText.Rotation = letterText.OutlineWidth = 0;
        ((Panel)Node).Picture = "ui/cell-empty";
        Node.Color = Game.gameLevelData.cellType == 1 ? DarkSquare : Color.White;
        Recycle(ref answerObj, Pool.CellAnswerImagePool);
        Recycle(ref lastWordObj, Pool.LastWordImagePool);
        Recycle(ref butterflyLastWordObj, Pool.ButterflyLastWordImagePool);
        Recycle(ref flyEffect, Pool.HintFlyTrailEffectPool);
        Recycle(ref downEffect, Pool.HintDownEffectPool);
        Recycle(ref multiDownEffect, Pool.MultiHintDownEffectPool);
        Recycle(ref multiHintEffect, Pool.MultiHintEffectPool);
        Recycle(ref specificEffect, Pool.SpecificNormalEffectPool);
        RemoveCoin();
        if (pigObj is not null)
        {
            var pigPool = pigObj.Node.Name == ObjectPool.PlainPigName ? Pool.GoldPigPool : Pool.GoldPigGoldPool;
            pigPool?.Recycle(pigObj);
        }
        pigObj = null;
    }

    public void CellShowAni()
    {
        Node.Scale = (0.3f, 0.3f);
        Node.ScaleTo(1, 0.33f).Ease(Ease.BackOut);
        ShowAnswerIfAssisted();
    }

    /// <summary>Shows the hidden letter if a tester has switched this on in the console.</summary>
    public void ShowAnswerIfAssisted() => ShowAnswer(ConsoleManager._instacne?.ShowAssistAnswer == true);

    public void ShowAnswerInDevelopment() => ShowAnswer(DevelopmentOnly.lettershown);

    private void ShowAnswer(bool isEnabled)
    {
        if (!isEnabled || isShown) return;
        letterText.Text = letter;
        letterText.Color = AssistColor;
    }

    // ---- animations ----

    /// <summary>Shakes the cell in the direction of its word, to show that the word was found before.</summary>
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

    /// <summary>Highlights the cell as a part of the last missing word.</summary>
    public void DoSliderAnim()
    {
        if (lastWordObj is null)
        {
            lastWordObj = AddHighlight(Pool.LastWordImagePool);
            lastWordObj.Index = Node.Children.Count - 2;
        }
        lastWordObj.Get<Animator>()?.Play("ShowSlider");
    }

    /// <summary>Plays the cell's part of a highlight that runs over the whole board.</summary>
    public void DoButerflySliderAnim()
    {
        butterflyLastWordObj ??= AddHighlight(Pool.ButterflyLastWordImagePool);
        butterflyLastWordObj.Index = 1;
        butterflyLastWordObj.Get<Animator>()?.Play("ShowSlider");
    }

    /// <summary>Plays the exit animation when the level is won.</summary>
    public void PlayExitAnimation()
    {
        if (!Node.ActiveInHierarchy) return;
        Node.Rotation = 0;
        Node.RotateTo(-45, 0.5f);
        Node.ScaleTo(0.3f, 0.5f);
        Node.FadeTo(0, 0.5f);
    }

    // ---- taps ----

    public void EnterSpecificStatus()
    {
        CanBePicked = true;
        ShowSelectionFrame(true);
    }

    public void ExitSpecificHintStatus()
    {
        CanBePicked = false;
        ShowSelectionFrame(false);
    }

    public void ShowSelectionFrame(bool active)
    {
        if (!active) Recycle(ref specificEffect, Pool.SpecificNormalEffectPool);
        else if (specificEffect is null)
        {
            specificEffect = Pool.SpecificNormalEffectPool.Allocate();
            ShowAt(specificEffect, Node, Node.WorldPosition);
        }
    }

    /// <summary>Handles a tap: picks the cell for a hint, or opens the dictionary with the found words that share the cell.</summary>
    public void OnClick()
    {
        if (CanBePicked)
        {
            if (Data.LevelData.CurrentAbsLevel == Pan.SpecificHintLessonLevel) EventDispatcher.TriggerEvent(GlobalEvents.SelectACell);
            Game._skillManager.specificHint.SpecificHintSelect(this);
            return;
        }
        if (Game._skillManager.specificHint.isActive) return;
        KeelLog.Log.Info(letterText.Text);
        var words = Game.wordList.Where(word => word.hasFind && word.cellList.Contains(this)).Select(static word => word.answer).ToList();
        foreach (var word in words) KeelLog.Log.Info("find word " + word);
        if (words.Count > 0) DictionaryDialog.Open(DialogType.DictionaryDialog, words);
    }

    /// <summary>Stretches a node over its new parent, behind the parent's other children.</summary>
    public static void SetRectTransform(Node rectTransform, Node parent)
    {
        rectTransform.SetParent(parent, keepWorldPosition: false, index: 0);
        rectTransform.Anchor = Anchor.Fill;
        rectTransform.Size = Vec2.Zero;
        rectTransform.Position = Vec2.Zero;
        rectTransform.Alpha = 1;
        rectTransform.Scale = Vec2.One;
        rectTransform.Rotation = 0;
        rectTransform.Active = true;
    }

    protected override void OnCreate()
    {
        ShowAnswerInDevelopment();
        EventDispatcher.AddEventListener(GlobalEvents.PassLevelItemShake, PlayExitAnimation);
    }

    private Node AddHighlight(SimpleObjectPool<Node> pool)
    {
        var highlight = pool.Allocate();
        SetRectTransform(highlight, Node);
        return highlight;
    }

    /// <summary>Shows an effect or a flying coin, scaled to the size of the cell.</summary>
    private void ShowAt(Node effect, Node parent, Vec2 worldPosition)
    {
        parent.Add(effect);
        effect.Scale = Vec2.One * (_cellSize / CellEffects.CellSide);
        effect.WorldPosition = worldPosition;
        effect.Active = true;
    }

    private static void Recycle(ref Node? effect, SimpleObjectPool<Node> pool)
    {
        if (effect is null) return;
        effect.Rotation = 0;
        pool.Recycle(effect);
        effect = null;
    }
}
