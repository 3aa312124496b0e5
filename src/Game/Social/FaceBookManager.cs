using Quillet.Service;

namespace Quillet.Game;

/// <summary>
/// Signs the player in, and requests the data about friends when the player signs in or opens the map or a list of friends. The friends are stored in
/// <see cref="FireBaseData"/>.
/// </summary>
public sealed partial class FaceBookManager : Component
{
    /// <summary>
    /// After signing in, a queue of tasks runs in the order of their numbers. This is the number of the task that gives the player a gift. It must
    /// wait for task 0, which synchronises the saved game.
    /// </summary>
    private const int GiftTaskOrder = 1;

    /// <summary>The minimum number of seconds between two updates of friends and gifts.</summary>
    private const double RefreshInterval = 15;

    private readonly List<IFBListener> listeners = [];
    private readonly FriendsByLevel friendsByLevel = new();
    private WaitDialog? waitDialog;
    private double lastRefreshTime = double.NegativeInfinity;

    public ISocialPlatform Platform { get; } = new ServiceSocialPlatform();

    /// <summary>The people whom the player can invite. Null until the service has sent them.</summary>
    public IReadOnlyList<FBFriendItem>? InvitableFriends { get; set; }

    /// <summary>Whether the gifts that friends have sent were loaded from the service.</summary>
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
            LoadPlayerAndFriends();
            EventDispatcher.TriggerEvent(GlobalEvents.FaceBookInitOver);
        });
    }

    /// <param name="request">The player's name and picture. If null, the previous ones are used.</param>
    public void OnLoginClick(SignInRequest? request = null)
    {
        ClearData();
        waitDialog = waitDialog.OrNull() ?? DialogController.Instance?.GetDialog(DialogType.WaitDialog) as WaitDialog;
        waitDialog?.StartWait("Signing in ...");
        FBLogin.PromptForLogin(request ?? Data.FireBaseData.Appearance, OnLoginComplete);
        ReportDataManager.FacebookLogin();
    }

    /// <summary>Signs the player in with the passphrase of their game on another computer. That game then continues here.</summary>
    /// <param name="onResponse">Called with whether the passphrase exists, or null if the service didn't respond.</param>
    public void LogInWithPassphrase(string words, Action<bool?> onResponse) => Platform.LogInWithPassphrase(words, profile =>
    {
        if (profile is { Id.Length: > 0 })
        {
            ClearData();
            // The stored id belongs to the previous player. The new player's id arrives with the next request.
            Data.FireBaseData.FBUserID = "";
            PassphraseDialog.StoredPassphrase = words;
            OnLoginComplete(success: true);
        }
        onResponse(profile is null ? null : profile.Id != "");
    });

    /// <summary>Requests friends and gifts again, unless the last request was only a moment ago.</summary>
    public void Refresh()
    {
        if (!Platform.IsLoggedIn || Stage.Clock.RealTime - lastRefreshTime < RefreshInterval) return;
        // A missing friend code means that the game was started without a network. A missing id means that the network failed while the player signed in.
        // Other data about the player is then missing too, so everything is requested.
        if (Data.FireBaseData.FriendCode == "" || Data.FireBaseData.FBUserID == "")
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

    /// <summary>The same as <see cref="CUtils.GetOrderedFriends"/>.</summary>
    public List<FBFriendItem> GetFriendList() => CUtils.GetOrderedFriends();

    /// <summary>Returns the friend with this id, or an empty record if there is none.</summary>
    public FBFriendItem GetFriendByID(string id) => Data.FireBaseData.listFriend.GetValueOrDefault(id) ?? new();

    public List<FBFriendItem> GetFriendsByWorld(int world) =>
        [.. Data.FireBaseData.listFriend.Values.Where(friend => FriendsByLevel.GetLevel(friend).World == world)];

    /// <summary>Returns the friends who are at a level, in ascending order of their scores. Includes the player if they are at this level.</summary>
    public IReadOnlyList<FBFriendItem> GetFriendsByLevel(int world, int subWorld, int level) => friendsByLevel.Get(world, subWorld, level);

    /// <summary>Returns the number of the friend's level. Levels are numbered from 1 through all worlds.</summary>
    public static int GetLevelNumber(FBFriendItem friend)
    {
        var (world, subWorld, level) = FriendsByLevel.GetLevel(friend);
        return LevelPositions.ToNumber(world, subWorld, level);
    }

    /// <summary>Adds a listener that is called when friends have been loaded. Has no effect if the listener is already registered.</summary>
    public void RegisterListener(IFBListener listener)
    {
        if (!listeners.Contains(listener)) listeners.Add(listener);
    }

    public void RemoveListener(IFBListener listener) => listeners.Remove(listener);

    public void TriggerOnFriendSuccess()
    {
        foreach (var listener in listeners.ToArray()) listener.OnFBFriendGetSuccess();
        // Updates the tabs of the map, because the tab of the ranking can depend on the player's friends, see `MapTab`.
        EventDispatcher.TriggerEvent(GlobalEvents.ReflashTips);
    }

    protected override void OnStart()
    {
        EventDispatcher.AddEventListener(GlobalEvents.FirebaseInitSuccess, LoadPlayerAndFriends);
        EventDispatcher.AddEventListener(GlobalEvents.SignedOutElsewhere, OnSignedOut);
    }

    /// <summary>
    /// Called when the service has signed this computer out: another computer has requested a new passphrase, or there are too many computers. The player
    /// sees a message on the next visit to the map.
    /// </summary>
    private void OnSignedOut()
    {
        // The service rejects saves with the old id. So remove it even if the player has chosen "Sign out" on this computer before.
        Data.FireBaseData.FBUserID = "";
        PassphraseDialog.StoredPassphrase = "";
        if (!Platform.IsLoggedIn) return;
        FBLogin.FBLogout();
        Player.FbLogined = false;
        UPlayerPrefs.SetBool(PrefKeys.WasSignedOut, true);
    }

    /// <summary>Loads the data about the player and friends. Does nothing if the service isn't ready yet, or if the player isn't signed in.</summary>
    private void LoadPlayerAndFriends()
    {
        if (!FireBaseGragh.IsReady) return;
        Player.FbLogined = Platform is { IsInitialized: true, IsLoggedIn: true };
        if (!Player.FbLogined) return;
        // If the player hasn't received the gift for signing in, the game was closed during the last sign-in. Completes that sign-in now.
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
}
