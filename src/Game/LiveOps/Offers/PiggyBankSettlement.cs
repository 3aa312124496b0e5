namespace Quillet.Game;

/// <summary>
/// Puts the coins for a win into the coin jar and shows the jar, before the win is celebrated: <c>settlement.Begin(isNewestLevel, points, Celebrate)</c>.
/// The callback is called when all dialogs are closed, whether the player has bought the jar or not.
/// </summary>
public sealed class PiggyBankSettlement : Component
{
    private Action? finishedCallback;

    private static PiggyBankData Jar => Data.PiggyBankData;

    /// <param name="isNewestLevel">Whether the level was the newest one, or one of the tournament.</param>
    /// <param name="points">The points of the win.</param>
    /// <param name="onFinished">Called once; immediately if the win puts no coins into the jar.</param>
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

    /// <summary>Calls the callback, if that hasn't happened yet.</summary>
    public void Finish()
    {
        var callback = finishedCallback;
        finishedCallback = null;
        callback?.Invoke();
    }

    /// <summary>Called when the player has left the win screen in another way. The callback isn't called any more.</summary>
    public void DropCallback() => finishedCallback = null;

    protected override void OnCreate() => EventDispatcher.AddEventListener(GlobalEvents.PiggyBankFinish, Finish);

    /// <summary>Waits until no dialog is open. A dialog that replaces another one opens in the same frame.</summary>
    private static IEnumerator<Wait> WaitForDialogs()
    {
        do yield return Wait.Frame;
        while (PurchaserManager.IsBuying || DialogController.Instance?.IsDialogShowing() == true);
        EventDispatcher.TriggerEvent(GlobalEvents.PiggyBankFinish);
    }
}
