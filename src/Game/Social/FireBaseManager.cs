using Newtonsoft.Json;
using Quillet.Service;

namespace Quillet.Game;

/// <summary>Reads and writes what friends share: how far each is, who invited whom, and gifts.</summary>
public sealed class FireBaseManager : Component
{
    private const int LongestWait = 5;

    private bool fireBaseLogin;

    /// <summary>Whom the player has invited, by the ids that they have as friends. They come on the next day.</summary>
    public HashSet<string> InvitedFriendIds { get; set; } = [];
    /// <summary>Of the invited friends those who play now.</summary>
    public int invitedSuccessCount { get; private set; }

    /// <summary>Whether friends can be shown at all.</summary>
    public bool isLogIn
    {
        get => fireBaseLogin && (AppFacade.Instance.GetFaceBookManager.InvitableFriends?.Count > 0 || Social.listFriend.Count > 0)
            && PlatformUtil.GetNetReachAble();
        set => fireBaseLogin = value;
    }

    private static FireBaseData Social => Data.FireBaseData;

    // ---- the player's record ----

    public void UploadScore(string data, Action<bool>? action = null)
    {
        var place = Place();
        place[FireBaseConfig.Score] = data;
        FireBaseGragh.UpdateChildrenAsyncToFirebaseData(GetUserInfoPath(), place, action);
    }

    public void UploadMyData(Action<bool>? action = null)
    {
        if (Social.FBUserID == "") return;
        var record = Place();
        (record[FireBaseConfig.UserId], record[FireBaseConfig.UserName], record[FireBaseConfig.PhotoUrl]) =
            (Social.FBUserID, Social.FBUsername, Social.FaceBookImageUrl);
        record[FireBaseConfig.Score] = $"{Data.ScoreData.All_PlayerScore}";
        FireBaseGragh.UpdateChildrenAsyncToFirebaseData(GetUserInfoPath(), record, action);
    }

    public string GetUserInfoPath(string data = "") => $"{FireBaseConfig.UserInfo}/{Social.FBUserID}{(data == "" ? "" : $"/{data}")}";
    public string GetGiftPath() => $"{FireBaseConfig.Message}/{Social.FBUserID}";

    private static Dictionary<string, string> Place() => new()
    {
        [FireBaseConfig.World] = $"{Data.LevelData.UnlockedWorld}", [FireBaseConfig.SubWorld] = $"{Data.LevelData.UnlockedSubWorld}",
        [FireBaseConfig.Level] = $"{Data.LevelData.UnlockedLevel}",
    };

    // ---- friends ----

    public void GetFriendsItem(string userID, Action<string> result) => FireBaseGragh.GetJsonFormFirebaseData($"{FireBaseConfig.UserInfo}/{userID}", result);

    public void UploadInviteFriend(IReadOnlyList<string> friends, Action<bool>? action = null)
    {
        InvitedFriendIds.UnionWith(friends);
        var sent = friends.Distinct().ToDictionary(static id => id, static _ => "sendSuccess");
        FireBaseGragh.UpdateChildrenAsyncToFirebaseData(GetUserInfoPath("sentInvited"), sent, action);
    }

    /// <summary>Counts those of them who came by an invitation, once it is known who the player is.</summary>
    public void InvitedSuccessCount(IReadOnlyList<string> friendsId)
    {
        if (Social.FBUserID != "") FireBaseGragh.GetJsonFormFirebaseData(GetUserInfoPath("sentInvited"), json =>
        {
            var invited = CUtils.TryOrDefault(() => JsonConvert.DeserializeObject<Dictionary<string, string>>(json), null) ?? [];
            InvitedFriendIds = [.. invited.Keys];
            invitedSuccessCount = friendsId.Count(id => invited.GetValueOrDefault(id) is "sendSuccess" or "setReward");
            // It counts them, and what they bring.
            EventDispatcher.TriggerEvent(GlobalEvents.InboxChanged);
        });
    }

    /// <summary>Tells who is near, so that the service can make up others.</summary>
    public void CheckFakeFriends(string json) => ServiceClient.Send<EmptyResponse>(FireBaseConfig.NpcURL, new { msg = json }, done =>
    {
        if (done is not null) GetFakeFriends();
    });

    public void GetFakeFriends() => FireBaseGragh.GetJsonFormFirebaseData(GetUserInfoPath("playerAi"), PlayAICallback);

    /// <summary>What can't be read changes nothing.</summary>
    public void PlayAICallback(string json)
    {
        if (CUtils.TryOrDefault(() => JsonConvert.DeserializeObject<List<FBFriendItem?>>(json), null) is not { } people) return;
        Social.FakeFriends = people.OfType<FBFriendItem>().DistinctBy(static one => one.id).ToDictionary(static one => one.id);
        AppFacade.Instance.GetFaceBookManager.TriggerOnFriendSuccess();
    }

    // ---- gifts ----

    public void GetGiftData(Action<string> result) => FireBaseGragh.GetJsonFormFirebaseData(GetGiftPath(), result);

    /// <summary>Takes gifts out of the inbox at the service. What came meanwhile stays there.</summary>
    /// <param name="reqAction">Gets those that the player hasn't taken on another computer; none if there was no answer.</param>
    public void UpdateGifts(IEnumerable<string> taken, Action<IReadOnlyList<string>?> reqAction) =>
        ServiceClient.Send<GiftIds>(FriendPaths.TakeGifts, new GiftIds([.. taken]), answer => reqAction(answer?.Ids));

    /// <summary>Sends a friend coins.</summary>
    /// <param name="rquAction">Gets whether it went well, and a <see cref="GiftStatus"/>.</param>
    public void SendNormalGift(string toFBid, Action<bool, int>? rquAction = null) => SendGet(new(toFBid), rquAction);

    /// <summary>As if a friend had sent it to the player. For testers, and only with the service in the game's own process.</summary>
    public void SendNormalGift_OtherToMe(string fromFBid) => SendGet(new(Social.FBUserID, fromFBid), null);

    private static void SendGet(SendGiftRequest gift, Action<bool, int>? rquAction)
    {
        var asked = Stage.Clock.RealTime;
        PlayerSecret.SendAuthenticated(headers => new Request(FireBaseConfig.GiftURL) { Body = JsonConvert.SerializeObject(gift), Headers = headers, TimeOut = LongestWait },
            answer => rquAction?.Invoke(answer.Succeeded, (int)Code(answer, Stage.Clock.RealTime - asked)));
    }

    private static GiftStatus Code(Request answer, double waited) => answer.Succeeded ? GiftStatus.Good
        : answer.Status > 0 && Enum.TryParse<GiftStatus>(answer.Text, out var refused) ? refused
        : waited < LongestWait ? GiftStatus.Missing : GiftStatus.Late;

    // ---- its life ----

    protected override void OnStart()
    {
        FireBaseGragh.Init();
        StartCoroutine(FireBaseGragh.PollRecords());
    }
}
