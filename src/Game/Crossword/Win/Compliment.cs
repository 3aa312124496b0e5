namespace Quillet.Game;

/// <summary>Praises a row of found words over the board. Its few packs take turns, so that one can leave while the next comes.</summary>
public sealed class Compliment : Component
{
    private readonly List<complimentPack> complimentPackList = [];

    public complimentPack? currentPack { get; private set; }

    /// <summary>Lies over the board and lets the pointer through.</summary>
    public static Compliment Make()
    {
        var compliment = new Compliment();
        var node = new Node("Compliment") { TouchThrough = true, Components = [compliment] };
        foreach (var pack in new[] { complimentPack.Make(), complimentPack.Make() })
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
}
