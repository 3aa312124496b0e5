namespace Quillet.Game;

/// <summary>Keeps a callback for whoever is first: the one who asks for it, or what happens if nobody has asked in time.</summary>
public sealed class TimeOutCallback<T> where T : class
{
    private T? callback;

    public TimeOutCallback(float time, T callback, Action<T> onTimeOut)
    {
        this.callback = callback;
        new Sequence().Insert(time, () =>
        {
            if (Callback is { } late) onTimeOut(late);
        });
    }

    /// <summary>None once it was handed out.</summary>
    public T? Callback
    {
        get
        {
            var kept = callback;
            callback = null;
            return kept;
        }
    }
}
