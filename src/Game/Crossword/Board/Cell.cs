namespace Quillet.Game;

/// <summary>A square of the crossword board with its letter. State changes take effect at once; the animations follow.</summary>
public sealed partial class Cell : Component
{
    /// <summary>The letter's size, as a share of the cell's size.</summary>
    private const float LetterShare = 0.68f;

    private const float LetterOffsetX = -1;
    private const float CoinShare = 0.6f;
    private const float FlightDelay = 0.1f, FlightDuration = 0.2f;

    /// <summary>A word's later letters fly longer than its first one, by up to this many seconds.</summary>
    private const float FlightSpread = 0.15f;

    /// <summary>The width of a flying letter's outline, as a share of the letter's size.</summary>
    private const float FlightOutlineShare = 0.09f;

    // Seconds for a letter that a hint reveals: the delay, the flight, the trail behind it, and the effect when it lands.
    private const float HintFlightDelay = 0.2f, HintFlightDuration = 0.3f, TrailDuration = 0.8f, LandingEffectDuration = 0.5f;
    private const float TileDuration = 0.3f;

    /// <summary>Seconds until all letters of a found word have landed on the board, with a short pause at the end.</summary>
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

    /// <summary>The letter's index in the word for which the cell was created. Words that cross share a cell.</summary>
    public int cellIndex;

    /// <summary>The index of the word for which the cell was created, in the board's list of words.</summary>
    public int lineIndex;

    public int Row;
    public int Column;

    /// <summary>The side length of the cell, before the board is scaled to the window.</summary>
    public float _cellSize;

    public Vec2 originCellLocalPosition;
    public Vec2 originCellWorldPosition;
    public float originLetterRotation;

    /// <summary>The hint that has revealed the letter.</summary>
    public HintType _hintType;

    /// <summary>Whether a tap on the cell chooses it for the specific hint, which reveals a letter of the player's choice.</summary>
    public bool CanBePicked;

    // Used by other modes.
    /// <summary>Whether the cell hides an item to find: a flower in the daily puzzle, or a pig in a postcard level.</summary>
    public bool hasFlower;

    public ButterFly? butterFly;

    /// <summary>Set if the letter is visible from the start of the level, without a coloured tile behind it.</summary>
    public PreCell? preCell;

    public GoldPig? pigObj;

    private Tween? punchTween;

    /// <summary>A copy of the letter that stays on the tile while the letter itself flies in again.</summary>
    private Node? letterCopy;

    // Effects from the object pools; null while they aren't shown.
    private Node? letterTile, placedCoin, selectionFrame, lastWordHighlight, butterflyHighlight;
    private Node? hintTrail, hintLandingEffect, multiHintTrail, multiHintLandingEffect;

    public required Label letterText { get; init; }

    /// <summary>Shows the swiped word above the letter wheel. Found letters fly from here to their cells.</summary>
    public required TextPreview TextPreviewScript { get; init; }

    /// <summary>The display of the player's coins. Collected coins fly to its child "CoinPos".</summary>
    public required Node rubyBalance { get; init; }

    public Func<Node> rubyFly { get; init; } = RubyFly.Create;

    /// <summary>The layer above all cells, for flying letters and coins.</summary>
    public required Node flyMidTrans { get; init; }

    /// <summary>An additional scale factor for the letter.</summary>
    public float _CellTextRatio { get; init; } = 1;

    private TextPreview WordPreview => TextPreviewScript;
    private Node FlyLayer => flyMidTrans;
    private HintType RevealedBy { get => _hintType; set => _hintType = value; }

    /// <summary>Whether the letter has simple effects, because the player or the normal hint has revealed it.</summary>
    private bool HasPlainEffects => RevealedBy is HintType.None or HintType.NormalHint;

    private static ObjectPool Pool => ObjectPool.Instance;
    private static BaseGame Game => LevelMaster.Instance.gamePtr;

    /// <summary>Creates a cell. A tap on it opens the dictionary, or chooses the cell for a hint.</summary>
    public static Cell Create(TextPreview preview, Node balance, Node flyLayer)
    {
        var text = new Label("LetterText") { Components = [new LetterText()] };
        var button = new Button { Name = "Cell", IsSilent = true, ClickCooldown = DoubleClickGuard.Duration, Children = [text] };
        var cell = button.AddComponent(new Cell { letterText = text, TextPreviewScript = preview, rubyBalance = balance, flyMidTrans = flyLayer });
        button.Click = cell.OnClick;
        return cell;
    }

    // ---- from level to level ----

    /// <summary>Stops all animations and clears the cell, so that another level can use it.</summary>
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

    /// <summary>Shows a hidden letter in another colour, for testers.</summary>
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

    /// <summary>Plays this cell's part of a highlight that runs over the whole board.</summary>
    public void DoButerflySliderAnim()
    {
        butterflyHighlight ??= AddHighlight(Pool.ButterflyLastWordImagePool);
        butterflyHighlight.Index = 1;
        butterflyHighlight.Get<Animator>()?.Play("ShowSlider");
    }

    /// <summary>Plays the cell's exit animation when the level is won.</summary>
    private void PlayExitAnimation()
    {
        if (!Node.ActiveInHierarchy) return;
        Node.Rotation = 0;
        Node.RotateTo(-45, 0.5f);
        Node.ScaleTo(0.3f, 0.5f);
        Node.FadeTo(0, 0.5f);
    }

    // ---- taps ----

    /// <summary>Lets the player choose this cell for the specific hint, which reveals a single letter.</summary>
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

    /// <summary>Handles a tap: chooses the cell for a hint, or opens the dictionary with the found words that share the cell.</summary>
    public void OnClick()
    {
        if (CanBePicked)
        {
            if (Data.LevelData.CurrentAbsLevel == Pan.SpecificHintTutorialLevel) EventDispatcher.TriggerEvent(GlobalEvents.SelectACell);
            Game.Parts.Hints.specificHint.SpecificHintSelect(this);
            return;
        }
        if (Game.Parts.Hints.specificHint.isActive) return;
        KeelLog.Log.Info(letterText.Text);
        var words = Game.wordList.Where(word => word.hasFind && word.cellList.Contains(this)).Select(static word => word.Answer).ToList();
        foreach (var word in words) KeelLog.Log.Info("find word " + word);
        if (words.Count > 0) DictionaryDialog.Open(DialogType.DictionaryDialog, words);
    }

    /// <summary>Moves a node into a new parent, behind the other children, and stretches it to the parent's size.</summary>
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

    /// <summary>Shows an effect or a flying coin at a position, scaled to the cell's size.</summary>
    private void ShowAt(Node effect, Node parent, Vec2 worldPosition)
    {
        parent.Add(effect);
        effect.Scale = Vec2.One * (_cellSize / CellEffects.CellSide);
        effect.WorldPosition = worldPosition;
        effect.Active = true;
    }

    /// <summary>Returns the effect in the field. If the field is empty, an effect is taken from the pool first.</summary>
    private static Node AllocateOnce(ref Node? effect, SimpleObjectPool<Node> pool)
    {
        effect ??= pool.Allocate();
        return effect;
    }

    /// <summary>Returns the effect in the field to its pool, and sets the field to null.</summary>
    private static void Recycle(ref Node? effect, SimpleObjectPool<Node> pool)
    {
        if (effect is null) return;
        effect.Rotation = 0;
        pool.Recycle(effect);
        effect = null;
    }
}
