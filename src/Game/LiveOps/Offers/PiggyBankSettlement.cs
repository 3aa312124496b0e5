namespace Quillet.Game;

/// <summary>
/// After a win, puts the earned coins into the coin jar and shows the jar. The callback of <see cref="Begin"/> then celebrates the win.
/// </summary>
public sealed class PiggyBankSettlement : Component
{
    private Action? finishedCallback;

    private static PiggyBankData Jar => Data.PiggyBankData;

    /// <param name="isNewestLevel">Whether the player has won the newest level, or a level of the tournament.</param>
    /// <param name="points">The player's points for the win.</param>
    /// <param name="onFinished">Called once, when all dialogs are closed. If the win puts no coins into the jar, it is called immediately.</param>
    public void Begin(bool isNewestLevel, int points, Action onFinished)
    {
        finishedCallback = onFinished;
        if (!Jar.ShouldSettle(isNewestLevel))
        {
            Finish();
            return;
        }
        DialogController.Instance?.ShowDialog(DialogType.PiggyBankAccountDialog, DialogShow.REPLACE_CURRENT,
            new DialogParams().putExtraObject(nameof(Settlement), Jar.Settle(points)));
        StartCoroutine(WaitForDialogs());
    }

    /// <summary>Calls the callback of <see cref="Begin"/>, unless it was already called.</summary>
    public void Finish()
    {
        var callback = finishedCallback;
        finishedCallback = null;
        callback?.Invoke();
    }

    /// <summary>Called when the player has already left the win screen. The callback of <see cref="Begin"/> is then no longer needed.</summary>
    public void DropCallback() => finishedCallback = null;

    protected override void OnCreate() => EventDispatcher.AddEventListener(GlobalEvents.PiggyBankFinish, Finish);

    /// <summary>
    /// Waits until no dialog is open. A change from one dialog to the next doesn't end the wait, because the next one opens in the same frame.
    /// </summary>
    private static IEnumerator<Wait> WaitForDialogs()
    {
        do yield return Wait.Frame;
        while (PurchaserManager.IsBuying || DialogController.Instance?.IsDialogShowing() == true);
        EventDispatcher.TriggerEvent(GlobalEvents.PiggyBankFinish);
    }
}
