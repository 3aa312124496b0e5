namespace Quillet.Game.Bowl;

/// <summary>Calls functions after a delay. The time only passes when <see cref="Update"/> is called.</summary>
internal sealed class DelayedCalls
{
    private readonly List<(float Time, Action Call)> calls = [];

    /// <summary>The sum of all updates, in seconds. In simulations, this is faster than real time.</summary>
    private float time;

    public void Add(float delay, Action call) => calls.Add((time + delay, call));
    public void Clear() => calls.Clear();

    public void Update(float seconds)
    {
        time += seconds;
        for (var i = 0; i < calls.Count; i++)
        {
            if (calls[i].Time > time) continue;
            var call = calls[i].Call;
            calls.RemoveAt(i--);
            call();
        }
    }
}
