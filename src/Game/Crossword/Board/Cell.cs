namespace Quillet.Game;

/// <summary>
/// A letter's square on the board. What is known of it changes at once; the letter's flight, the coloured tile and the
/// coin follow.
/// </summary>
public sealed partial class Cell : Component
{
    /// <summary>How large a letter is on its square.</summary>
    private const float LetterShare = 0.68f;
    private const float letterTextOffset = -1;
    private const float CoinShare = 0.6f;
    private const float FlightDelay = 0.1f, FlightTime = 0.2f, FlightSpread = 0.15f;
    /// <summary>The edge of a flying letter, as a share of its size.</summary>
    private const float FlightEdge = 0.09f;
    private const float TileTime = 0.3f;
    /// <summary>Until a found word has landed and been seen.</summary>
    public const float LandingDuration = FlightDelay + FlightTime + FlightSpread + TileTime + 0.25f;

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

    // What other modes put on it
    /// <summary>The daily puzzle's flower.</summary>
    public bool hasFlower;
    public ButterFly? butterFly;
    /// <summary>The letter was shown from the start, without a tile.</summary>
    public PreCell? preCell;
    public GoldPig? pigObj;

    private Tween? cellPunchTween;
    private Node? twin;
    private Node? answerObj, lastWordObj, butterflyLastWordObj, flyEffect, downEffect, multiHintEffect, multiDownEffect, specificEffect, coinObj;

    public required Label letterText { get; init; }
    /// <summary>Whose letters fly to the cells.</summary>
    public required TextPreview TextPreviewScript { get; init; }
    /// <summary>The coins' count; they fly to "CoinPos" on it.</summary>
    public required Node rubyBalance { get; init; }
    public Func<Node> rubyFly { get; init; } = RubyFly.Create;
    /// <summary>Carries what flies.</summary>
    public required Node flyMidTrans { get; init; }
    public float _CellTextRatio { get; init; } = 1;

    private bool IsPlainHint => _hintType is HintType.None or HintType.NormalHint;
    private static ObjectPool Pool => ObjectPool.instance;
    private static BaseGame Game => LevelMaster.instance.gamePtr;

    /// <summary>A cell is a button too: taps ask for the meaning of its words, or pick it for a hint.</summary>
    public static Cell Create(TextPreview preview, Node balance, Node flyLayer)
    {
        var text = new Label("LetterText") { Components = [new LetterText()] };
        var square = new Button { Name = "Cell", Silent = true, ClickCooldown = DoubleClickGuard.Duration, Children = [text] };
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
        DropTwin();
        cellPunchTween = null;
        (letter, letterText.Text) = ("", "");
        isShown = isCoin = hasFlower = isSpecificStatus = false;
        (butterFly, preCell) = (null, null);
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
        Return(ref butterflyLastWordObj, Pool.ButterflyLastWordImagePool);
        Return(ref flyEffect, Pool.HintFlyTrailEffectPool);
        Return(ref downEffect, Pool.HintDownEffectPool);
        Return(ref multiDownEffect, Pool.MultiHintDownEffectPool);
        Return(ref multiHintEffect, Pool.MultiHintEffectPool);
        Return(ref specificEffect, Pool.SpecificNormalEffectPool);
        DropCoin();
        if (pigObj is not null) (pigObj.Node.Name == ObjectPool.PlainPigName ? Pool.GoldPigPool : Pool.GoldPigGoldPool)?.Recycle(pigObj);
        pigObj = null;
    }

    public void CellShowAni()
    {
        Node.Scale = (0.3f, 0.3f);
        Node.ScaleTo(1, 0.33f).Ease(Ease.BackOut);
        CellAssist();
    }

    /// <summary>Shows testers what belongs here.</summary>
    public void CellAssist() => Assist(ConsoleManager._instacne?.ShowAssistAnswer == true);
    public void ShowLetter_TestFunc() => Assist(DevelopmentOnly.lettershown);

    private void Assist(bool wanted)
    {
        if (wanted && !isShown) (letterText.Text, letterText.Color) = (letter, AssistColor);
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
            lastWordObj = Cover(Pool.LastWordImagePool);
            lastWordObj.Index = Node.Children.Count - 2;
        }
        lastWordObj.Get<Animator>()?.Play("ShowSlider");
    }

    /// <summary>Its part of a light that runs over the whole board.</summary>
    public void DoButerflySliderAnim()
    {
        butterflyLastWordObj ??= Cover(Pool.ButterflyLastWordImagePool);
        butterflyLastWordObj.Index = 1;
        butterflyLastWordObj.Get<Animator>()?.Play("ShowSlider");
    }

    /// <summary>The square leaves when the level is won.</summary>
    public void PassLevelShake()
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
            if (Data.LevelData.CurrentAbsLevel == 4) EventDispatcher.TriggerEvent(GlobalEvents.SelectACell);
            Game._skillManager.specificHint.SpecificHintSelect(this);
            return;
        }
        if (Game._skillManager.specificHint.isActive) return;
        KeelLog.Log.Info(letterText.Text);
        var words = Game.wordList.Where(word => word.hasFind && word.cellList.Contains(this)).Select(static word => word.answer).ToList();
        foreach (var word in words) KeelLog.Log.Info("find word " + word);
        if (words.Count > 0) DictionaryDialog.Open(DialogType.DictionaryDialog, words);
    }

    /// <summary>Stretches something over its parent, behind all else there.</summary>
    public static void SetRectTransform(Node rectTransform, Node parent)
    {
        rectTransform.SetParent(parent, keepPlace: false, index: 0);
        (rectTransform.Anchor, rectTransform.Size, rectTransform.Position) = (Anchor.Fill, Vec2.Zero, Vec2.Zero);
        (rectTransform.Alpha, rectTransform.Scale, rectTransform.Rotation) = (1, Vec2.One, 0);
        rectTransform.Active = true;
    }

    protected override void OnCreate()
    {
        ShowLetter_TestFunc();
        EventDispatcher.AddEventListener(GlobalEvents.PassLevelItemShake, PassLevelShake);
    }

    private Node Cover(SimpleObjectPool<Node> pool)
    {
        var cover = pool.Allocate();
        SetRectTransform(cover, Node);
        return cover;
    }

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
