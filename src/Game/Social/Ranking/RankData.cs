using System.Globalization;
using Newtonsoft.Json;
using Quillet.Service;

namespace Quillet.Game;

/// <summary>The player in the ranking of the week: tells it what they gain, and asks it for its lists.</summary>
public sealed partial class RankData
{
    public const int WeekSeconds = 604800;

    private const int LongestWait = 10;
    private const int IdLetters = 20, ShownLetters = 8;
    /// <summary>Nobody wins more points in one level. More than that is a store that was tampered with.</summary>
    private const int MostForALevel = 700;

    private bool isUploading;
    private Action? told;

    /// <summary>Stands for this game in the ranking alone. Others see its first letters.</summary>
    public string IdfaID { get; private set => CPlayerPrefs.SetString(PrefKeys.PlayerIDFAID, field = value); } = CPlayerPrefs.GetString(PrefKeys.PlayerIDFAID);
    /// <summary>The name of a player who hasn't signed in.</summary>
    public string TempName { get; private set => CPlayerPrefs.SetString(PrefKeys.PlayerTempName, field = value); } =
        CPlayerPrefs.GetString(PrefKeys.PlayerTempName);
    /// <summary>What was won before there was a ranking isn't told.</summary>
    public bool InitedScore { get; private set => CPlayerPrefs.SetBool(PrefKeys.PlayerInitRankScore, field = value); } =
        CPlayerPrefs.GetBool(PrefKeys.PlayerInitRankScore, false);
    /// <summary>The sum of points that the ranking was told last.</summary>
    public string PreviousScore { get; set => CPlayerPrefs.SetString(PrefKeys.PlayerPreviousScore, field = value); } =
        CPlayerPrefs.GetString(PrefKeys.PlayerPreviousScore, "0");
    /// <summary>Levels won since then.</summary>
    public int Previouslevel { get; set => UPlayerPrefs.SetInt(PrefKeys.PlayerPreviousLevel, field = value); } =
        UPlayerPrefs.GetInt(PrefKeys.PlayerPreviousLevel);

    private static int Total => Data.ScoreData.All_PlayerScore;

    public void Init()
    {
        if (IdfaID != "" && IdfaID != PlatformUtil.GetIDFA()) return;
        IdfaID = System.Security.Cryptography.RandomNumberGenerator.GetHexString(IdLetters, lowercase: true);
        TempName = $"ID{IdfaID[..ShownLetters]}";
    }

    /// <summary>The game has started: the ranking counts from here on.</summary>
    public void StartCounting()
    {
        Data.ProcessData.rankUploadInfo += InitedScore ? "老玩家登陆," : "新玩家登陆,";
        if (InitedScore) return;
        PreviousScore = $"{Total}";
        InitedScore = true;
    }

    /// <summary>Tells the ranking what the player gained, one time after another. Gains for which no answer came are told again.</summary>
    /// <param name="forceUpload">Also when there is nothing new.</param>
    /// <param name="then">All is told, or can't be.</param>
    public void UpLoadInfos(bool forceUpload, Action? then = null)
    {
        told += then;
        if (isUploading) return;
        var before = Baseline();
        if (!forceUpload && before == Total) End();
        else Upload(before, Total - before);
    }

    /// <summary>Asks for the lists of this week and the last one. What can't be read counts as no answer.</summary>
    public void RequestRanking(Action<ScoreRankDataList?> answered)
    {
        var address = $"{Const.GetCloudUrl(RankingPaths.List)}?deviceId={IdfaID}";
        ServiceClient.Send<ScoreRankData>(headers => new Request(address) { Headers = headers, TimeOut = LongestWait },
            answer => Tell(Sound(answer.data)), _ => answered(null));

        void Tell(ScoreRankDataList? list)
        {
            if (list is not null) NeedGetRewards(list);
            answered(list);
        }
    }

    /// <summary>0 where there is no number.</summary>
    public static int GetPoints(GloInfoCardModel row) => int.TryParse(row.score, CultureInfo.InvariantCulture, out var points) ? points : 0;

    /// <summary>Whether a row is the player's own.</summary>
    public bool IsSelf(GloInfoCardModel row) => row.deviceId == IdfaID;

    /// <summary>What was told, as a number that fits what the player has.</summary>
    private int Baseline()
    {
        if (int.TryParse(PreviousScore, CultureInfo.InvariantCulture, out var before) && before <= Total) return before;
        before = before == 0 && (long)Previouslevel * MostForALevel >= Total ? 0 : Total;
        if (before > 0) Data.ProcessData.rankUploadInfo += $"关卡{Previouslevel}-分数{Total}存在作弊";
        PreviousScore = $"{before}";
        return before;
    }

    private void Upload(int before, int gain)
    {
        isUploading = true;
        var levels = Previouslevel;
        var self = Data.FireBaseData;
        var row = new ScoreUpload
        {
            deviceId = IdfaID, fbId = self.FBUserID, headUrl = self.FaceBookImageUrl, fbName = self.FBUsername, tempName = TempName,
            lastScore = $"{before}", score = $"{gain}",
        };
        KeelLog.Log.Info($"上传的分数是:{gain}");
        var path = ConsoleManager._instacne is { AppIsRelease: true } ? RankingPaths.Upload : RankingPaths.TestUpload;
        PlayerSecret.SendAuthenticated(headers => new Request(Const.GetCloudUrl(path))
        {
            Form = [("row", JsonConvert.SerializeObject(row))],
            Headers = headers, TimeOut = LongestWait,
        }, answer =>
        {
            isUploading = false;
            KeelLog.Log.Info(answer.Succeeded ? $"上传分数成功:{answer.Text}" : $"上传分数失败:{answer.Error}");
            Data.ProcessData.rankUploadInfo += answer.Succeeded ? "upOK," : "upFail,";
            if (!answer.Succeeded)
            {
                End();
                return;
            }
            // Only this much is known there. The sum may have changed since, by a level or by the cloud.
            PreviousScore = $"{Baseline() + gain}";
            Previouslevel -= levels;
            UpLoadInfos(false);
        });
    }

    private void End()
    {
        var then = told;
        told = null;
        then?.Invoke();
    }

    /// <summary>Without rows that are none; nothing if it is no ranking.</summary>
    private static ScoreRankDataList? Sound(ScoreRankDataList? list)
    {
        if (list is not { gloInfoList: { } now, lastWeekgloInfoList: { } last, refersTime: > 0 }) return null;
        now.RemoveAll(static row => row is null);
        last.RemoveAll(static row => row is null);
        return list;
    }
}
