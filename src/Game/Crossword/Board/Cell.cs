namespace Quillet.Game;

/// <summary>
/// A square of the board with its letter. Changes of its state take effect at once; the animations of the letter, the coloured tile and the
/// coin follow.
/// </summary>
public sealed partial class Cell : Component
{
    /// <summary>The letter's size as a share of the cell's.</summary>
    private const float LetterShare = 0.68f;

    private const float LetterOffsetX = -1;
    private const float CoinShare = 0.6f;
    private const float FlightDelay = 0.1f, FlightDuration = 0.2f;

    /// <summary>Later letters of a word fly longer, by up to this many seconds.</summary>
    private const float FlightSpread = 0.15f;

    /// <summary>Outline of a flying letter, as a share of its size.</summary>
    private const float FlightOutlineShare = 0.09f;

    // In seconds: letters that a hint reveals, the trail behind them, and the effect when they land.
    private const float HintFlightDelay = 0.2f, HintFlightDuration = 0.3f, TrailDuration = 0.8f, LandingEffectDuration = 0.5f;
    private const float TileDuration = 0.3f;

    /// <summary>Seconds until all letters of a found word have landed on their tiles, with a moment to look at them.</summary>
    public const float LandingDuration = FlightDelay + FlightDuration + FlightSpread + TileDuration + 0.25f;

    private static readonly Easing ShowCurve = Ease.BackOut;
    private static readonly Easing LetterFlyCurve = Ease.QuadInOut;
    private static readonly Color AssistColor = "#2fae4a";
    private static readonly Color DarkSquare = "#17304ecc";

    public string Letter = "";

    /// <summary>Whether the letter is revealed. It may still be flying to its cell.</summary>
    public bool isShown;

    /// <summary>Whether a coin lies on the cell and waits to be collected.</summary>
    public bool isCoin;

    /// <summary>The letter's index in the word for which the cell was created. A crossing word uses the same cell.</summary>
    public int cellIndex;

    /// <summary>The index of that word on the board.</summary>
    public int lineIndex;

    public int Row;
    public int Column;

    /// <summary>The length of the cell's sides, before the board is scaled to the window.</summary>
    public float _cellSize;

    public Vec2 originCellLocalPosition;
    public Vec2 originCellWorldPosition;
    public float originLetterRotation;

    /// <summary>The hint that has revealed the letter.</summary>
    public HintType _hintType;

    /// <summary>Whether a tap picks the cell for the specific hint.</summary>
    public bool CanBePicked;

    // Items of other modes.
    /// <summary>Whether the cell hides a flower of the daily puzzle or a pig of the postcards.</summary>
    public bool hasFlower;

    public ButterFly? butterFly;

    /// <summary>Set if the letter was shown from the start, without a tile.</summary>
    public PreCell? preCell;

    public GoldPig? pigObj;

    private Tween? punchTween;

    /// <summary>A copy of the letter that stays on the tile while the letter itself flies in again.</summary>
    private Node? letterCopy;

    // Nodes from the pools; null while they aren't shown.
    private Node? letterTile, placedCoin, selectionFrame, lastWordHighlight, butterflyHighlight;
    private Node? hintTrail, hintLandingEffect, multiHintTrail, multiHintLandingEffect;

    public required Label letterText { get; init; }

    /// <summary>The word above the wheel. Found letters start their flight there.</summary>
    public required TextPreview TextPreviewScript { get; init; }

    /// <summary>The coin balance. Collected coins fly to its child "CoinPos".</summary>
    public required Node rubyBalance { get; init; }

    public Func<Node> rubyFly { get; init; } = RubyFly.Create;

    /// <summary>The layer for flying letters and coins, above all cells.</summary>
    public required Node flyMidTrans { get; init; }

    /// <summary>An additional factor on the size of the letter.</summary>
    public float _CellTextRatio { get; init; } = 1;

    private TextPreview WordPreview => TextPreviewScript;
    private Node FlyLayer => flyMidTrans;
    private HintType RevealedBy { get => _hintType; set => _hintType = value; }

    /// <summary>Whether the letter was revealed by the player or by the normal hint. Other hints have more sparkling effects.</summary>
    private bool HasPlainEffects => RevealedBy is HintType.None or HintType.NormalHint;

