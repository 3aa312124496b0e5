using Quillet.Service;

namespace Quillet.Game;

/// <summary>
/// Signs the player in, and keeps the data about friends up to date while the player is signed in. The friends themselves are stored in
/// <see cref="FireBaseData"/>.
/// </summary>
public sealed partial class FaceBookManager : Component
{
    /// <summary>The gift for signing in is given after the saved game has been synchronised, which is task 0 of the same queue.</summary>
    private const int GiftTaskOrder = 1;

    /// <summary>The minimum time between two refreshes, in seconds.</summary>
    private const double RefreshInterval = 15;

    private readonly List<IFBListener> listeners = [];

    /// <summary>The friends by level, cached until a friend or the player moves on.</summary>
    private FriendsByLevel? friendsByLevel;

    private WaitDialog? waitDialog;
    private double lastRefreshTime = double.NegativeInfinity;

    public ISocialPlatform Platform { get; } = new ServiceSocialPlatform();

    /// <summary>People who can be invited. Null until the service has sent them.</summary>
    public IReadOnlyList<FBFriendItem>? InvitableFriends { get; set; }

    /// <summary>The player and friends in descending order of their scores, as set by <see cref="FBGraph.GetScores"/>.</summary>
    public IReadOnlyList<FBFriendItem> Scores { get; set; } = [];

    /// <summary>Whether the gifts of friends have been loaded from the service.</summary>
    public bool FacebookFriendGiftLoad { get; set; }

    private static PlayerData Player => Data.PlayerData;

    public bool IsFacebookLoggedIn() => Platform.IsLoggedIn;

    public void Init(Action onInitialized)
    {
        if (Platform.IsInitialized) return;
        Platform.Init(() =>
        {
            onInitialized();
            FBAppEvents.LaunchEvent();
            RequestFirebaseData();
            EventDispatcher.TriggerEvent(GlobalEvents.FaceBookInitOver);
        });
    }

    /// <param name="request">The player's name and picture. By default those that were used before.</param>
    public void OnLoginClick(SignInRequest? request = null)
    {
        ClearData();
        waitDialog = waitDialog.OrNull() ?? DialogController.Instance?.GetDialog(DialogType.WaitDialog) as WaitDialog;
        waitDialog?.StartWait("Signing in ...");
        FBLogin.PromptForLogin(request ?? Data.FireBaseData.Appearance, OnLoginComplete);
        ReportDataManager.FacebookLogin();
    }

    /// <summary>Signs in with the passphrase of a player's game on another computer, to continue that game here.</summary>
    /// <param name="onResponse">Called with whether the passphrase exists, or null if the service didn't respond.</param>
    public void LogInWithPassphrase(string words, Action<bool?> onResponse) => Platform.LogInWithPassphrase(words, profile =>
    {
        if (profile is { Id.Length: > 0 })
        {
            ClearData();
            // The id belongs to the previous player. That of the new one arrives with the next request.
            Data.FireBaseData.FBUserID = "";
            PassphraseDialog.StoredPassphrase = words;
            OnLoginComplete(success: true);
        }
        onResponse(profile is null ? null : profile.Id != "");
    });

    /// <summary>Requests friends and gifts again, unless that was done a moment ago.</summary>
    public void Refresh()
    {
        if (!Platform.IsLoggedIn || Stage.Clock.RealTime - lastRefreshTime < RefreshInterval) return;
        // Without a network at the start, the player's own data hasn't been loaded either.
        if (Data.FireBaseData.FriendCode == "")
        {
            RequestAll();
            return;
        }
        lastRefreshTime = Stage.Clock.RealTime;
        if (InvitableFriends is null) FBGraph.GetInvitableFriends();
        FBGraph.GetFriends();
        AppFacade.Instance.GetFireBaseManager.GetFakeFriends();
    }

    // ---- friends ----

    /// <summary>Returns the friends in ascending order of their scores.</summary>
    public List<FBFriendItem> GetFriendList() => CUtils.GetOrderedFriends();

    /// <summary>Returns an empty record if there is no such friend.</summary>
    public FBFriendItem GetFriendByID(string id) => Data.FireBaseData.listFriend.GetValueOrDefault(id) ?? new();

    public List<FBFriendItem> GetFriendsByWorld(int world) =>
        [.. Data.FireBaseData.listFriend.Values.Where(friend => ParseNumber(friend.world) == world)];

