namespace Quillet.Game;

/// <summary>
/// Praises a row of found words, where the next word will stand while it is formed: it goes at the next press. Its few packs
/// take turns, so that one can leave while the next comes.
/// </summary>
public sealed class Compliment : Component
{
    private const int MostPoints = 6;

    private readonly List<complimentPack> complimentPackList = [];

    public complimentPack? currentPack { get; private set; }

    // Where points for a row fly, and below what.
    public required ScorePack scorePack { get; init; }
    public required Node scoreFlowerTrans { get; init; }
    public required Node addScoreParentTrans { get; init; }
    public Func<AddScoreSprite> addScoreSprite { get; init; } = AddScoreSprite.Create;

    public static Compliment Create(ScorePack scorePack, Node flyLayer)
    {
        var compliment = new Compliment { scorePack = scorePack, scoreFlowerTrans = scorePack.Node, addScoreParentTrans = flyLayer };
        var node = new Node("Compliment") { TouchThrough = true, Components = [compliment] };
        foreach (var pack in new[] { complimentPack.Create(), complimentPack.Create() })
        {
            compliment.complimentPackList.Add(pack);
            node.Add(pack.Node);
        }
        return compliment;
    }

    /// <param name="correctTimes">How many words the row has.</param>
    public void Show(int correctTimes)
    {
        if (complimentPackList.Count == 0) return;
        if (currentPack is not null)
        {
            currentPack.ResetComppack();
            complimentPackList.Add(currentPack);
        }
        currentPack = complimentPackList[0];
        complimentPackList.RemoveAt(0);
        currentPack.Show(correctTimes);
    }

    /// <summary>Lets the points of a row fly to the score, where they are added.</summary>
    public void showComboNum(int correcTimes)
    {
        if (!PlayMode.Current.ShowsComboPoints) return;
        var flight = addScoreSprite();
        addScoreParentTrans.Add(flight.Node);
        MidItemJudgment.instance?.activeAddScoreSprite.Add(flight);
        flight.After(0.8f, () =>
        {
            Sound.instance?.Play(Sound.Others.AddScore, 1);
            flight.AddScoreFlyAnimation(Math.Min(correcTimes - 1, MostPoints), scoreFlowerTrans, scorePack, 51.2f, 12.8f);
        });
    }

    protected override void OnUpdate()
    {
        if (Stage.Input.WasPointerPressed) currentPack?.HideWord();
    }
}
