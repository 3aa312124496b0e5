namespace Quillet.Game.SideGames;

/// <summary>Keeps the pointer from the pages while one changes. It counts, so that several can ask at once, and lets go with its scene.</summary>
public sealed class InputLockManager : Component
{
    private int mLockTimes;
    private IDisposable? held;

    public void Lock() => Count(1, "Lock");
    public void UnLock() => Count(-1, "Unlock");

    /// <summary>Locked until the token is disposed.</summary>
    public IDisposable AcquireLock()
    {
        Lock();
        return new Token(this);
    }

    protected override void OnDestroy() => held?.Dispose();

    private void Count(int more, string what)
    {
        mLockTimes += more;
        KeelLog.Log.Info($"--- {what} --- FrameCount: {Stage.Clock.Frame}  Lock Count: {mLockTimes}");
        if (mLockTimes > 0) held ??= Stage.Input.LockPointer("a page changes");
        else
        {
            held?.Dispose();
            held = null;
        }
    }

    private sealed class Token(InputLockManager locks) : IDisposable
    {
        private bool done;

        public void Dispose()
        {
            if (done || locks.Destroyed) return;
            done = true;
            locks.UnLock();
        }
    }
}
