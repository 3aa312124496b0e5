namespace Quillet.Game;

/// <summary>A square of the crossword board with its letter. State changes take effect at once; the animations follow.</summary>
public sealed partial class Cell : Component
{
    private static readonly Color DarkSquare = "#17304ecc";

    /// <summary>The frame around the cell while the player can choose it.</summary>
    private readonly PooledNode selectionFrame = new(static () => Pool.SpecificNormalEffectPool);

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
    public HintType RevealedBy;

    /// <summary>Whether a tap on the cell chooses it for the specific hint, which reveals a letter of the player's choice.</summary>
    public bool CanBePicked;

    /// <summary>Whether the cell hides an item to find: a flower in the daily puzzle, or a pig in a postcard level.</summary>
    public bool hasFlower;

    /// <summary>Set if the letter is visible from the start of the level, without a coloured tile behind it.</summary>
    public PreCell? preCell;

    // What sits on the cell in garden and postcard levels.
    public ButterFly? butterFly;
    public GoldPig? pigObj;

    public required Label letterText { get; init; }

    /// <summary>Shows the swiped word above the letter wheel. Found letters fly from here to their cells.</summary>
    public required TextPreview WordPreview { get; init; }

    /// <summary>The display of the player's coins. Collected coins fly there.</summary>
    public required Node rubyBalance { get; init; }

    public Func<Node> rubyFly { get; init; } = RubyFly.Create;

    /// <summary>The layer above all cells, for flying letters and coins.</summary>
    public required Node FlyLayer { get; init; }

    /// <summary>An additional scale factor for the letter.</summary>
    public float _CellTextRatio { get; init; } = 1;

    private static ObjectPool Pool => ObjectPool.Instance;
    private static BaseGame Game => LevelMaster.Instance.gamePtr;

    /// <summary>Creates a cell. A tap on it opens the dictionary, or chooses the cell for a hint.</summary>
    public static Cell Create(TextPreview preview, Node balance, Node flyLayer)
    {
        var text = new Label("LetterText") { Components = [new LetterText()] };
        var button = new Button
        {
            Name = "Cell", IsSilent = true, ClickCooldown = DoubleClickGuard.Duration, Children = [text],
        };
        var cell = button.AddComponent(new Cell { letterText = text, WordPreview = preview, rubyBalance = balance, FlyLayer = flyLayer });
        button.Click = cell.OnClick;
        return cell;
    }

    // ---- from level to level ----

    /// <summary>Puts the cell onto the board of a new level. The cell is invisible until <see cref="CellShowAni"/> is called.</summary>
    /// <param name="size">The cell's side length.</param>
    /// <param name="localPosition">The cell's centre, relative to its parent.</param>
    public void Place(Node parent, Pos position, char letter, float size, Vec2 localPosition)
    {
        Reset();
        Letter = letter.ToString();
        Row = position.Row;
        Column = position.Column;
        _cellSize = size;
        UpdateTextSize();
        parent.Add(Node);
        Node.Size = (size, size);
        Node.LocalPosition = localPosition;
        originCellLocalPosition = Node.LocalPosition;
        originCellWorldPosition = Node.WorldPosition;
        Node.Scale = Vec2.Zero;
        Node.Active = true;
    }

    /// <summary>Stops all animations and clears the cell, so that another level can use it.</summary>
    public void Reset()
    {
        Node.KillTweens();
        letterText.KillTweens();
        RemoveLetterCopy();
        punchTween = null;
        Letter = "";
        letterText.Text = "";
        isShown = false;
        isCoin = false;
        hasFlower = false;
        CanBePicked = false;
        butterFly = null;
        preCell = null;
        Row = 0;
        Column = 0;
        cellIndex = 0;
        _cellSize = 0;
        originCellLocalPosition = Vec2.Zero;
        originCellWorldPosition = Vec2.Zero;
        originLetterRotation = 0;
        RevealedBy = HintType.None;
        Node.Rotation = 0;
        Node.Scale = Vec2.One;
        Node.Alpha = 1;
        ReturnLetter((LetterOffsetX, -5));
        letterText.Rotation = 0;
        letterText.OutlineWidth = 0;
        ((Panel)Node).Picture = "ui/cell-empty";
        Node.Color = Game.gameLevelData.HasDarkCells ? DarkSquare : Color.White;
        PooledNode[] pooledNodes =
        [
            letterTile, lastWordHighlight, butterflyHighlight, plainTrail, plainLandingEffect, sparklingLandingEffect, sparklingTrail, selectionFrame,
        ];
        foreach (var node in pooledNodes) node.Recycle();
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

    // ---- taps ----

    /// <summary>Lets the player choose this cell for the specific hint, which reveals a single letter.</summary>
    public void EnterSpecificStatus()
    {
        CanBePicked = true;
        if (!selectionFrame.IsInUse) ShowAt(selectionFrame.Allocate(), Node, Node.WorldPosition);
    }

    public void ExitSpecificHintStatus()
    {
        CanBePicked = false;
        selectionFrame.Recycle();
    }

    /// <summary>Handles a tap: chooses the cell for a hint, or opens the dictionary with the found words that share the cell.</summary>
    public void OnClick()
    {
        if (CanBePicked)
        {
            if (Data.LevelData.CurrentAbsLevel == DueTutorial.SpecificHintLevel)
                EventDispatcher.TriggerEvent(GlobalEvents.SelectACell);
            Game.Parts.Hints.specificHint.SpecificHintSelect(this);
            return;
        }
        if (Game.Parts.Hints.specificHint.isActive) return;
        KeelLog.Log.Info(letterText.Text);
        var words = Game.wordList.Where(word => word.hasFind && word.cellList.Contains(this)).Select(static word => word.Answer).ToList();
        foreach (var word in words) KeelLog.Log.Info("find word " + word);
        if (words.Count > 0) DictionaryDialog.Open(DialogType.DictionaryDialog, words);
    }

    protected override void OnCreate()
    {
        if (DevelopmentOnly.LettersShown) ShowAnswerToTester();
        EventDispatcher.AddEventListener(GlobalEvents.PassLevelItemShake, PlayExitAnimation);
    }

    // ---- helpers ----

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

    /// <summary>Shows an effect or a flying coin at a position, scaled to the cell's size.</summary>
    private void ShowAt(Node effect, Node parent, Vec2 worldPosition)
    {
        parent.Add(effect);
        effect.Scale = Vec2.One * (_cellSize / CellEffects.CellSide);
        effect.WorldPosition = worldPosition;
        effect.Active = true;
    }
}
