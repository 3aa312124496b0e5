using Newtonsoft.Json;
using Quillet.Service;

namespace Quillet.Game;

/// <summary>Reads and writes the data that friends share: their progress, invitations, and gifts.</summary>
public sealed partial class FireBaseManager : Component
{
    // In the player's record, each invitation has one of these two values.
    private const string InvitationSent = "sendSuccess", InvitationRewarded = "setReward";
    private const string InvitationsName = "sentInvited", ComputerFriendsName = "playerAi";

    /// <summary>Whether the records can be read and written. False if the player's own profile couldn't be loaded.</summary>
    public bool IsServiceReady { get; set; }

    /// <summary>Whether the service is ready, the player is online, and there is at least one friend or person to invite.</summary>
    public bool isLogIn
    {
        get
        {
            if (!IsServiceReady) return false;
            var hasPeople = AppFacade.Instance.GetFaceBookManager.InvitableFriends?.Count > 0 || Social.listFriend.Count > 0;
            return hasPeople && PlatformUtil.GetNetReachAble();
        }
    }

    private static FireBaseData Social => Data.FireBaseData;

    protected override void OnStart()
    {
        FireBaseGragh.Init();
        StartCoroutine(FireBaseGragh.PollRecords());
    }

    // ---- the player's record ----

    public void UploadScore(string score, Action<bool>? onCompleted = null)
    {
        var record = CreateProgressRecord();
        record[FireBaseConfig.Score] = score;
        FireBaseGragh.UpdateChildrenAsyncToFirebaseData(GetUserInfoPath(), record, onCompleted);
    }

    public void UploadMyData(Action<bool>? onCompleted = null)
    {
        if (Social.FBUserID == "") return;
        var record = CreateProgressRecord();
        record[FireBaseConfig.UserId] = Social.FBUserID;
        record[FireBaseConfig.UserName] = Social.FBUsername;
        record[FireBaseConfig.PhotoUrl] = Social.FaceBookImageUrl;
        record[FireBaseConfig.Score] = $"{Data.ScoreData.All_PlayerScore}";
        FireBaseGragh.UpdateChildrenAsyncToFirebaseData(GetUserInfoPath(), record, onCompleted);
    }

    /// <summary>Returns the path of the player's record, or of one value in it.</summary>
    public string GetUserInfoPath(string valueName = "")
    {
        var path = $"{FireBaseConfig.UserInfo}/{Social.FBUserID}";
        return valueName == "" ? path : $"{path}/{valueName}";
    }

    public string GetGiftPath() => $"{FireBaseConfig.Message}/{Social.FBUserID}";

    private static Dictionary<string, string> CreateProgressRecord() => new()
    {
        [FireBaseConfig.World] = $"{Data.LevelData.UnlockedWorld}",
        [FireBaseConfig.SubWorld] = $"{Data.LevelData.UnlockedSubWorld}",
        [FireBaseConfig.Level] = $"{Data.LevelData.UnlockedLevel}",
    };

    // ---- invitations ----

    /// <summary>
    /// The ids of the people whom the player has invited, as returned by <see cref="ComputerFriend.ToFriendId"/>. These people become friends on the
    /// day after the invitation.
    /// </summary>
    public HashSet<string> InvitedFriendIds { get; set; } = [];

    /// <summary>The number of invited people who have become friends. <see cref="InvitedSuccessCount"/> updates it.</summary>
    public int invitedSuccessCount { get; private set; }

    /// <summary>Stores on the service whom the player has invited.</summary>
    public void UploadInviteFriend(IReadOnlyList<string> ids, Action<bool>? onCompleted = null)
    {
        InvitedFriendIds.UnionWith(ids);
        var invitations = ids.Distinct().ToDictionary(static id => id, static _ => InvitationSent);
        FireBaseGragh.UpdateChildrenAsyncToFirebaseData(GetUserInfoPath(InvitationsName), invitations, onCompleted);
    }

