using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillet.Service;

namespace Quillet.Game;

// What the service is told and asked while a tournament runs.
public sealed partial class WeekendRankManager
{
    /// <summary>The service knows nothing of this tournament any more.</summary>
    private const int Gone = 201;

    public void OnCompleteLevel() => UploadRecord();

    /// <summary>Tells the service all stars so far. What doesn't arrive goes with the next level's.</summary>
    public void UploadRecord()
    {
        var row = new JObject
        {
            ["RankType"] = localData.RankType.Value, ["deviceid"] = PlatformUtil.GetIDFA(), ["RankId"] = localData.RankId.Value,
            ["RoomId"] = localData.RoomId.Value, ["RoomerIndex"] = localData.RoomerIndex.Value, ["DeviceId"] = DeviceId, ["FBid"] = Data.FireBaseData.FBUserID,
            ["UserName"] = localData.UserName.Value, ["HeadImage"] = Data.FireBaseData.FaceBookImageUrl, ["Star"] = localData.Star.Value,
            ["PlayerTag"] = Data.BusinessData.PlayerTag, ["Level"] = Data.LevelData.CurrentAbsUnlockLevel, ["AppVer"] = PlatformUtil.GetVersionName(),
            ["Country"] = PlatformUtil.GetNativeCountry(), ["HeadIndex"] = localData.HeadIndex.Value,
        };
        logInfo("UploadRecord " + PersonalData.MaskForLog(row));
        Ask("/activeUpload", row, "UploadRecord", "UploadDataError", TakeUpload, _ => localData.UploadDataSuccess.Value = false);
    }

    /// <summary>Asks for the table of the player's room.</summary>
    public void RefreshRankList(Action<List<RankPlayer>>? successCallback, Action<string>? errCallback)
    {
        var row = new JObject
        {
            ["RankType"] = localData.RankType.Value, ["RankId"] = localData.RankId.Value, ["RoomId"] = localData.RoomId.Value, ["DeviceId"] = DeviceId,
        };
        logInfo("RefreshRankList " + PersonalData.MaskForLog(row));
        Ask("/activeGetLists", row, "GetRankList", "GetRankError", reply =>
        {
            var rows = RankPlayer.Sanitize(reply.RankingList);
            localData.RankList.Value = rows;
            FollowOthers(reply, rows);
            if (reply.IsEnd) TakeFinalList(reply, rows);
            else Place();
            if (reply.IsEnd && localData.IsDuringRank.Value && localData.RankId.Value == reply.RankId) End("GetRank");
            successCallback?.Invoke(rows);
            EventDispatcher.TriggerEvent(GlobalEvents.WeekendRankStateChanged);
        }, errCallback);
    }

    private void TakeUpload(UploadRecordResponse reply)
    {
        if (localData.TestUploadNetFail.Value)
        {
            logInfo("UploadRecord 测试设置成失败");
            localData.UploadDataSuccess.Value = false;
            return;
        }
        localData.UploadDataSuccess.Value = true;
        if (RankPlayer.Sanitize(reply.RankingList) is { Count: > 0 } rows)
        {
            localData.RankList.Value = rows;
            if (reply.IsEnd) TakeFinalList(reply, rows);
            else GetRankList();
        }
        (localData.RankId.Value, localData.RoomId.Value, localData.RoomerIndex.Value) = (reply.RankId, reply.RoomId, reply.RoomerIndex ?? "");
        if (reply.IsEnd && localData.IsDuringRank.Value) End("UploadData");
        EventDispatcher.TriggerEvent(GlobalEvents.WeekendRankStateChanged);
    }

    /// <summary>The others in the room go on while the player is away. Who is signed in may take part on another computer already.</summary>
    private void AskOthers()
    {
        if (localData.IsDuringRank.Value && (localData.RoomId.Value != 0 || DataSyncManager.IsFbLoggedIn())) RefreshRankList(null, null);
    }

    /// <summary>What the player has won on another computer counts here too.</summary>
    private static void FollowOthers(UploadRecordResponse reply, List<RankPlayer> rows)
    {
        if (rows.Find(static row => row.DeviceID == DeviceId) is not { } own) return;
        localData.Star.Value = Math.Max(localData.Star.Value, own.Star);
        (localData.RoomId.Value, localData.RoomerIndex.Value) = (reply.RoomId, reply.RoomerIndex ?? "");
    }

    private void TakeFinalList(UploadRecordResponse reply, List<RankPlayer> rows)
    {
        if (reply.IsPaid) localData.IsRewardClaimed.Value = true;
        var known = localData.FinalRankList.Value is not null;
        localData.FinalRankList.Value = rows;
        GetFinalRankList();
        if (localData.RankId.Value == reply.RankId && (!known || localData.IsDuringRank.Value)) BQAnalyReport.WeekRankEnd();
        ReportWeekRankEnd(null);
    }

    /// <param name="name">What the log calls it.</param>
    /// <param name="reset">Why the tournament was given up, if it was.</param>
    private void Ask(string path, JObject row, string name, string reset, Action<UploadRecordResponse> take, Action<string>? fail)
    {
        var tournament = localData.RankId.Value;
        var test = ConsoleManager._instacne is { UseTestURL: true } ? "Test" : "";
        Game.ServiceClient.Send<UploadRecordResponse>(headers => new Request(Const.GetCloudUrl(path + test))
        {
            Form = [("row", row.ToString(Formatting.None))],
            Headers = headers,
        }, reply =>
        {
            // The answer about a tournament that has made room for the next one would spoil that.
            if (tournament != localData.RankId.Value) Fail("out of date");
            else if (reply.code == DataResponse.StatusOk)
            {
                logInfo($"{name}成功");
                take(reply);
            }
            else
            {
                if (reply.code == Gone)
                {
                    // Whether one that runs here is over, the other answer says.
                    if (!localData.IsDuringRank.Value) Reset($"{reset} {reply.message}");
                    RequestConfig();
                }
                Fail($"{reply.code} : {reply.message}");
            }
        }, Fail);

        // To be offline is no fault.
        void Fail(string error)
        {
            logInfo($"{name} error: {error}");
            fail?.Invoke(error);
        }
    }
}
