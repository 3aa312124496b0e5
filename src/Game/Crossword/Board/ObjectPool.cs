namespace Quillet.Game;

/// <summary>Reuses the cells, letters and effects of a level's scene. Objects that aren't in use are inactive children of this node.</summary>
public sealed partial class ObjectPool : Component
{
    public const string coinTag = "coin";

    /// <summary>The node name of ordinary pigs in postcard levels. Golden pigs have another name.</summary>
    public const string PlainPigName = "Cell_Pigs(Clone)";

    private const string SelectionFrameName = "SpecificNormalEffect(Clone)";

    private SimpleObjectPool<Node> coinPool = null!;

    /// <summary>The object pool of the level's scene that is open.</summary>
    public static ObjectPool Instance => SceneComponents.Find<ObjectPool>()!;

    // These functions create the cells and letters for the pools.
    public required Func<Cell> cellPrefab { get; init; }
    public required Func<PanLetter> panLetterPrefab { get; init; }

    // These functions create the ordinary and the golden pigs for the pools. Only set in postcard levels.
    public Func<GoldPig>? m_goldPigObj { get; set; }
    public Func<GoldPig>? m_goldPigGoldObj { get; set; }

    /// <summary>The squares of the board.</summary>
    public SimpleObjectPool<Cell> cellPool { get; private set; } = null!;

    /// <summary>The letters of the wheel.</summary>
    public SimpleObjectPool<PanLetter> panLetterPool { get; private set; } = null!;

    // Particle effects for a letter that a hint reveals: for its landing and for its flight. The multi hint has its own effects.
    public SimpleObjectPool<Node> HintDownEffectPool { get; private set; } = null!;
    public SimpleObjectPool<Node> HintFlyTrailEffectPool { get; private set; } = null!;
    public SimpleObjectPool<Node> MultiHintDownEffectPool { get; private set; } = null!;
    public SimpleObjectPool<Node> MultiHintEffectPool { get; private set; } = null!;

    /// <summary>Frames around the cells that the player can choose for a hint.</summary>
    public SimpleObjectPool<Node> SpecificNormalEffectPool { get; private set; } = null!;

    /// <summary>Coloured tiles behind found letters.</summary>
    public SimpleObjectPool<Node> CellAnswerImagePool { get; private set; } = null!;

    // Highlights of cells: for the last missing word, and for the whole board in modes with butterflies.
    public SimpleObjectPool<Node> LastWordImagePool { get; private set; } = null!;
    public SimpleObjectPool<Node> ButterflyLastWordImagePool { get; private set; } = null!;

    /// <summary>The words that fly to the counter of bonus words.</summary>
    public SimpleObjectPool<Node> m_bonusGameObjectPool { get; private set; } = null!;

    /// <summary>Banners that tell the player why a bonus word doesn't count.</summary>
    public SimpleObjectPool<Node> m_toppanelPool { get; private set; } = null!;

    public SimpleObjectPool<GoldPig>? GoldPigPool { get; private set; }
    public SimpleObjectPool<GoldPig>? GoldPigGoldPool { get; private set; }
    public SimpleObjectPool<Node> BeeFlyPool { get; private set; } = null!;

    /// <summary>Creates the pools and fills them with enough objects to start the first level quickly.</summary>
    public void InitPool()
    {
        cellPool = CreateComponentPool(cellPrefab, 5);
        panLetterPool = CreateComponentPool(panLetterPrefab, 3);
        HintDownEffectPool = CreateNodePool(CellEffects.CreatePuff, 2);
        HintFlyTrailEffectPool = CreateNodePool(CellEffects.CreateTrail, 2);
        MultiHintDownEffectPool = CreateNodePool(CellEffects.CreateSplash, 2);
        MultiHintEffectPool = CreateNodePool(CellEffects.CreateSparklingTrail, 2);
        SpecificNormalEffectPool = CreateNodePool(static () => CellEffects.CreateSelectionFrame(SelectionFrameName), 2);
        CellAnswerImagePool = CreateNodePool(CellEffects.CreateTile, 15);
        LastWordImagePool = CreateNodePool(CellEffects.CreateLastWordHighlight, 0);
        ButterflyLastWordImagePool = CreateNodePool(CellEffects.CreateLastWordHighlight, 0);
        coinPool = CreateNodePool(static () => CellEffects.CreateCoin(coinTag), 1);
        m_bonusGameObjectPool = CreateNodePool(TextPreview.CreateFlyingWord, 0);
        m_toppanelPool = CreateNodePool(BonusToast.Create, 0);
        if (m_goldPigObj is not null) GoldPigPool = CreateComponentPool(m_goldPigObj, 1);
        if (m_goldPigGoldObj is not null) GoldPigGoldPool = CreateComponentPool(m_goldPigGoldObj, 1);
        BeeFlyPool = CreateNodePool(BeeMgr.CreateBee, 3);
    }

    /// <summary>Takes a coin from its pool if the tag is <see cref="coinTag"/>. Returns null for all other tags.</summary>
    public Node? AllocateGameobject(string tag) => tag == coinTag ? coinPool.Allocate() : null;

    /// <summary>Returns a node from <see cref="AllocateGameobject"/> to its pool. Other nodes are ignored.</summary>
    public void RecycleGameObj(Node node)
    {
        if (node.Name == coinTag) coinPool.Recycle(node);
    }

    /// <summary>Stops the animations of an object that was returned to its pool, and makes it an inactive child of this node.</summary>
    private void ResetNode(Node node)
    {
        node.KillTweens();
        AddInactive(node);
    }

    private void ResetComponent(Component component)
    {
        if (component is Cell) component.Node.Find(SelectionFrameName)?.DestroyNow();
        ResetNode(component.Node);
    }

    private SimpleObjectPool<T> CreateComponentPool<T>(Func<T> factory, int initialCount) where T : Component => new(() =>
    {
        var component = factory();
        AddInactive(component.Node);
        return component;
    }, ResetComponent, initialCount);

    private SimpleObjectPool<Node> CreateNodePool(Func<Node> factory, int initialCount) => new(() =>
    {
        var node = factory();
        AddInactive(node);
        return node;
    }, ResetNode, initialCount);

    private void AddInactive(Node node)
    {
        node.Active = false;
        Node.Add(node);
    }
}
