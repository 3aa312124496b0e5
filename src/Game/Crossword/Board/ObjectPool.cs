namespace Quillet.Game;

/// <summary>Pools the cells, letters and effects of a play scene. Objects that aren't in use are inactive children of this node.</summary>
public sealed class ObjectPool : Component
{
    public const string coinTag = "coin";

    /// <summary>The node name of plain pigs in postcard levels. Golden pigs have another name.</summary>
    public const string PlainPigName = "Cell_Pigs(Clone)";

    private const string SelectionFrameName = "SpecificNormalEffect(Clone)";

    /// <summary>The pool of the open play scene.</summary>
    public static ObjectPool instance => SceneComponents.Find<ObjectPool>()!;

    // Factories for the pooled objects.
    public required Func<Cell> cellPrefab { get; init; }
    public required Func<PanLetter> panLetterPrefab { get; init; }
    public Func<Node> HintDownEffect { get; init; } = CellEffects.CreatePuff;
    public Func<Node> HintFlyTrailEffect { get; init; } = CellEffects.CreateTrail;
    public Func<Node> MultiHintDownEffect { get; init; } = CellEffects.CreateSplash;
    public Func<Node> MultiHintEffect { get; init; } = CellEffects.CreateSparklingTrail;
    public Func<Node> SpecificNormalEffect { get; init; } = () => CellEffects.CreateSelectionFrame(SelectionFrameName);
    public Func<Node> SpecificSelectEffect { get; init; } = CellEffects.CreateSplash;
    public Func<Node> CellAnswerImage { get; init; } = CellEffects.CreateTile;
    public Func<Node> LastWordImage { get; init; } = CellEffects.CreateLastWordHighlight;
    public Func<Node> ButterflyLastWordImage { get; init; } = CellEffects.CreateLastWordHighlight;
    public Func<Node> CellCoinImage { get; init; } = () => CellEffects.CreateCoin(coinTag);
    public Func<Node> m_bonusObj { get; init; } = TextPreview.CreateFlyingWord;
    public Func<Node> m_topPanelObj { get; init; } = BonusToast.Create;
    public Func<Node> BeeFly { get; init; } = BeeMgr.CreateBee;

    /// <summary>Only set in postcard levels.</summary>
    public Func<GoldPig>? m_goldPigObj { get; set; }

    public Func<GoldPig>? m_goldPigGoldObj { get; set; }

    public SimpleObjectPool<Cell> cellPool { get; private set; } = null!;
    public SimpleObjectPool<PanLetter> panLetterPool { get; private set; } = null!;
    public SimpleObjectPool<Node> HintDownEffectPool { get; private set; } = null!;
    public SimpleObjectPool<Node> HintFlyTrailEffectPool { get; private set; } = null!;
    public SimpleObjectPool<Node> MultiHintDownEffectPool { get; private set; } = null!;
    public SimpleObjectPool<Node> MultiHintEffectPool { get; private set; } = null!;
    public SimpleObjectPool<Node> SpecificNormalEffectPool { get; private set; } = null!;
    public SimpleObjectPool<Node> SpecificSelectEffectPool { get; private set; } = null!;
    public SimpleObjectPool<Node> CellAnswerImagePool { get; private set; } = null!;
    public SimpleObjectPool<Node> LastWordImagePool { get; private set; } = null!;
    public SimpleObjectPool<Node> ButterflyLastWordImagePool { get; private set; } = null!;
    public SimpleObjectPool<Node> CellCoinImagePool { get; private set; } = null!;
    public SimpleObjectPool<Node> m_bonusGameObjectPool { get; private set; } = null!;
    public SimpleObjectPool<Node> m_toppanelPool { get; private set; } = null!;
    public SimpleObjectPool<GoldPig>? GoldPigPool { get; private set; }
    public SimpleObjectPool<GoldPig>? GoldPigGoldPool { get; private set; }
    public SimpleObjectPool<Node> BeeFlyPool { get; private set; } = null!;

    /// <summary>Creates the pools, with enough objects in them to start the first level quickly.</summary>
    public void InitPool()
    {
        cellPool = CreateComponentPool(cellPrefab, 5);
        panLetterPool = CreateComponentPool(panLetterPrefab, 3);
        HintDownEffectPool = CreateNodePool(HintDownEffect, 2);
        HintFlyTrailEffectPool = CreateNodePool(HintFlyTrailEffect, 2);
        MultiHintDownEffectPool = CreateNodePool(MultiHintDownEffect, 2);
        MultiHintEffectPool = CreateNodePool(MultiHintEffect, 2);
        SpecificNormalEffectPool = CreateNodePool(SpecificNormalEffect, 2);
        SpecificSelectEffectPool = CreateNodePool(SpecificSelectEffect, 2);
        CellAnswerImagePool = CreateNodePool(CellAnswerImage, 15);
        LastWordImagePool = CreateNodePool(LastWordImage, 0);
        ButterflyLastWordImagePool = CreateNodePool(ButterflyLastWordImage, 0);
        CellCoinImagePool = CreateNodePool(CellCoinImage, 1);
        m_bonusGameObjectPool = CreateNodePool(m_bonusObj, 0);
        m_toppanelPool = CreateNodePool(m_topPanelObj, 0);
        if (m_goldPigObj is not null) GoldPigPool = CreateComponentPool(m_goldPigObj, 1);
        if (m_goldPigGoldObj is not null) GoldPigGoldPool = CreateComponentPool(m_goldPigGoldObj, 1);
        BeeFlyPool = CreateNodePool(BeeFly, 3);
    }

    public Node? AllocateGameobject(string aTag) => aTag == coinTag ? CellCoinImagePool.Allocate() : null;

    /// <summary>Returns a node from <see cref="AllocateGameobject"/> to its pool. Other nodes are ignored.</summary>
    public void RecycleGameObj(Node aObj)
    {
        if (aObj.Name == coinTag) CellCoinImagePool.Recycle(aObj);
    }

    public void ResetNode(Node obj)
    {
        obj.KillTweens();
        obj.Active = false;
        Node.Add(obj);
    }

    public void ResetComponent(Component behaviour)
    {
        if (behaviour is Cell) behaviour.Node.Find(SelectionFrameName)?.DestroyNow();
        ResetNode(behaviour.Node);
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
