using Newtonsoft.Json;
using Quillet.Service;

namespace Quillet.Game;

/// <summary>
/// Takes the player's totals to another edition of the game, where that is offered. Over there they are found by a code, and the
/// service has the latest of them.
/// </summary>
public sealed class TransferManager : Component
{
    private const int Good = 200, Forced = 2, LongestAnswer = 30;

    private IntPrefData? section, updateState;
    private StringPrefData? exchangeCode;

    /// <summary>Which group of players the server counts this one to. Above 0 each synchronisation tells the totals again.</summary>
    public int Section { get => section?.Value ?? 0; private set => section!.Value = value; }
    /// <summary>Above 0 while a transfer is offered.</summary>
    public int UpdateState { get => updateState?.Value ?? 0; private set => updateState!.Value = value; }
    /// <summary>What the player enters over there; empty until the totals have arrived.</summary>
    public string ExchangeCode { get => exchangeCode?.Value ?? ""; private set => exchangeCode!.Value = value; }

    /// <summary>The other edition's; empty if there is none.</summary>
    public static string PageUrl => Settings.TransferPage;
    /// <summary>Whether there is no way past the offer. Nobody is shut in who has nowhere to go.</summary>
    public bool IsForced => UpdateState == Forced && PageUrl != "";

    public static string GetTransStateUrl => URLSetting.GetUrl(TransferPaths.State);
    public static string UploadTransUrl => Const.GetCloudUrl(TransferPaths.Upload);

    private static DownLoadManager Download => AppFacade.Instance.GetDownloadManager;

    public void Init()
    {
        KeelLog.Log.Info("google ad id " + (GetADId() == "" ? "none" : "***"));
        (section, updateState, exchangeCode) = (new("transfer_section", 0), new("transfer_update_state", 0), new("transfer_code", ""));
        RequestSection();
    }

    public static string GetADId() => PlatformUtil.GetAdId() is var id && id.Contains("00000") ? "" : id;

    /// <summary>Asks whether a transfer is offered here.</summary>
    public void RequestSection() => Download.PostForm(GetTransStateUrl,
        [("DeviceId", DataSyncManager.DeviceId), ("RemoveAd", Data.PlayerData.IsRemoveAd ? "1" : "0"), ("ConfigId", $"{Section}")],
        (reply, _) => OnState(Read<Dictionary<string, int>>(reply)), static _ => { }, LongestAnswer, shows: true);

    /// <param name="callback">Told whether there is a code now.</param>
    public void UploadTransData(Action<bool>? callback = null) => Download.PostForm(UploadTransUrl, Totals(), (reply, _) =>
    {
        var answer = Read<TransferCode>(reply);
        var good = answer is { code: Good, ChangeCode.Length: > 0 };
        if (good) ExchangeCode = answer!.ChangeCode;
        callback?.Invoke(good);
    }, _ => callback?.Invoke(false), LongestAnswer, shows: true);

    /// <summary>The player's progress has just been told.</summary>
    public void CheckUpload()
    {
        if (Section > 0) UploadTransData();
    }

    protected override void OnStart() => Init();

    private static T? Read<T>(string reply) where T : class
    {
        try { return JsonConvert.DeserializeObject<T>(reply); }
        catch (JsonException) { return null; }
    }

    private void OnState(Dictionary<string, int>? state)
    {
        if (state?.GetValueOrDefault("code") != Good) return;
        (Section, UpdateState) = (state.GetValueOrDefault("ConfigId"), state.GetValueOrDefault("PopUp"));
        EventDispatcher.TriggerEvent(GlobalEvents.LoginBgChange);
        if (UpdateState > 0 && ExchangeCode == "") UploadTransData();
    }

    private (string, string)[] Totals()
    {
        var (game, level, skills) = (Data, Data.LevelData, Data.SkillData);
        return
        [
            ("DataId", GetADId()), ("Platform", "android"), ("ChangeCode", ExchangeCode), ("Coin", $"{game.CurrencyData.CurrentBalance}"),
            ("Hint1", $"{skills.NormalHintRemainCount}"), ("Hint2", $"{skills.SpecificHintRemainCount}"), ("Hint3", $"{skills.MultiHintRemainCount}"),
            ("Word", $"{level.UnlockedWorld}"), ("SubWord", $"{level.UnlockedSubWorld}"), ("Level", $"{level.UnlockedLevel}"),
            ("Score", $"{game.ScoreData.All_PlayerScore}"),
            // A price of 4.99 counts as 5.
            ("Pay", $"{(int)(game.BusinessData.PlayerCostMoney + 0.1f)}"), ("PlayerTag", game.BusinessData.PlayerTag),
            ("Star", $"{CUtils.DailyChallengeStarts}"),
        ];
    }
}
