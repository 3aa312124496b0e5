using Newtonsoft.Json;
using Quillet.Service;

namespace Quillet.Game;

/// <summary>Sends requests about the player and their friends to the social platform, and stores the responses.</summary>
public static partial class FBGraph
{
    private const int MaxRetries = 5;

    private const int MaxInvitationsPerRequest = 50;

    /// <summary>The maximum number of invitable people in a request, see <see cref="RequestComputerFriends"/>.</summary>
    private const int MaxUploadedPeople = 10;

    private static readonly PerStage<RequestProgress> Requests = new(static () => new());

    private static FaceBookManager Manager => AppFacade.Instance.GetFaceBookManager;
    private static FireBaseManager Records => AppFacade.Instance.GetFireBaseManager;
    private static FireBaseData Social => Data.FireBaseData;

    // ---- the player ----

    public static void GetPlayerInfo() => Manager.Platform.GetPlayerInfo(static profile =>
    {
        if (profile is not null) OnPlayerInfoLoaded(profile);
        else if (Requests.Value.PlayerInfoRetries.TryCount()) GetPlayerInfo();
        else Records.IsServiceReady = false;
    });

    private static void OnPlayerInfoLoaded(Profile profile)
    {
        Social.FBUsername = profile.Name;
        Social.FBUserID = profile.Id;
        Social.FaceBookImageUrl = profile.Picture;
        Social.FriendCode = profile.Code;
        Data.ProcessData.tempFBInfo = JsonConvert.SerializeObject(profile);
        BQAnalyReport.PostFbBaseData(profile.Id, profile.Name);
        Records.UploadMyData();
        Records.GetGiftData(SetGiftData);
        // Counts the friends whom the player has invited. This needs the player's id, which may arrive after the list of friends.
        if (Social.FireBaseFriendDownLoadFinished) Records.InvitedSuccessCount([.. Social.Friends.Keys]);
        RequestComputerFriends();
        if (Records.isLogIn) EventDispatcher.TriggerEvent(GlobalEvents.FaceBookLoginedAndInfoLoadedSuccessful);
        EventDispatcher.TriggerEvent(GlobalEvents.FaceBookUserInfoLoaded);
    }

    /// <summary>Stores the gifts that friends have sent. If the JSON is invalid, stores an empty list.</summary>
    public static void SetGiftData(string json)
    {
        try { Social.Gifts = JsonConvert.DeserializeObject<List<Gift>>(json) ?? []; }
        catch (JsonException) { Social.Gifts = []; }
        Manager.FacebookFriendGiftLoad = true;
        EventDispatcher.TriggerEvent(GlobalEvents.InboxChanged);
    }

    // ---- friends ----

    public static void GetFriends() => Manager.Platform.GetFriends(static response =>
    {
        if (response?.List is not null) CacheFriends(response.List);
        else if (Requests.Value.FriendRetries.TryCount()) GetFriends();
    });

    /// <summary>
    /// Stores the list of friends. If a friend has no name, the service couldn't read their record. The data that was stored earlier is then kept for
    /// this friend.
    /// </summary>
    public static void CacheFriends(IReadOnlyList<FBFriendItem> received)
    {
        var previous = Social.Friends;
        var friends = new Dictionary<string, FBFriendItem>();
        foreach (var friend in received)
        {
            var known = string.IsNullOrEmpty(friend.name) ? previous.GetValueOrDefault(friend.id) : friend;
            if (known is not null) friends.TryAdd(friend.id, known);
        }
        Social.Friends = friends;
        Social.FireBaseFriendDownLoadFinished = true;
        Manager.TriggerOnFriendSuccess();
        Records.InvitedSuccessCount([.. friends.Keys]);
    }

    // ---- invitations ----

    public static void GetInvitableFriends() => Manager.Platform.GetInvitableFriends(static response =>
    {
        if (response?.List is null)
        {
            if (Requests.Value.InvitableFriendRetries.TryCount()) GetInvitableFriends();
            return;
        }
        Manager.InvitableFriends = [.. response.List.DistinctBy(static friend => friend.id)];
        EventDispatcher.TriggerEvent(GlobalEvents.FacebookInviteFriendData);
        RequestComputerFriends();
    });

    /// <summary>Invites people. Long lists are sent in several requests.</summary>
    /// <param name="showsConfirmation">Whether the player sees a message when the invitations were sent.</param>
    /// <param name="onResponse">Called when the first request has succeeded or failed.</param>
    public static void InvitaFriendWithIDs(IReadOnlyList<string> ids, bool showsConfirmation, Action? onResponse = null)
    {
        Requests.Value.UnsentInvitations = [.. ids.Skip(MaxInvitationsPerRequest)];
        Manager.Platform.Invite([.. ids.Take(MaxInvitationsPerRequest)], response =>
        {
            if (response is null)
            {
                Toast.Instance?.ShowMessage("No answer. Try again later.");
                onResponse?.Invoke();
                return;
            }
            OnInvited(response, showsConfirmation);
            onResponse?.Invoke();
            SendNextInvitations();
        });
    }

    private static void OnInvited(InviteResponse response, bool showsConfirmation)
    {
        var invitedIds = response.FriendIds.Split(',', StringSplitOptions.RemoveEmptyEntries);
        if (invitedIds.Length == 0) ShowRefusal(response.IsFull);
        else if (showsConfirmation) Toast.Instance?.ShowMessage("The invitation is on its way.");
        Records.UploadInviteFriend(invitedIds);
    }

    /// <summary>Invites the people who didn't fit into the last request. If there are none, updates the list of people whom the player can invite.</summary>
    private static void SendNextInvitations()
    {
        var unsentIds = Requests.Value.UnsentInvitations;
        if (unsentIds.Count > 0) InvitaFriendWithIDs(unsentIds, showsConfirmation: false);
        else GetInvitableFriends();
    }

    /// <param name="isFull">Whether the player has the maximum number of friends. Otherwise, all of these people were already invited.</param>
    private static void ShowRefusal(bool isFull) =>
        Toast.Instance?.ShowMessage(isFull ? "You already have a hundred friends." : "You've already invited them.");

    /// <summary>
    /// Requests the computer players whose levels are close to the player's. Before this, the game sends the service a list of the player and some of the
    /// people whom the player can invite.
    /// </summary>
    private static void RequestComputerFriends()
    {
        if (Social.FBUserID == "") return;
        // If there is nobody to invite, or the list isn't loaded yet, there is nothing to send.
        if (Manager.InvitableFriends is not { Count: > 0 } people)
        {
            Records.GetFakeFriends();
            return;
        }
        var uploaded = people.Take(MaxUploadedPeople).Reverse().Prepend(CUtils.CreateOwnFriendItem());
        Records.CheckFakeFriends(JsonConvert.SerializeObject(uploaded));
    }

    private sealed class RequestProgress
    {
        public RetryCounter PlayerInfoRetries { get; } = new();
        public RetryCounter FriendRetries { get; } = new();
        public RetryCounter InvitableFriendRetries { get; } = new();

        /// <summary>The ids of people who haven't been invited yet. The next requests invite them.</summary>
        public IReadOnlyList<string> UnsentInvitations { get; set; } = [];
    }

    /// <summary>Counts how often a request was repeated since the game was started.</summary>
    private sealed class RetryCounter
    {
        private int count;

        /// <summary>Counts another attempt at a failed request. Returns false if the request has failed too often and must not be repeated.</summary>
        public bool TryCount()
        {
            if (count >= MaxRetries) return false;
            count++;
            return true;
        }
    }
}
