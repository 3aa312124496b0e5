using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillet.Service;

namespace Quillet.Game;

// This part uploads the player's stars to the service, and downloads the ranking.
public sealed partial class WeekendRankManager
{
    /// <summary>The service responds with this status code if it doesn't know the tournament any more.</summary>
    private const int UnknownTournament = 201;

    /// <summary>Uploads the player's total number of stars in the tournament. If this fails, the upload after the next level includes them.</summary>
    public void UploadRecord()
    {
        var row = new JObject
        {
            ["RankType"] = State.RankType.Value,
            ["deviceid"] = PlatformUtil.GetIDFA(),
            ["RankId"] = State.RankId.Value,
            ["RoomId"] = State.RoomId.Value,
            ["RoomerIndex"] = State.RoomerIndex.Value,
            ["DeviceId"] = DeviceId,
            ["FBid"] = Data.FireBaseData.FBUserID,
            ["UserName"] = State.UserName.Value,
            ["HeadImage"] = Data.FireBaseData.FaceBookImageUrl,
            ["Star"] = State.Star.Value,
            ["PlayerTag"] = Data.BusinessData.PlayerTag,
            ["Level"] = Data.LevelData.CurrentAbsUnlockLevel,
            ["AppVer"] = PlatformUtil.GetVersionName(),
            ["Country"] = PlatformUtil.GetNativeCountry(),
            ["HeadIndex"] = State.HeadIndex.Value,
        };
        logInfo("UploadRecord " + PersonalData.MaskForLog(row));
        SendRequest("/activeUpload", row, "UploadRecord", resetReason: "UploadDataError", OnUploaded, _ => State.UploadDataSuccess.Value = false);
    }

    /// <summary>Requests the ranking of the group of players in which the player competes.</summary>
    public void RefreshRankList(Action<List<RankPlayer>>? onSuccess = null, Action<string>? onError = null)
    {
        var row = new JObject
        {
            ["RankType"] = State.RankType.Value,
            ["RankId"] = State.RankId.Value,
            ["RoomId"] = State.RoomId.Value,
            ["DeviceId"] = DeviceId,
        };
        logInfo("RefreshRankList " + PersonalData.MaskForLog(row));
        SendRequest("/activeGetLists", row, "GetRankList", resetReason: "GetRankError", response => OnRankingReceived(response, onSuccess), onError);
    }

    private void OnRankingReceived(UploadRecordResponse response, Action<List<RankPlayer>>? onSuccess)
    {
        var rows = RankPlayer.Sanitize(response.RankingList);
        State.RankList.Value = rows;
        MergeOwnProgress(response, rows);
        if (response.IsEnd)
        {
            SaveFinalRanking(response, rows);
            var isCurrentTournament = State.IsDuringRank.Value && State.RankId.Value == response.RankId;
            if (isCurrentTournament) EndTournament("GetRank");
        }
        else
        {
            ranking.Show(rows);
            UpdateOwnRank();
        }
        onSuccess?.Invoke(rows);
        EventDispatcher.TriggerEvent(GlobalEvents.WeekendRankStateChanged);
    }

    private void OnUploaded(UploadRecordResponse response)
    {
        if (State.TestUploadNetFail.Value)
        {
            // "Set to fail for testing"
            logInfo("UploadRecord 测试设置成失败");
            State.UploadDataSuccess.Value = false;
            return;
        }
        State.UploadDataSuccess.Value = true;
        if (RankPlayer.Sanitize(response.RankingList) is { Count: > 0 } rows)
        {
            State.RankList.Value = rows;
            if (response.IsEnd) SaveFinalRanking(response, rows);
            else ranking.Show(rows);
        }
        State.RankId.Value = response.RankId;
        SaveRoom(response);
        if (response.IsEnd && State.IsDuringRank.Value) EndTournament("UploadData");
        EventDispatcher.TriggerEvent(GlobalEvents.WeekendRankStateChanged);
    }

    /// <summary>Requests the latest ranking if the player takes part in a tournament. Other players may have earned more stars since.</summary>
    private void RequestRanking()
    {
        // A player who is signed in may have joined the tournament on another computer. Then only the service knows the player's room.
        var mayHaveRoom = State.RoomId.Value != 0 || DataSyncManager.IsFbLoggedIn();
        if (State.IsDuringRank.Value && mayHaveRoom) RefreshRankList();
    }

    /// <summary>Stores the player's room from the response, and the stars that the player has earned on another computer.</summary>
    private static void MergeOwnProgress(UploadRecordResponse response, List<RankPlayer> rows)
    {
        if (rows.Find(static row => row.DeviceID == DeviceId) is not { } ownRow) return;
        State.Star.Value = Math.Max(State.Star.Value, ownRow.Star);
        SaveRoom(response);
    }

    /// <summary>Stores the group of players in which the player competes.</summary>
    private static void SaveRoom(UploadRecordResponse response)
    {
        State.RoomId.Value = response.RoomId;
        State.RoomerIndex.Value = response.RoomerIndex ?? "";
    }

    private void SaveFinalRanking(UploadRecordResponse response, List<RankPlayer> rows)
    {
        if (response.IsPaid) State.IsRewardClaimed.Value = true;
        var isFirstResult = State.FinalRankList.Value is null;
        State.FinalRankList.Value = rows;
        if (rows.Count > 0) ranking.Show(rows);
        if (State.RankId.Value == response.RankId && (isFirstResult || State.IsDuringRank.Value)) BQAnalyReport.WeekRankEnd();
        ReportWeekRankEnd(null);
    }

    /// <param name="name">The request's name in the log.</param>
    /// <param name="resetReason">The reason to report if the tournament is reset because the service doesn't know it any more.</param>
    private void SendRequest(
        string path, JObject row, string name, string resetReason, Action<UploadRecordResponse> onSuccess, Action<string>? onError)
    {
        var rankId = State.RankId.Value;
        var testSuffix = ConsoleManager.Instance is { UseTestURL: true } ? "Test" : "";
        Game.ServiceClient.Send<UploadRecordResponse>(headers => new Request(Const.GetCloudUrl(path + testSuffix))
        {
            Form = [("row", row.ToString(Formatting.None))],
            Headers = headers,
        }, OnResponse, Fail);

        void OnResponse(UploadRecordResponse response)
        {
            // If another tournament has begun since the request, the response must not overwrite its data.
            if (rankId != State.RankId.Value) Fail("out of date");
            else if (response.code == DataResponse.StatusOk)
            {
                // "succeeded"
                logInfo($"{name}成功");
                onSuccess(response);
            }
            else
            {
                if (response.code == UnknownTournament) OnTournamentUnknown($"{resetReason} {response.message}");
                Fail($"{response.code} : {response.message}");
            }
        }

        void Fail(string error)
        {
            // Not logged as an error, because the player may just be offline.
            logInfo($"{name} error: {error}");
            onError?.Invoke(error);
        }
    }

    /// <summary>Called when the service doesn't know the tournament any more.</summary>
    private void OnTournamentUnknown(string resetReason)
    {
        // A running tournament isn't reset yet. The response to RequestConfig will tell whether it is over.
        if (!State.IsDuringRank.Value) DropTournament(resetReason);
        RequestConfig();
    }
}
