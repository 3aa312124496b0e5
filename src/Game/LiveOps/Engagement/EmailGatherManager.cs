using Quillet.Service;

namespace Quillet.Game;

/// <summary>
/// Stores the player's e-mail address, to which the service can send bonus codes, and redeems these codes. Nothing is stored or sent before the
/// player confirms the address, and the player can remove it again. If the service runs on the player's own computer, it never gets the address.
/// </summary>
public sealed class EmailGatherManager : Component
{
    /// <summary>How many seconds after the start of the game the service is informed about it.</summary>
    private const float ReportDelay = 5;

    private const int MinCodeLength = 2;

    /// <summary>The code of a response without an error.</summary>
    private const int Success = 200;

    private WaitDialog? waitDialog;

    /// <summary>The player's e-mail address. Empty if there is none.</summary>
    public string UserEmail => CPlayerPrefs.GetString(PrefKeys.UserInputEmail);

    private static EmailCodeConfig Config => Data.SourceData?.EmailCode ?? new();

    /// <summary>Returns whether the server offers bonus codes.</summary>
    public bool IsEnable() => Data.SourceData?.EmailCode is { Enable: true };

    /// <summary>Returns how many coins the player gets for entering an address.</summary>
    public int GetRewardCoins() => Config.RewardCoins;

    /// <summary>
    /// Opens the dialog for bonus codes. If the player's e-mail address is missing and the service could send mail, asks for the address instead.
    /// </summary>
    public void ShowPanel()
    {
        var needsAddress = UserEmail == "" && !ServiceConnection.IsLocal;
        if (needsAddress) ReportDataManager.MailCodePanelShow();
        DialogController.Instance?.ShowDialog(needsAddress ? DialogType.EmailGiftDialog : DialogType.EmailCodeDialog);
    }

    /// <summary>
    /// Called when a level begins. Asks for the address once for each configured level: in that level, or in the next one if another dialog was shown
    /// there.
    /// </summary>
    public void CheckToShowPanel()
    {
        // A service on the player's own computer doesn't send mail.
        if (!IsEnable() || UserEmail != "" || ServiceConnection.IsLocal) return;
        if (Config.Levels.Split(',').FirstOrDefault(IsDue) is not { } dueLevel) return;
        var askedKey = PrefKeys.EmailAsked + dueLevel;
        if (CPlayerPrefs.GetBool(askedKey, false)) return;
        CPlayerPrefs.SetBool(askedKey, true);
        ShowPanel();

        static bool IsDue(string configuredLevel) =>
            int.TryParse(configuredLevel, out var level) && Data.LevelData.CurrentAbsUnlockLevel - level is 0 or 1;
    }

    /// <summary>Stores the address that the player has confirmed, and sends it to the service.</summary>
    public void SetUserEmail(string email)
    {
        CPlayerPrefs.SetString(PrefKeys.UserInputEmail, email);
        if (!ServiceConnection.IsLocal) ServiceClient.Send<EmptyResponse>(CodePaths.SaveEmail, CreateRequest(email), static _ => { });
    }

    /// <summary>Removes the address from the service, then from this computer.</summary>
    /// <param name="onCompleted">Called with false if the service didn't respond. The address is then kept.</param>
    public void RemoveUserEmail(Action<bool> onCompleted)
    {
        if (ServiceConnection.IsLocal) Remove(new());
        else ServiceClient.Send<EmptyResponse>(CodePaths.ForgetEmail, new { }, Remove);

        void Remove(EmptyResponse? response)
        {
            if (response is not null) DeleteStoredAddress();
            onCompleted(response is not null);
        }
    }

    /// <summary>Redeems a bonus code and credits its coins.</summary>
    /// <param name="onClaimed">Called with the number of coins, which are credited by then.</param>
    /// <param name="onError">Called with a text for the player.</param>
    public void GetCodeGift(string code, Action<int> onClaimed, Action<string> onError)
    {
        var trimmedCode = code.Trim();
        if (trimmedCode.Length < MinCodeLength)
        {
            onError("Please enter a code.");
            return;
        }
        // The ticket identifies this attempt, and is kept until the coins are credited. If the response gets lost, the player can enter the code
        // again and still gets the coins.
        var ticketKey = PrefKeys.CodeTicket + trimmedCode.ToUpperInvariant();
        if (!UPlayerPrefs.HasKey(ticketKey)) UPlayerPrefs.SetString(ticketKey, $"{Guid.NewGuid():N}");
        waitDialog = waitDialog.OrNull() ?? DialogController.Instance?.GetDialog(DialogType.WaitDialog) as WaitDialog;
        waitDialog?.StartWait(null);
        var request = new CheckCodeRequest(trimmedCode, UPlayerPrefs.GetString(ticketKey));
        ServiceClient.Send<CodeClaimGiftResponse>(CodePaths.CheckCode, request, OnResponse);

        void OnResponse(CodeClaimGiftResponse? response)
        {
            waitDialog.OrNull()?.EndWait();
            if (response is not { code: Success, data.number: > 0 and var coins })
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
        if (UserEmail != "" && !ServiceConnection.IsLocal) ServiceClient.Send<EmptyResponse>(CodePaths.UpdateLogin, CreateRequest(UserEmail), static _ => { });
    }

    private static SaveEmailRequest CreateRequest(string email) => new(email, PlatformUtil.GetIDFA(), Data.BusinessData.PlayerCostMoney);

    /// <summary>Returns the text for a player whose code wasn't accepted. If the response contains a message, returns that.</summary>
    private static string GetErrorText(CodeClaimGiftResponse? response)
    {
        if (response is null) return "No answer. Try again later.";
        if (response.code == Success || string.IsNullOrEmpty(response.message)) return "This code doesn't work.";
        return string.Concat(response.message.Where(PlayerAppearance.IsAllowedInName));
    }

    private static void DeleteStoredAddress()
    {
        CPlayerPrefs.DeleteKey(PrefKeys.UserInputEmail);
        // The preferences are saved immediately, so that the address is deleted from the disk as well.
        CPlayerPrefs.Save();
    }
}
