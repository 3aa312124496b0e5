using Quillet.Service;

namespace Quillet.Game;

/// <summary>
/// The player's e-mail address, which is theirs: nothing is kept or told before they confirm it, and they can take it back. With the
/// service in the game's own process it never leaves the computer.
/// </summary>
public sealed class EmailGatherManager : Component
{
    private const float ReportDelay = 5;
    private const int LeastCode = 2;

    private WaitDialog? wait;

    /// <summary>Empty if there is none.</summary>
    public string UserEmail => CPlayerPrefs.GetString(PrefKeys.UserInputEmail);

    private static EmailCodeConfig Config => Data.SourceData?.EmailCode ?? new();
    private static SaveEmailRequest Row(string email) => new(email, PlatformUtil.GetIDFA(), Data.BusinessData.PlayerCostMoney);

    public bool IsEnable() => Data.SourceData?.EmailCode is { Enable: true };
    public int GetRewardCoins() => Config.RewardCoins;

    /// <summary>A field for codes; before it the question for an address, where any mail can come.</summary>
    public void ShowPanel()
    {
        var asks = UserEmail == "" && !ServiceConnection.IsLocal;
        if (asks) ReportDataManager.MailCodePanelShow();
        DialogController.instance?.ShowDialog(asks ? DialogType.EmailGiftDialog : DialogType.EmailCodeDialog);
    }

    /// <summary>
    /// A level begins. At some the player is asked, once for each; where something else had the word, in the next one. Who plays alone
    /// gets no mail, and isn't asked.
    /// </summary>
    public void CheckToShowPanel()
    {
        if (!IsEnable() || UserEmail != "" || ServiceConnection.IsLocal) return;
        var level = Data.LevelData.CurrentAbsUnlockLevel;
        if (Config.Levels.Split(',').FirstOrDefault(text => int.TryParse(text, out var asked) && level - asked is 0 or 1) is not { } due) return;
        var key = PrefKeys.EmailAsked + due;
        if (CPlayerPrefs.GetBool(key, false)) return;
        CPlayerPrefs.SetBool(key, true);
        ShowPanel();
    }

    /// <summary>The player has confirmed it. Its coins come once.</summary>
    public void SetUserEmail(string email)
    {
        CPlayerPrefs.SetString(PrefKeys.UserInputEmail, email);
        if (!ServiceConnection.IsLocal) ServiceClient.Send<EmptyResponse>(CodePaths.SaveEmail, Row(email), static _ => { });
    }

    /// <param name="removed">Gets false if the service didn't answer; then all stays as it was.</param>
    public void RemoveUserEmail(Action<bool> removed)
    {
        if (ServiceConnection.IsLocal) Remove(new());
        else ServiceClient.Send<EmptyResponse>(CodePaths.ForgetEmail, new { }, Remove);

        void Remove(EmptyResponse? done)
        {
            if (done is not null) Forget();
            removed(done is not null);
        }
    }

    public void ReportGameStart()
    {
        if (UserEmail != "" && !ServiceConnection.IsLocal) ServiceClient.Send<EmptyResponse>(CodePaths.UpdateLogin, Row(UserEmail), static _ => { });
    }

    /// <summary>Its coins are the player's when they are told. Whoever enters a code again after a lost answer gets them then.</summary>
    public void GetCodeGift(string code, Action<int> doClaim, Action<string> onError)
    {
        if (code.Trim() is not { Length: >= LeastCode } entered)
        {
            onError("Please enter a code.");
            return;
        }
        var key = PrefKeys.CodeTicket + entered.ToUpperInvariant();
        if (!UPlayerPrefs.HasKey(key)) UPlayerPrefs.SetString(key, $"{Guid.NewGuid():N}");
        wait = wait.OrNull() ?? DialogController.instance?.GetDialog(DialogType.WaitDialog) as WaitDialog;
        wait?.StartWait(null);
        ServiceClient.Send<CodeClaimGiftResponse>(CodePaths.CheckCode, new CheckCodeRequest(entered, UPlayerPrefs.GetString(key)), answer =>
        {
            wait.OrNull()?.EndWait();
            if (answer is null) onError("No answer. Try again later.");
            else if (answer is { code: 200, data.number: > 0 and var coins })
            {
                UPlayerPrefs.DeleteKey(key);
                Prize.Give(PropStatisticsData.RewardLocation.code_exchange, new Prize(PrizeKind.Coins, coins));
                doClaim(coins);
            }
            else onError(answer.code == 200 || string.IsNullOrEmpty(answer.message)
                ? "This code doesn't work."
                : string.Concat(answer.message.Where(PlayerAppearance.IsAllowedInName)));
        });
    }

    /// <summary>So that the disk has nothing of it left.</summary>
    private static void Forget()
    {
        CPlayerPrefs.DeleteKey(PrefKeys.UserInputEmail);
        CPlayerPrefs.Save();
    }

    protected override void OnStart() => After(ReportDelay, ReportGameStart);
}
