namespace Quillet.Game;

/// <summary>
/// The income from the ads that the player has seen, for <see cref="UserTrackManager"/>. The object is stored, so the names of the fields can't change.
/// </summary>
internal sealed class AdIncome
{
    public int type = 11;
    public long occurTime;
    public List<EcpmProgress> ecpmProgresses = [];

    /// <summary>Returns the progress towards a target income. Creates it if it doesn't exist yet.</summary>
    public EcpmProgress GetProgress(int target)
    {
        if (ecpmProgresses.Find(progress => progress.target == target) is { } existing) return existing;
        var progress = new EcpmProgress { target = target };
        ecpmProgresses.Add(progress);
        return progress;
    }
}

internal sealed class EcpmProgress
{
    public float target, cur;
}
