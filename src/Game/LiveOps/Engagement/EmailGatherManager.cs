using Quillet.Service;

namespace Quillet.Game;

/// <summary>
/// Stores the player's e-mail address and redeems the bonus codes that the service sends to it. The address is only stored and sent after the player has
/// confirmed it.
/// </summary>
public sealed class EmailGatherManager : Component
{
    /// <summary>The game reports its start to the service after this number of seconds.</summary>
    private const float ReportDelay = 5;

    private const int MinCodeLength = 2;

    /// <summary>The status code of a successful response.</summary>
    private const int Success = 200;

    private WaitDialog? waitDialog;

    /// <summary>The player's e-mail address. Empty if there is none.</summary>
    public string UserEmail => CPlayerPrefs.GetString(PrefKeys.UserInputEmail);

    private static EmailCodeConfig Config => Data.SourceData?.EmailCode ?? new();

    /// <summary>Whether the service sends e-mails. It doesn't if it runs on the player's own computer.</summary>
    private static bool SendsEmails => !ServiceConnection.IsLocal;

    /// <summary>Returns whether the server offers bonus codes.</summary>
    public bool IsEnable() => Data.SourceData?.EmailCode is { Enable: true };

    /// <summary>Returns how many coins the player gets for entering an e-mail address.</summary>
    public int GetRewardCoins() => Config.RewardCoins;

    /// <summary>
    /// Opens the dialog in which the player enters bonus codes. If the service could send codes but has no e-mail address yet, asks for the address instead.
    /// </summary>
    public void ShowPanel()
    {
        var needsAddress = UserEmail == "" && SendsEmails;
        if (needsAddress) ReportDataManager.MailCodePanelShow();
        DialogController.Instance?.ShowDialog(needsAddress ? DialogType.EmailGiftDialog : DialogType.EmailCodeDialog);
    }

    /// <summary>
    /// Called when a level begins. Asks for the player's e-mail address at certain levels, which the configuration lists. If another dialog was shown at such
    /// a level, asks in the next level instead.
    /// </summary>
    public void CheckToShowPanel()
    {
        if (!IsEnable() || UserEmail != "" || !SendsEmails) return;
        var dueLevel = Config.Levels.Split(',').FirstOrDefault(IsDue);
        if (dueLevel is null) return;
        var askedKey = PrefKeys.EmailAsked + dueLevel;
        if (CPlayerPrefs.GetBool(askedKey, false)) return;
        CPlayerPrefs.SetBool(askedKey, true);
        ShowPanel();

        static bool IsDue(string configuredLevel)
        {
            if (!int.TryParse(configuredLevel, out var level)) return false;
            var levelsSince = Data.LevelData.CurrentAbsUnlockLevel - level;
            return levelsSince is 0 or 1;
        }
    }

    /// <summary>
    /// Stores the e-mail address that the player has confirmed, and sends it to the service. A service on the player's own computer doesn't get it.
    /// </summary>
    public void SetUserEmail(string email)
    {
        CPlayerPrefs.SetString(PrefKeys.UserInputEmail, email);
        if (SendsEmails) ServiceClient.Send<EmptyResponse>(CodePaths.SaveEmail, CreateRequest(email), static _ => { });
    }

    /// <summary>Deletes the player's e-mail address from the service, then from this computer.</summary>
    /// <param name="onCompleted">Called with false if the service didn't respond. The address is then kept.</param>
    public void RemoveUserEmail(Action<bool> onCompleted)
    {
        if (SendsEmails) ServiceClient.Send<EmptyResponse>(CodePaths.ForgetEmail, new { }, OnResponse);
        else OnResponse(new());

        void OnResponse(EmptyResponse? response)
        {
            var isRemoved = response is not null;
            if (isRemoved) DeleteStoredAddress();
            onCompleted(isRemoved);
        }
    }

    /// <summary>Redeems a bonus code and credits its coins.</summary>
    /// <param name="onClaimed">Called with the number of coins, after they were credited.</param>
    /// <param name="onError">Called with an error message for the player.</param>
    public void GetCodeGift(string code, Action<int> onClaimed, Action<string> onError)
    {
        var trimmedCode = code.Trim();
        if (trimmedCode.Length < MinCodeLength)
        {
            onError("Please enter a code.");
            return;
        }
        var ticketKey = PrefKeys.CodeTicket + trimmedCode.ToUpperInvariant();
        var request = new CheckCodeRequest(trimmedCode, GetTicket(ticketKey));
        waitDialog = waitDialog.OrNull() ?? DialogController.Instance?.GetDialog(DialogType.WaitDialog) as WaitDialog;
        waitDialog?.StartWait(null);
        ServiceClient.Send<CodeClaimGiftResponse>(CodePaths.CheckCode, request, OnResponse);

        void OnResponse(CodeClaimGiftResponse? response)
        {
            waitDialog.OrNull()?.EndWait();
            var coins = response?.data?.number ?? 0;
            if (response?.code != Success || coins <= 0)
            {
                onError(GetErrorText(response));
                return;
            }
            UPlayerPrefs.DeleteKey(ticketKey);
            Prize.Give(PropStatisticsData.RewardLocation.code_exchange, new Prize(PrizeKind.Coins, coins));
            onClaimed(coins);
        }
    }

    protected override void OnStart() => After(ReportDelay, ReportGameStart);

    private void ReportGameStart()
    {
        if (UserEmail == "" || !SendsEmails) return;
        ServiceClient.Send<EmptyResponse>(CodePaths.UpdateLogin, CreateRequest(UserEmail), static _ => { });
    }

    private static SaveEmailRequest CreateRequest(string email) =>
        new(email, PlatformUtil.GetIDFA(), Data.BusinessData.PlayerCostMoney);

    /// <summary>
    /// Returns the ticket for a bonus code: a random id that is kept until the coins are credited. If the service's response gets lost, the player can
    /// enter the same code again and still gets the coins.
    /// </summary>
    private static string GetTicket(string key)
    {
        if (!UPlayerPrefs.HasKey(key)) UPlayerPrefs.SetString(key, $"{Guid.NewGuid():N}");
        return UPlayerPrefs.GetString(key);
    }

    /// <summary>Returns an error message for a player whose code wasn't accepted. If the service's response contains a message, returns that one.</summary>
    private static string GetErrorText(CodeClaimGiftResponse? response)
    {
        if (response is null) return "No answer. Try again later.";
        if (response.code == Success || string.IsNullOrEmpty(response.message)) return "This code doesn't work.";
        return string.Concat(response.message.Where(PlayerAppearance.IsAllowedInName));
    }

    private static void DeleteStoredAddress()
    {
        CPlayerPrefs.DeleteKey(PrefKeys.UserInputEmail);
        // Without this, the deleted address would stay on the disk until the preferences are saved the next time.
        CPlayerPrefs.Save();
    }
}
