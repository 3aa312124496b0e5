namespace Quillet.Game;

/// <summary>
/// Shows praise for combos. It covers the word preview, so it disappears when the player begins the next word. Two <see cref="complimentPack"/>s
/// are used in turn, so that one can fade out while the other appears.
/// </summary>
public sealed class Compliment : Component
{
    private const int MaxPoints = 6;

    /// <summary>Seconds before the points of a combo start to fly.</summary>
    private const float PointsDelay = 0.8f;

    private readonly Queue<complimentPack> freePacks = [];

    public complimentPack? CurrentPack { get; private set; }

    /// <summary>The star beside the score. The points of a combo fly to it.</summary>
    public required ScorePack ScorePack { get; init; }

    /// <summary>The layer for flying points.</summary>
    public required Node FlyLayer { get; init; }

    public static Compliment Create(ScorePack scorePack, Node flyLayer)
    {
        var compliment = new Compliment { ScorePack = scorePack, FlyLayer = flyLayer };
        var node = new Node("Compliment") { IgnoresPointer = true, Components = [compliment] };
        foreach (var pack in new[] { complimentPack.Create(), complimentPack.Create() })
        {
            compliment.freePacks.Enqueue(pack);
            node.Add(pack.Node);
        }
        return compliment;
    }

    /// <summary>Shows the praise for a combo.</summary>
    /// <param name="wordCount">The number of words in the combo.</param>
    public void Show(int wordCount)
    {
        if (CurrentPack is not null)
        {
            CurrentPack.ResetComppack();
            freePacks.Enqueue(CurrentPack);
        }
        CurrentPack = freePacks.Dequeue();
        CurrentPack.Show(wordCount);
    }

    /// <summary>Lets the points of a combo fly to the score, and adds them there.</summary>
    public void FlyPointsToScore(int wordCount)
    {
        if (!PlayMode.Current.ShowsComboPoints) return;
        var points = AddScoreSprite.Create();
        FlyLayer.Add(points.Node);
        MidItemJudgment.Instance?.activeAddScoreSprite.Add(points);
        points.After(PointsDelay, () =>
        {
            Sound.Instance?.Play(Sound.Others.AddScore, 1);
            points.AddScoreFlyAnimation(Math.Min(wordCount - 1, MaxPoints), ScorePack.Node, ScorePack, finalRise: 51.2f, swellRise: 12.8f);
        });
    }

    protected override void OnUpdate()
    {
        if (Stage.Input.WasPointerPressed) CurrentPack?.HideWord();
    }
}
