using System.Globalization;

namespace Quillet.Game;

/// <summary>Before the party the piggy bank may have its say.</summary>
public sealed partial class NewWinDialog
{
    /// <summary>Seconds without any dialog after which nobody can still be settling.</summary>
    private const float Silence = 0.5f;

    private bool settling;

    /// <summary>The settlement is over, or there was none.</summary>
    public void OnPiggyBankFinish()
    {
        if (!settling) return;
        settling = false;
        Begin();
    }

    /// <summary>Whether the piggy bank is to be settled now.</summary>
    public bool IsPlayPiggyBankAnimation()
    {
        var bank = Data.PiggyBankData;
        if (!isLastLevel || Data.BusinessData.ConfigData.IapStore is not { } store) return false;
        var offers = bank.ShowingIapList is { Count: > 0 } shown ? shown : store.GetPiggyBankIapItem(bank.Level);
        if (offers.Count == 0 || !TryRead(offers[0].piggybankadjustcoins, out var adjust) || !TryRead(offers[0].piggybanklimitcoins, out var limit))
            return false;
        if (bank.GetCurrentState(adjust, limit) != PiggyBankData.State.Full || offers[0].settlementinterval == "") return bank.IsActive;

        // A full one comes again after more and more levels.
        var intervals = offers[0].settlementinterval.Split(',');
        return TryRead(intervals[Math.Clamp(bank.FullPopuptimes - 1, 0, intervals.Length - 1)], out var levels)
            && bank.IsActive && Data.LevelData.CurrentAbsLevel - bank.AccountAnimationLevel >= levels;
    }

    private void Settle()
    {
        settling = true;
        if (DialogController.instance is { } dialogs && IsPlayPiggyBankAnimation())
        {
            Data.PiggyBankData.AccountAnimationLevel = Data.LevelData.CurrentAbsLevel;
            Data.PiggyBankData.FlowerScore = gained;
            Run(WaitForSettlement(dialogs));
            dialogs.ShowDialog(DialogType.PiggyBankAccountDialog, DialogShow.REPLACE_CURRENT);
        }
        else OnPiggyBankFinish();
    }

    /// <summary>Whoever closes the last dialog without a word ends the settlement too.</summary>
    private IEnumerator<Wait> WaitForSettlement(DialogController dialogs)
    {
        for (var silent = 0f; settling && silent < Silence; silent = dialogs.IsDialogShowing() ? 0 : silent + Stage.Clock.Delta) yield return Wait.Frame;
        OnPiggyBankFinish();
    }

    private static bool TryRead(string text, out int number) => int.TryParse(text, CultureInfo.InvariantCulture, out number);
}