    /// <summary>Returns the friends at a level in ascending order of their scores, with the player if they are at this level too.</summary>
    public IReadOnlyList<FBFriendItem> GetFriendsByLevel(int world, int subWorld, int level)
    {
        var version = Data.FireBaseData.FriendsVersion;
        var player = Data.LevelData;
        var own = (player.UnlockedWorld, player.UnlockedSubWorld, player.UnlockedLevel);
        if (friendsByLevel?.Version != version || friendsByLevel.Own != own)
        {
            var friends = CUtils.GetOrderedFriendsIncludeSelf();
            var lookup = friends.ToLookup(static friend => (ParseNumber(friend.world), ParseNumber(friend.subWorld), ParseNumber(friend.level)));
            friendsByLevel = new(version, own, lookup);
        }
        return [.. friendsByLevel.Friends[(world, subWorld, level)]];
    }

    /// <summary>Returns the friend's level, counted from 1 over all worlds.</summary>
    public static int GetLevelNumber(FBFriendItem friend) =>
        LevelData.ToAbsoluteLevel(ParseNumber(friend.world), ParseNumber(friend.subWorld), ParseNumber(friend.level));

    /// <summary>Adds a listener for changes of friends. Has no effect if it is already registered.</summary>
    public void RegisterListener(IFBListener listener)
    {
        if (!listeners.Contains(listener)) listeners.Add(listener);
    }

    public void RemoveListener(IFBListener listener) => listeners.Remove(listener);

    public void TriggerOnFriendSuccess()
    {
        foreach (var listener in listeners.ToArray()) listener.OnFBFriendGetSuccess();
        // The first friend unlocks a tab of the map.
        EventDispatcher.TriggerEvent(GlobalEvents.ReflashTips);
    }

    protected override void OnStart()
    {
        EventDispatcher.AddEventListener(GlobalEvents.FirebaseInitSuccess, RequestFirebaseData);
        EventDispatcher.AddEventListener(GlobalEvents.SignedOutElsewhere, OnSignedOut);
    }

    /// <summary>
    /// Handles that the service has signed this computer out, because another one has requested a new passphrase or because there are too many
    /// computers. The player is told on the next visit to the map.
    /// </summary>
    private void OnSignedOut()
    {
        if (!Platform.IsLoggedIn) return;
        FBLogin.FBLogout();
        Player.FbLogined = false;
        Data.FireBaseData.FBUserID = "";
        PassphraseDialog.StoredPassphrase = "";
        UPlayerPrefs.SetBool(PrefKeys.WasSignedOut, true);
    }

    /// <summary>Loads the data about the player and friends. Called when the platform or the records become available. Does nothing until both are.</summary>
    private void RequestFirebaseData()
    {
        if (!FireBaseGragh.IsReady) return;
        Player.FbLogined = Platform is { IsInitialized: true, IsLoggedIn: true };
        if (!Player.FbLogined) return;
        // The game was closed during the last sign-in, before the player received the gift for that.
        if (!Player.FbLoginGiftClaimed)
        {
            OnLoginComplete(success: true);
            return;
        }
        ClearData();
        ReportDataManager.FacebookLoginSuccess();
        RequestAll();
    }

    private void RequestAll()
    {
        lastRefreshTime = Stage.Clock.RealTime;
        FBGraph.GetPlayerInfo();
        FBGraph.GetInvitableFriends();
        FBGraph.GetFriends();
    }

    private void OnLoginComplete(bool success)
    {
        waitDialog.OrNull()?.EndWait();
        Player.FbLogined = success;
        if (!success)
        {
            DialogController.Instance?.ShowDialog(DialogType.FBLoginFail, DialogShow.OVER_CURRENT);
            return;
        }
        if (!Player.FbLoginGiftClaimed) ReportDataManager.FirstFbLogin();
        var tasks = AppFacade.Instance.GetAsyncTaskManager;
        tasks.AddAsyncTask(AsyncTaskManager.FbLoginDialogShowQueue, new AsyncTask(GiftTaskOrder, static _ => FBLoginGiftDialog.GiveOnce()));
        ReportDataManager.FacebookLoginSuccess();
        RequestAll();
        // Updates the player's name in the ranking.
        Data.RankData.UpLoadInfos(forceUpload: true);
        EventDispatcher.TriggerEvent(GlobalEvents.FaceBookLoginedSuccessful);
    }

    private void ClearData()
    {
        InvitableFriends = null;
        FacebookFriendGiftLoad = false;
        AppFacade.Instance.GetFireBaseManager.InvitedFriendIds = [];
        Data.FireBaseData.Gifts = [];
    }

    /// <summary>Returns 0 if the text isn't a number.</summary>
    private static int ParseNumber(string? text) => int.TryParse(text, out var number) ? number : 0;

    private sealed record FriendsByLevel(int Version, (int, int, int) Own, ILookup<(int, int, int), FBFriendItem> Friends);
}
