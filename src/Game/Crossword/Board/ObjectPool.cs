namespace Quillet.Game;

/// <summary>What a play screen shows again and again: cells, letters and effects. Free ones wait below this node, hidden.</summary>
public sealed class ObjectPool : Component
{
    public const string coinTag = "coin";
    /// <summary>The name of the postcard event's plain pigs; others are golden.</summary>
    public const string PlainPigName = "Cell_Pigs(Clone)";
    private const string PickMark = "SpecificNormalEffect(Clone)";

    /// <summary>That of the open play screen.</summary>
    public static ObjectPool instance => SceneComponents.Find<ObjectPool>()!;

    // The templates
    public required Func<Cell> cellPrefab { get; init; }
    public required Func<PanLetter> panLetterPrefab { get; init; }
    public Func<Node> HintDownEffect { get; init; } = CellEffects.CreatePuff;
    public Func<Node> HintFlyTrailEffect { get; init; } = CellEffects.CreateTrail;
    public Func<Node> MultiHintDownEffect { get; init; } = CellEffects.CreateSplash;
    public Func<Node> MultiHintEffect { get; init; } = CellEffects.CreateSparklingTrail;
    public Func<Node> SpecificNormalEffect { get; init; } = () => CellEffects.CreateSelectionFrame(PickMark);
    public Func<Node> SpecificSelectEffect { get; init; } = CellEffects.CreateSplash;
    public Func<Node> CellAnswerImage { get; init; } = CellEffects.CreateTile;
    public Func<Node> LastWordImage { get; init; } = CellEffects.CreateLastWordHighlight;
    public Func<Node> ButterflyLastWordImage { get; init; } = CellEffects.CreateLastWordHighlight;
    public Func<Node> CellCoinImage { get; init; } = () => CellEffects.CreateCoin(coinTag);
    public Func<Node> m_bonusObj { get; init; } = TextPreview.CreateFlyingWord;
    public Func<Node> m_topPanelObj { get; init; } = BonusToast.Create;
    public Func<Node> BeeFly { get; init; } = BeeMgr.CreateBee;
    /// <summary>Only the postcard event has pigs.</summary>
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

    /// <summary>Makes what the first level needs, so that laying it out doesn't have to.</summary>
    public void InitPool()
    {
        cellPool = Behaviours(cellPrefab, 5);
        panLetterPool = Behaviours(panLetterPrefab, 3);
        HintDownEffectPool = Objects(HintDownEffect, 2);
        HintFlyTrailEffectPool = Objects(HintFlyTrailEffect, 2);
        MultiHintDownEffectPool = Objects(MultiHintDownEffect, 2);
        MultiHintEffectPool = Objects(MultiHintEffect, 2);
        SpecificNormalEffectPool = Objects(SpecificNormalEffect, 2);
        SpecificSelectEffectPool = Objects(SpecificSelectEffect, 2);
        CellAnswerImagePool = Objects(CellAnswerImage, 15);
        LastWordImagePool = Objects(LastWordImage, 0);
        ButterflyLastWordImagePool = Objects(ButterflyLastWordImage, 0);
        CellCoinImagePool = Objects(CellCoinImage, 1);
        m_bonusGameObjectPool = Objects(m_bonusObj, 0);
        m_toppanelPool = Objects(m_topPanelObj, 0);
        if (m_goldPigObj is not null) GoldPigPool = Behaviours(m_goldPigObj, 1);
        if (m_goldPigGoldObj is not null) GoldPigGoldPool = Behaviours(m_goldPigGoldObj, 1);
        BeeFlyPool = Objects(BeeFly, 3);
    }

    public Node? AllocateGameobject(string aTag) => aTag == coinTag ? CellCoinImagePool.Allocate() : null;

    /// <summary>Takes back what <see cref="AllocateGameobject"/> gave, and nothing else.</summary>
    public void RecycleGameObj(Node aObj)
    {
        if (aObj.Name == coinTag) CellCoinImagePool.Recycle(aObj);
    }

    public void EffectReset(Node obj)
    {
        obj.KillTweens();
        obj.Active = false;
        Node.Add(obj);
    }

    public void BehaviourReset(Component behaviour)
    {
        if (behaviour is Cell) behaviour.Node.Find(PickMark)?.DestroyNow();
        EffectReset(behaviour.Node);
    }

    private SimpleObjectPool<T> Behaviours<T>(Func<T> template, int count) where T : Component =>
        new(() => Hidden(template(), static made => made.Node), BehaviourReset, count);

    private SimpleObjectPool<Node> Objects(Func<Node> template, int count) => new(() => Hidden(template(), static made => made), EffectReset, count);

    private T Hidden<T>(T made, Func<T, Node> nodeOf)
    {
        var node = nodeOf(made);
        node.Active = false;
        Node.Add(node);
        return made;
    }
}