    /// <summary>
    /// Requests the player's invitations from the service, and counts how many of them have led to a friend. Does nothing until the player's id is known.
    /// </summary>
    public void InvitedSuccessCount(IReadOnlyList<string> friendIds)
    {
        if (Social.FBUserID == "") return;
        FireBaseGragh.GetJsonFormFirebaseData(GetUserInfoPath(InvitationsName), json =>
        {
            var invitations = CUtils.TryOrDefault(() => JsonConvert.DeserializeObject<Dictionary<string, string>>(json), null) ?? [];
            InvitedFriendIds = [.. invitations.Keys];
            invitedSuccessCount = friendIds.Count(id => invitations.GetValueOrDefault(id) is InvitationSent or InvitationRewarded);
            // The inbox shows how many invited people have become friends, and contains rewards for them.
            EventDispatcher.TriggerEvent(GlobalEvents.InboxChanged);
        });
    }

    // ---- friends ----

    public void RequestFriendRecord(string friendId, Action<string> onSuccess) =>
        FireBaseGragh.GetJsonFormFirebaseData($"{FireBaseConfig.UserInfo}/{friendId}", onSuccess);

    /// <summary>Sends the service a list of people. Then requests the computer players whose levels are close to the player's.</summary>
    /// <param name="json">A list of <see cref="FBFriendItem"/> that begins with the player.</param>
    public void CheckFakeFriends(string json) => ServiceClient.Send<EmptyResponse>(FireBaseConfig.NpcURL, new { msg = json }, response =>
    {
        // In English: "Sending succeeded" or "Sending failed"
        KeelLog.Log.Info(response is null ? "发送失败 CheckFakeFriends" : "发送成功 CheckFakeFriends");
        if (response is not null) GetFakeFriends();
    });

    public void GetFakeFriends() => FireBaseGragh.GetJsonFormFirebaseData(GetUserInfoPath(ComputerFriendsName), SetComputerFriends);

    /// <summary>Stores the computer players whose levels are close to the player's. Does nothing if the JSON is invalid.</summary>
    public void SetComputerFriends(string json)
    {
        if (CUtils.TryOrDefault(() => JsonConvert.DeserializeObject<List<FBFriendItem?>>(json), null) is not { } people) return;
        Social.FakeFriends = people.OfType<FBFriendItem>().DistinctBy(static friend => friend.id).ToDictionary(static friend => friend.id);
        AppFacade.Instance.GetFaceBookManager.TriggerOnFriendSuccess();
    }

    // ---- gifts ----

    public void GetGiftData(Action<string> onSuccess) => FireBaseGragh.GetJsonFormFirebaseData(GetGiftPath(), onSuccess);

    /// <summary>Removes gifts from the player's inbox on the service. Other gifts that have arrived in the meantime stay there.</summary>
    /// <param name="ids">The ids of the gifts to remove.</param>
    /// <param name="onResponse">
    /// Called with the ids of the removed gifts, or null if the service didn't respond. Gifts that another computer had already removed aren't
    /// included.
    /// </param>
    public void UpdateGifts(IEnumerable<string> ids, Action<IReadOnlyList<string>?> onResponse) =>
        ServiceClient.Send<GiftIds>(FriendPaths.TakeGifts, new GiftIds([.. ids]), response => onResponse(response?.Ids));

    /// <summary>
    /// Sends coins to a friend at once. When the player clicks a button, call <see cref="FriendActions.Send"/>: it sends coins only once in six hours, and
    /// shows the result. Otherwise, check and update <see cref="SentGifts"/>.
    /// </summary>
    public void SendNormalGift(string friendId, Action<GiftStatus>? onCompleted = null) => GiftSender.Send(new(friendId), onCompleted);

    /// <summary>For testers: sends the player a gift from a friend. Only works if the service runs in the game's own process.</summary>
    public void SendNormalGift_OtherToMe(string friendId) => GiftSender.Send(new(Social.FBUserID, friendId), onCompleted: null);
}
