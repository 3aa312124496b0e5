using Quillet.Game.SideGames;

namespace Quillet.Desktop.Robots;

// Waits until the game has finished reacting to a press.
internal sealed partial class CrawlRobot
{
    /// <summary>The game counts as idle if nothing has been moving or loading for this many seconds.</summary>
    private const float IdleDuration = 0.5f;

    /// <summary>If the game stays busy for longer than this after a press, the robot reports a mistake. In seconds.</summary>
    private const float MaxBusyDuration = 20;

    /// <summary>
    /// Waits until the player could continue: nothing is opening or closing, no response is pending, and the input isn't locked. Decorations may still move.
    /// </summary>
    /// <param name="inventory">If set, records each change of what the player owns while the robot waits.</param>
    private IEnumerator<Wait> WaitUntilIdle(InventoryTracker? inventory = null)
    {
        var start = Stage.Clock.RealTime;
        var lastBusyTime = start;
        while (Stage.Clock.RealTime - lastBusyTime < IdleDuration)
        {
            inventory?.Update();
            var waitDuration = Stage.Clock.RealTime - start;
            // Wait for pending responses. If one arrived after the next press, its effect would be attributed to that press.
            if (Stage.Web.HasPendingRequests && waitDuration < MaxBusyDuration) lastBusyTime = Stage.Clock.RealTime;
            if (FindBusyReason() is { } reason)
            {
                lastBusyTime = Stage.Clock.RealTime;
                // The service and background threads don't speed up with the game, so pause for some real time.
                if (waitDuration > 2) Thread.Sleep(2);
                var maxDuration = CurrentDialog is WaitDialog ? MaxOpenDuration : MaxBusyDuration;
                if (waitDuration > maxDuration)
                {
                    if (IsStuck()) HandleFault($"after {MaxBusyDuration} seconds still {reason}");
                    yield break;
                }
            }
            yield return Wait.Frame;
        }
    }

    /// <summary>
    /// Whether nothing can be pressed. Otherwise, the game may only be waiting for the player, for example to open a letter on a map.
    /// </summary>
    private bool IsStuck() => Stage.Input.IsLocked || finder.FindReachable().Count == 0;

    /// <summary>Returns what the game is busy with, or null if the player can continue.</summary>
    private static string? FindBusyReason()
    {
        if (Stage.Input.IsLocked) return $"locked: {string.Join(", ", Stage.Input.LockReasons)}";
        if (IsCurtainClosed) return "behind the curtain";
        if (CurrentDialog is { isAnimPlaying: true } dialog) return $"{dialog.GetType().Name} comes";
        if (PageManager.Instance?.Current is { isOpened: false } page) return $"{page.pageConfig.Name} comes";
        if (CurrentDialog is WaitDialog) return "waiting";
        if (CurrentDialog is null && Stage.World.FindDeep("Mask") is { Touchable: true } and not Button) return "under a mask";
        return StaticUI.Instance.isDialogInClosing ? "a dialog goes" : null;
    }
}
