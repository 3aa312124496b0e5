namespace Quillet.Game;

/// <summary>
/// Lets the piggy bank have its say before the party of a win: <c>settlement.Begin(newest, points, Celebrate)</c>. The coins are in
/// the jar at once; what follows comes when the last dialog of it has gone, whatever way the player took.
/// </summary>
public sealed class PiggyBankSettlement : Component
{
    private Action? then;

    private static PiggyBankData Jar => Data.PiggyBankData;

    /// <param name="newest">Whether the level was the newest one, or one of the tournament.</param>
    /// <param name="points">What it has brought.</param>
    /// <param name="then">Called once, and at once if there is nothing to settle.</param>
    public void Begin(bool newest, int points, Action then)
    {
        this.then = then;
        if (!Jar.ShouldSettle(newest)) Finish();
        else
        {
            DialogController.instance?.ShowDialog(DialogType.PiggyBankAccountDialog, DialogShow.REPLACE_CURRENT,
                new DialogParams().putExtraObject(nameof(Settlement), Jar.Settle(points)));
            StartCoroutine(Watch());
        }
    }

    /// <summary>The settlement is over, or nobody waits for it any more.</summary>
    public void Finish()
    {
        var next = then;
        then = null;
        next?.Invoke();
    }

    /// <summary>The way on was taken already.</summary>
    public void ClearCallback() => then = null;

    protected override void OnCreate() => EventDispatcher.AddEventListener(GlobalEvents.PiggyBankFinish, Finish);

    /// <summary>One dialog leads to the next without a pause. When there is none any more, whoever was last has settled.</summary>
    private static IEnumerator<Wait> Watch()
    {
        do yield return Wait.Frame;
        while (PurchaserManager.IsBuying || DialogController.instance is { } dialogs && dialogs.IsDialogShowing());
        EventDispatcher.TriggerEvent(GlobalEvents.PiggyBankFinish);
    }
}
