namespace Quillet.Game.SideGames;

/// <summary>
/// Blocks clicks while pages open and close. Several locks can exist at once. Clicks work again when all of them are released, or when the scene ends.
/// </summary>
public sealed class InputLockManager : Component
{
    private int lockCount;
    private IDisposable? pointerLock;

    public void Lock() => ChangeCount(1, "Lock");
    public void UnLock() => ChangeCount(-1, "Unlock");

    /// <summary>Blocks clicks until the caller disposes the returned object.</summary>
    public IDisposable AcquireLock()
    {
        Lock();
        return new Token(this);
    }

    protected override void OnDestroy() => pointerLock?.Dispose();

    private void ChangeCount(int change, string action)
    {
        lockCount += change;
        KeelLog.Log.Info($"--- {action} --- FrameCount: {Stage.Clock.Frame}  Lock Count: {lockCount}");
        if (lockCount > 0) pointerLock ??= Stage.Input.LockPointer("a page changes");
        else
        {
            pointerLock?.Dispose();
            pointerLock = null;
        }
    }

    private sealed class Token(InputLockManager manager) : IDisposable
    {
        private bool isDisposed;

        public void Dispose()
        {
            if (isDisposed || manager.IsDestroyed) return;
            isDisposed = true;
            manager.UnLock();
        }
    }
}
