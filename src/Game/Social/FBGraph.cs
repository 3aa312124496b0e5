using Newtonsoft.Json;
using Quillet.Service;

namespace Quillet.Game;

/// <summary>What the game asks the social platform, and what becomes of the answers.</summary>
public static class FBGraph
{
    private const int MostRetries = 5, MostInvitations = 50, MostUploaded = 10, MostScores = 20;

    private static readonly PerStage<Asked> asked = new(static () => new());

    private static FaceBookManager Manager => AppFacade.Instance.GetFaceBookManager;
    private static FireBaseManager Records => AppFacade.Instance.GetFireBaseManager;
    private static FireBaseData Social => Data.FireBaseData;

    // ---- who the player is ----

    public static void GetPlayerInfo() => Manager.Platform.GetPlayerInfo(static me =>
    {
        if (me is null)
        {
            if (asked.Value.restartCount++ < MostRetries) GetPlayerInfo();
            else Records.isLogIn = false;
            return;
        }
        (Social.FBUsername, Social.FBUserID, Social.FaceBookImageUrl, Social.FriendCode) = (me.Name, me.Id, me.Picture, me.Code);
        BQAnalyReport.PostFbBaseData(me.Id, me.Name);
        Records.UploadMyData();
        Records.GetGiftData(SetGiftData);
        // Their list can have come first.
        if (Social.FireBaseFriendDownLoadFinished) Records.InvitedSuccessCount([.. Social.Friends.Keys]);
        UploadFakeFriends();
        if (Records.isLogIn) EventDispatcher.TriggerEvent(GlobalEvents.FaceBookLoginedAndInfoLoadedSuccessful);
        EventDispatcher.TriggerEvent(GlobalEvents.FaceBookUserInfoLoaded);
    });

    /// <summary>What can't be read counts as none.</summary>
    public static void SetGiftData(string json)
    {
        try { Social.Gifts = JsonConvert.DeserializeObject<List<Gift>>(json) ?? []; }
        catch (JsonException) { Social.Gifts = []; }
        Manager.FacebookFriendGiftLoad = true;
        EventDispatcher.TriggerEvent(GlobalEvents.InboxChanged);
    }

    // ---- friends ----

    public static void GetFriends() => Manager.Platform.GetFriends(static people =>
    {
        if (people?.List is not null) CacheFriends(people.List);
        else if (asked.Value.restartCountGF++ < MostRetries) GetFriends();
    });

    /// <summary>One whose record can't be read stays as they were known.</summary>
    public static void CacheFriends(IReadOnlyList<FBFriendItem> people)
    {
        var (before, friends) = (Social.Friends, new Dictionary<string, FBFriendItem>());
        foreach (var friend in people)
            if ((string.IsNullOrEmpty(friend.name) ? before.GetValueOrDefault(friend.id) : friend) is { } known) friends.TryAdd(friend.id, known);
        Social.listFriend = friends;
        Social.FireBaseFriendDownLoadFinished = true;
        Manager.TriggerOnFriendSuccess();
        Records.InvitedSuccessCount([.. friends.Keys]);
    }

    // ---- scores ----

    public static void GetScores() => Manager.Platform.GetFriends(static people =>
    {
        if (people?.List is not null) Manager.Scores = [.. people.List.Append(CUtils.CreateOwnFriendItem()).OrderByDescending(static one => one.GetScore()).Take(MostScores)];
    });

    /// <summary>Whoever isn't signed in is asked to do that first.</summary>
    public static void PostScore(int score, Action<bool>? callback = null)
    {
        if (!FBLogin.HavePublishActions) DialogController.instance?.ShowDialog(DialogType.PromptForPublishDialog, DialogShow.OVER_CURRENT);
        else Records.UploadScore($"{score}", done =>
        {
            callback?.Invoke(done);
            GetScores();
        });
    }

    // ---- invitations ----

    public static void GetInvitableFriends() => Manager.Platform.GetInvitableFriends(static people =>
    {
        if (people?.List is null)
        {
            if (asked.Value.restartCountGIF++ < MostRetries) GetInvitableFriends();
            return;
        }
        Manager.InvitableFriends = [.. people.List.DistinctBy(static friend => friend.id)];
        EventDispatcher.TriggerEvent(GlobalEvents.FacebookInviteFriendData);
        UploadFakeFriends();
    });

    /// <param name="hasTips">Whether a toast says that they were sent.</param>
    /// <param name="answered">Called when it is known whether they were.</param>
    public static void InvitaFriendWithIDs(IReadOnlyList<string> friendsId, bool hasTips, Action? answered = null)
    {
        asked.Value.InviteList = [.. friendsId.Skip(MostInvitations)];
        Manager.Platform.Invite([.. friendsId.Take(MostInvitations)], reply =>
        {
            if (reply is null)
            {
                Toast.instance?.ShowMessage("No answer. Try again later.");
                answered?.Invoke();
                return;
            }
            var invited = reply.To.Split(',', StringSplitOptions.RemoveEmptyEntries);
            if (invited.Length == 0) Toast.instance?.ShowMessage(reply.IsFull ? "You already have a hundred friends." : "You've already invited them.");
            else if (hasTips) Toast.instance?.ShowMessage("The invitation is on its way.");
            Records.UploadInviteFriend(invited);
            answered?.Invoke();
            if (asked.Value.InviteList.Count > 0) InvitaFriendWithIDs(asked.Value.InviteList, false);
            else GetInvitableFriends();
        });
    }

    /// <summary>Tells who plays here and who is near, and learns who stands on the road.</summary>
    private static void UploadFakeFriends()
    {
        if (Social.FBUserID == "") return;
        // Whoever has invited all of them still sees them.
        if (Manager.InvitableFriends is not { Count: > 0 } people) Records.GetFakeFriends();
        else Records.CheckFakeFriends(JsonConvert.SerializeObject(people.Take(MostUploaded).Reverse().Prepend(CUtils.CreateOwnFriendItem())));
    }

    /// <summary>Questions that got no answer in this run, and who is still to be invited.</summary>
    private sealed class Asked
    {
        public int restartCount, restartCountGF, restartCountGIF;
        public IReadOnlyList<string> InviteList = [];
    }
}
