namespace Quillet.Game;

/// <summary>Stores a callback that can be taken only once: by the caller, or after a timeout by <c>onTimeOut</c>.</summary>
public sealed class TimeOutCallback<T> where T : class
{
    private T? callback;

    public TimeOutCallback(float time, T callback, Action<T> onTimeOut)
    {
        this.callback = callback;
        new Sequence().Insert(time, () =>
        {
            if (Callback is { } unused) onTimeOut(unused);
        });
    }

    /// <summary>Returns the callback at the first call, and null from then on.</summary>
    public T? Callback
    {
        get
        {
            var result = callback;
            callback = null;
            return result;
        }
    }
}
