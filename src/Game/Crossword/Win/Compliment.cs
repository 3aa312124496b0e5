namespace Quillet.Game;

/// <summary>
/// Praises the player for combos. The praise covers the word preview, so it disappears when the player begins the next word. Two objects take turns to
/// show the praise, so that one can still fade out while the other appears.
/// </summary>
public sealed class Compliment : Component
{
    private const int MaxPoints = 6;

    private readonly List<complimentPack> freePacks = [];

    public complimentPack? CurrentPack { get; private set; }

    // The points of a combo fly to scoreFlowerTrans. During the flight, they are children of addScoreParentTrans.
    public required ScorePack ScorePack { get; init; }
    public required Node PointsTarget { get; init; }
    public required Node FlyLayer { get; init; }
    public Func<AddScoreSprite> CreatePoints { get; init; } = AddScoreSprite.Create;

    public static Compliment Create(ScorePack scorePack, Node flyLayer)
    {
        var compliment = new Compliment { ScorePack = scorePack, PointsTarget = scorePack.Node, FlyLayer = flyLayer };
        var node = new Node("Compliment") { IgnoresPointer = true, Components = [compliment] };
        foreach (var pack in new[] { complimentPack.Create(), complimentPack.Create() })
        {
            compliment.freePacks.Add(pack);
            node.Add(pack.Node);
        }
        return compliment;
    }

    /// <param name="wordCount">The number of words in the combo.</param>
    public void Show(int wordCount)
    {
        if (freePacks.Count == 0) return;
        if (CurrentPack is not null)
        {
            CurrentPack.ResetComppack();
            freePacks.Add(CurrentPack);
        }
        CurrentPack = freePacks[0];
        freePacks.RemoveAt(0);
        CurrentPack.Show(wordCount);
    }

    /// <summary>Lets the points of a combo fly to the score, where they are added.</summary>
    public void FlyPointsToScore(int wordCount)
    {
        if (!PlayMode.Current.ShowsComboPoints) return;
        var flight = CreatePoints();
        FlyLayer.Add(flight.Node);
        MidItemJudgment.instance?.activeAddScoreSprite.Add(flight);
        flight.After(0.8f, () =>
        {
            Sound.instance?.Play(Sound.Others.AddScore, 1);
            flight.AddScoreFlyAnimation(Math.Min(wordCount - 1, MaxPoints), PointsTarget, ScorePack, 51.2f, 12.8f);
        });
    }

    protected override void OnUpdate()
    {
        if (Stage.Input.WasPointerPressed) CurrentPack?.HideWord();
    }
}
