using Newtonsoft.Json;
using Quillet.Service;

namespace Quillet.Game;

/// <summary>
/// Lets players continue in another edition of the game, if the service offers this. The game uploads their coins, hints and progress and receives a
/// code, which the player enters in the other edition.
/// </summary>
public sealed class TransferManager : Component
{
    /// <summary>The value of <see cref="UpdateState"/> if the player can't close the offer to continue in another edition.</summary>
    private const int ForcedState = 2;

    private const int RequestTimeoutSeconds = 30;

    private readonly IntPrefData section = new("transfer_section", 0), updateState = new("transfer_update_state", 0);
    private readonly StringPrefData exchangeCode = new("transfer_code", "");

    /// <summary>The player's group, which the service assigns. If it is above 0, the game uploads coins, hints and progress regularly.</summary>
    public int Section { get => section.Value; private set => section.Value = value; }

    /// <summary>Above 0 if the player is offered to continue in another edition of the game.</summary>
    public int UpdateState { get => updateState.Value; private set => updateState.Value = value; }

    /// <summary>The code that the player enters in the other edition of the game; empty if there is none yet.</summary>
    public string ExchangeCode { get => exchangeCode.Value ?? ""; private set => exchangeCode.Value = value; }

    /// <summary>The web page of the game's other edition; empty if there is none.</summary>
    public static string PageUrl => Settings.TransferPage;

    /// <summary>
    /// Whether the player must continue in the other edition. Always false if that edition has no web page, because the player couldn't play at all
    /// then.
    /// </summary>
    public bool IsForced => UpdateState == ForcedState && PageUrl != "";

    private static string StateUrl => URLSetting.GetUrl(TransferPaths.State);
    private static string UploadUrl => Const.GetCloudUrl(TransferPaths.Upload);

    private static DownLoadManager Downloads => AppFacade.Instance.GetDownloadManager;

    /// <summary>Asks the service whether the player can continue in another edition of the game.</summary>
    public void RequestSection()
    {
        (string, string)[] form =
            [("DeviceId", DataSyncManager.DeviceId), ("RemoveAd", Data.PlayerData.IsRemoveAd ? "1" : "0"), ("ConfigId", $"{Section}")];
        Downloads.PostForm(StateUrl, form, (text, _) => OnStateReceived(TryDeserialize<Dictionary<string, int>>(text)),
            timeoutSeconds: RequestTimeoutSeconds, isAuthenticated: true);
    }

    /// <summary>Uploads the player's coins, hints and progress for the other edition. The response contains the player's code.</summary>
    /// <param name="onCompleted">Called with whether the upload has succeeded.</param>
    public void UploadTransData(Action<bool>? onCompleted = null)
    {
        Downloads.PostForm(UploadUrl, CreateTotalsForm(), OnResponse, _ => onCompleted?.Invoke(false), RequestTimeoutSeconds, isAuthenticated: true);

        void OnResponse(string text, IReadOnlyDictionary<string, string> headers)
        {
            var response = TryDeserialize<TransferCode>(text);
            var isSuccess = response is { code: DataResponse.StatusOk, ChangeCode.Length: > 0 };
            if (isSuccess) ExchangeCode = response!.ChangeCode;
            onCompleted?.Invoke(isSuccess);
        }
    }

    /// <summary>Called whenever the saved game is synchronised. Uploads the data for the other edition, if the player is in a group for it.</summary>
    public void CheckUpload()
    {
        if (Section > 0) UploadTransData();
    }

    protected override void OnStart()
    {
        KeelLog.Log.Info("google ad id " + (GetAdvertisingId() == "" ? "none" : "***"));
        RequestSection();
    }

    /// <summary>Returns the player's advertising id. Returns an empty text if the id is all zeros, which means that the player has disabled it.</summary>
    private static string GetAdvertisingId()
    {
        var id = PlatformUtil.GetAdId();
        return id.Contains("00000") ? "" : id;
    }

    private static T? TryDeserialize<T>(string text) where T : class
    {
        try { return JsonConvert.DeserializeObject<T>(text); }
        catch (JsonException) { return null; }
    }

    private void OnStateReceived(Dictionary<string, int>? response)
    {
        if (response?.GetValueOrDefault("code") != DataResponse.StatusOk) return;
        Section = response.GetValueOrDefault("ConfigId");
        UpdateState = response.GetValueOrDefault("PopUp");
        EventDispatcher.TriggerEvent(GlobalEvents.LoginBgChange);
        if (UpdateState > 0 && ExchangeCode == "") UploadTransData();
    }

    private (string, string)[] CreateTotalsForm()
    {
        var game = Data;
        var level = game.LevelData;
        var skills = game.SkillData;
        return
        [
            ("DataId", GetAdvertisingId()),
            ("Platform", GameSetting.AndroidTag),
            ("ChangeCode", ExchangeCode),
            // Coins that are still being animated already belong to the player.
            ("Coin", $"{game.CurrencyData.CurrentBalance + game.CurrencyData.PendingBalance}"),
            ("Hint1", $"{skills.NormalHintRemainCount}"),
            ("Hint2", $"{skills.SpecificHintRemainCount}"),
            ("Hint3", $"{skills.MultiHintRemainCount}"),
            ("Word", $"{level.UnlockedWorld}"),
            ("SubWord", $"{level.UnlockedSubWorld}"),
            ("Level", $"{level.UnlockedLevel}"),
            ("Score", $"{game.ScoreData.All_PlayerScore}"),
            // Adding 0.1 rounds prices such as 4.99 up.
            ("Pay", $"{(int)(game.BusinessData.PlayerCostMoney + 0.1f)}"),
            ("PlayerTag", game.BusinessData.PlayerTag),
            ("Star", $"{CUtils.DailyChallengeStarts}"),
        ];
    }
}
