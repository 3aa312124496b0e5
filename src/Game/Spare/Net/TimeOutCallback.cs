namespace Quillet.Game;

/// <summary>Stores a callback that can be taken only once: by the caller, or after a timeout by <c>onTimeOut</c>.</summary>
public sealed class TimeOutCallback<T> where T : class
{
    private T? callback;

    /// <param name="timeout">In seconds.</param>
    public TimeOutCallback(float timeout, T callback, Action<T> onTimeOut)
    {
        this.callback = callback;
        new Sequence().Insert(timeout, () =>
        {
            if (TakeCallback() is { } unusedCallback) onTimeOut(unusedCallback);
        });
    }

    /// <summary>Returns the callback at the first call, and null from then on.</summary>
    public T? TakeCallback()
    {
        var result = callback;
        callback = null;
        return result;
    }
}