    private static ObjectPool Pool => ObjectPool.Instance;
    private static BaseGame Game => LevelMaster.Instance.gamePtr;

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
        punchTween = null;
        Letter = letterText.Text = "";
        isShown = isCoin = hasFlower = CanBePicked = false;
        butterFly = null;
        preCell = null;
        Row = Column = cellIndex = 0;
        _cellSize = 0;
        originCellLocalPosition = originCellWorldPosition = Vec2.Zero;
        originLetterRotation = 0;
        RevealedBy = HintType.None;
        Node.Rotation = 0;
        Node.Scale = Vec2.One;
        Node.Alpha = 1;
        ReturnLetter((LetterOffsetX, -5));
        letterText.Rotation = letterText.OutlineWidth = 0;
        ((Panel)Node).Picture = "ui/cell-empty";
        Node.Color = Game.gameLevelData.HasDarkCells ? DarkSquare : Color.White;
        Recycle(ref letterTile, Pool.CellAnswerImagePool);
        Recycle(ref lastWordHighlight, Pool.LastWordImagePool);
        Recycle(ref butterflyHighlight, Pool.ButterflyLastWordImagePool);
        Recycle(ref hintTrail, Pool.HintFlyTrailEffectPool);
        Recycle(ref hintLandingEffect, Pool.HintDownEffectPool);
        Recycle(ref multiHintLandingEffect, Pool.MultiHintDownEffectPool);
        Recycle(ref multiHintTrail, Pool.MultiHintEffectPool);
        Recycle(ref selectionFrame, Pool.SpecificNormalEffectPool);
        RemoveCoin();
        RemovePig();
    }

    private void RemovePig()
    {
        if (pigObj is null) return;
        var pigPool = pigObj.Node.Name == ObjectPool.PlainPigName ? Pool.GoldPigPool : Pool.GoldPigGoldPool;
        pigPool?.Recycle(pigObj);
        pigObj = null;
    }

    /// <summary>Plays the cell's entrance animation.</summary>
    public void CellShowAni()
    {
        Node.Scale = (0.3f, 0.3f);
        Node.ScaleTo(1, 0.33f).Ease(Ease.BackOut);
        if (ConsoleManager.Instance?.ShowAssistAnswer == true) ShowAnswerToTester();
    }

    /// <summary>Shows the hidden letter in another colour.</summary>
    private void ShowAnswerToTester()
    {
        if (isShown) return;
        letterText.Text = Letter;
        letterText.Color = AssistColor;
    }

    // ---- animations ----

    /// <summary>Shakes the cell in the direction of its word, to show that the word was found before.</summary>
    public void CellPunch(bool isHorizontal)
    {
        Game.Parts.ShownCells.Add(Node);
        StopPunch();
        punchTween = Node.PunchPosition(isHorizontal ? (5, 0) : (0, 5), 1, swings: 10);
    }

    private void StopPunch()
    {
        punchTween?.Kill();
        Node.LocalPosition = originCellLocalPosition;
    }

    /// <summary>Highlights the cell as a part of the last missing word.</summary>
    public void DoSliderAnim()
    {
        if (lastWordHighlight is null)
        {
            lastWordHighlight = AddHighlight(Pool.LastWordImagePool);
            lastWordHighlight.Index = Node.Children.Count - 2;
        }
        lastWordHighlight.Get<Animator>()?.Play("ShowSlider");
    }

    /// <summary>Plays the cell's part of a highlight that runs over the whole board.</summary>
    public void DoButerflySliderAnim()
    {
        butterflyHighlight ??= AddHighlight(Pool.ButterflyLastWordImagePool);
        butterflyHighlight.Index = 1;
        butterflyHighlight.Get<Animator>()?.Play("ShowSlider");
    }

    /// <summary>Plays the exit animation when the level is won.</summary>
    private void PlayExitAnimation()
    {
        if (!Node.ActiveInHierarchy) return;
        Node.Rotation = 0;
        Node.RotateTo(-45, 0.5f);
        Node.ScaleTo(0.3f, 0.5f);
        Node.FadeTo(0, 0.5f);
    }

    // ---- taps ----

    /// <summary>Lets the player pick the cell for the specific hint.</summary>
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

    private void ShowSelectionFrame(bool isVisible)
    {
        if (!isVisible) Recycle(ref selectionFrame, Pool.SpecificNormalEffectPool);
        else if (selectionFrame is null)
        {
            selectionFrame = Pool.SpecificNormalEffectPool.Allocate();
            ShowAt(selectionFrame, Node, Node.WorldPosition);
        }
    }

    /// <summary>Handles a tap: picks the cell for a hint, or opens the dictionary with the found words that share the cell.</summary>
    public void OnClick()
    {
        if (CanBePicked)
        {
            if (Data.LevelData.CurrentAbsLevel == Pan.SpecificHintLessonLevel) EventDispatcher.TriggerEvent(GlobalEvents.SelectACell);
            Game.Parts.Hints.specificHint.SpecificHintSelect(this);
            return;
        }
        if (Game.Parts.Hints.specificHint.isActive) return;
        KeelLog.Log.Info(letterText.Text);
        var words = Game.wordList.Where(word => word.hasFind && word.cellList.Contains(this)).Select(static word => word.Answer).ToList();
        foreach (var word in words) KeelLog.Log.Info("find word " + word);
        if (words.Count > 0) DictionaryDialog.Open(DialogType.DictionaryDialog, words);
    }

    /// <summary>Stretches a node over its new parent, behind the parent's other children.</summary>
    public static void SetRectTransform(Node node, Node parent)
    {
        node.SetParent(parent, keepWorldPosition: false, index: 0);
        node.Anchor = Anchor.Fill;
        node.Size = Vec2.Zero;
        node.Position = Vec2.Zero;
        node.Alpha = 1;
        node.Scale = Vec2.One;
        node.Rotation = 0;
        node.Active = true;
    }

    protected override void OnCreate()
    {
        if (DevelopmentOnly.LettersShown) ShowAnswerToTester();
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

    /// <summary>Returns the node in the field, after taking it from the pool if the field is empty.</summary>
    private static Node AllocateOnce(ref Node? effect, SimpleObjectPool<Node> pool)
    {
        effect ??= pool.Allocate();
        return effect;
    }

    /// <summary>Returns the node in the field to its pool, and empties the field.</summary>
    private static void Recycle(ref Node? effect, SimpleObjectPool<Node> pool)
    {
        if (effect is null) return;
        effect.Rotation = 0;
        pool.Recycle(effect);
        effect = null;
    }
}
