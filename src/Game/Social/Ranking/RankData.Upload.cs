using System.Globalization;
using Newtonsoft.Json;
using Quillet.Service;

namespace Quillet.Game;

// Uploads the player's new points to the weekly ranking.
public sealed partial class RankData
{
    /// <summary>The maximum number of points in a level. A higher score means that somebody has manipulated the stored data.</summary>
    private const int MaxPointsPerLevel = 700;

    /// <summary>
    /// The maximum number of points in one upload. The service rejects an upload with more points than a player can gain per week. After months offline,
    /// a player can have more, and uploads them in several steps.
    /// </summary>
    private const int MaxPointsPerUpload = 10_000;

    private bool isUploading;
    private Action? onUploaded;

    /// <summary>Whether the player's points already count for the ranking. Earlier points are never uploaded.</summary>
    public bool IsCounting { get; private set => CPlayerPrefs.SetBool(PrefKeys.PlayerInitRankScore, field = value); } =
        CPlayerPrefs.GetBool(PrefKeys.PlayerInitRankScore, false);

    /// <summary>The part of the player's total score that was already uploaded to the ranking.</summary>
    public string PreviousScore { get; set => CPlayerPrefs.SetString(PrefKeys.PlayerPreviousScore, field = value); } =
        CPlayerPrefs.GetString(PrefKeys.PlayerPreviousScore, "0");

    /// <summary>The number of levels that the player has won since the last upload to the ranking.</summary>
    public int Previouslevel { get; set => UPlayerPrefs.SetInt(PrefKeys.PlayerPreviousLevel, field = value); } =
        UPlayerPrefs.GetInt(PrefKeys.PlayerPreviousLevel);

    private static int TotalScore => Data.ScoreData.All_PlayerScore;

    /// <summary>Starts to count the player's points for the ranking. Called at each start of the game, but only the first call has an effect.</summary>
    public void StartCounting()
    {
        // In English: "An old player has started the game", or "A new player has started the game"
        Data.ProcessData.rankUploadInfo += IsCounting ? "老玩家登陆," : "新玩家登陆,";
        if (IsCounting) return;
        PreviousScore = $"{TotalScore}";
        IsCounting = true;
    }

    /// <summary>
    /// Uploads the player's new points to the ranking. There is only one upload at a time. If an upload fails, the next one includes its points.
    /// </summary>
    /// <param name="forceUpload">Whether to upload even if there are no new points, for example to update the player's name.</param>
    /// <param name="onCompleted">Called when all points have been uploaded, or when an upload has failed.</param>
    public void UpLoadInfos(bool forceUpload, Action? onCompleted = null)
    {
        onUploaded += onCompleted;
        if (isUploading) return;
        var uploadedScore = LoadUploadedScore();
        if (!forceUpload && uploadedScore == TotalScore) FinishUpload();
        else Upload(uploadedScore, Math.Min(TotalScore - uploadedScore, MaxPointsPerUpload));
    }

    /// <summary>Returns the part of the total score that was already uploaded. If the stored number is invalid, replaces it.</summary>
    private int LoadUploadedScore()
    {
        if (int.TryParse(PreviousScore, CultureInfo.InvariantCulture, out var storedScore) && storedScore <= TotalScore) return storedScore;
        // If the levels won since the last upload can explain the total score, all points are uploaded. Otherwise, none are.
        var isPlausible = storedScore == 0 && (long)Previouslevel * MaxPointsPerLevel >= TotalScore;
        var uploadedScore = isPlausible ? 0 : TotalScore;
        // In English: "Levels … - score …: cheating"
        if (uploadedScore > 0) Data.ProcessData.rankUploadInfo += $"关卡{Previouslevel}-分数{TotalScore}存在作弊";
        PreviousScore = $"{uploadedScore}";
        return uploadedScore;
    }

    /// <param name="uploadedScore">The part of the total score that was already uploaded.</param>
    /// <param name="gain">The number of new points to upload.</param>
    private void Upload(int uploadedScore, int gain)
    {
        isUploading = true;
        var levelCount = Previouslevel;
        var row = JsonConvert.SerializeObject(CreateRow(uploadedScore, gain));
        // In English: "The uploaded points are: …"
        KeelLog.Log.Info($"上传的分数是:{gain}");
        var path = ConsoleManager.Instance is { AppIsRelease: true } ? RankingPaths.Upload : RankingPaths.TestUpload;
        PlayerSecret.SendAuthenticated(CreateRequest, OnResponse);

        Request CreateRequest(IReadOnlyList<(string, string)> headers) =>
            new(Const.GetCloudUrl(path)) { Form = [("row", row)], Headers = headers, TimeoutSeconds = TimeoutSeconds };

        void OnResponse(Request response)
        {
            isUploading = false;
            // In English: "The points have been uploaded: …", or "Uploading the points has failed: …"
            KeelLog.Log.Info(response.Succeeded ? $"上传分数成功:{response.Text}" : $"上传分数失败:{response.Error}");
            Data.ProcessData.rankUploadInfo += response.Succeeded ? "upOK," : "upFail,";
            if (!response.Succeeded)
            {
                FinishUpload();
                return;
            }
            // Adds only the points that were sent, since the player may have gained more points during the upload.
            PreviousScore = $"{LoadUploadedScore() + gain}";
            Previouslevel -= levelCount;
            UpLoadInfos(forceUpload: false);
        }
    }

    private ScoreUpload CreateRow(int uploadedScore, int gain)
    {
        var self = Data.FireBaseData;
        return new()
        {
            deviceId = RankingId, fbId = self.FBUserID, headUrl = self.FaceBookImageUrl, fbName = self.FBUsername, tempName = TempName,
            lastScore = $"{uploadedScore}", score = $"{gain}",
        };
    }

    private void FinishUpload()
    {
        // The callbacks are removed before they are called, because one of them can start the next upload.
        var onCompleted = onUploaded;
        onUploaded = null;
        onCompleted?.Invoke();
    }
}
