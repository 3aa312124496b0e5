using Quillet.Service;

namespace Quillet.Game;

/// <summary>
/// Knows whether the player is logged in, and asks for friends when they are. The friends themselves stand in
/// <see cref="FireBaseData"/>.
/// </summary>
public sealed class FaceBookManager : Component
{
    private const int GiftInLine = 1;
    /// <summary>In seconds. Who comes to the map again sooner than that sees the friends as they were.</summary>
    private const double Fresh = 15;

    private readonly List<IFBListener> listListener = [];
    private Lookup? places;
    private WaitDialog? wait;
    private double lastLook = double.NegativeInfinity;

    public ISocialPlatform Platform { get; } = new ServiceSocialPlatform();

    /// <summary>Who can be invited. Nobody knows that until the service has told it.</summary>
    public IReadOnlyList<FBFriendItem>? InvitableFriends { get; set; }
    /// <summary>The player and friends, the best first, as <see cref="FBGraph.GetScores"/> found them.</summary>
    public IReadOnlyList<FBFriendItem> Scores { get; set; } = [];
    /// <summary>Whether the gifts have come from the service.</summary>
    public bool FacebookFriendGiftLoad { get; set; }

    private static PlayerData Player => Data.PlayerData;

    public bool IsFacebookLoggedIn() => Platform.IsLoggedIn;

    public void Init(Action FBInitCallback)
    {
        if (Platform.IsInitialized) return;
        Platform.Init(() =>
        {
            FBInitCallback();
            FBAppEvents.LaunchEvent();
            RequestFirebaseData();
            EventDispatcher.TriggerEvent(GlobalEvents.FaceBookInitOver);
        });
    }

    /// <param name="who">How the player wants to appear; as before if left out.</param>
    public void OnLoginClick(SignInRequest? who = null)
    {
        ClearData();
        wait = wait.OrNull() ?? DialogController.instance?.GetDialog(DialogType.WaitDialog) as WaitDialog;
        wait?.StartWait("Signing in ...");
        FBLogin.PromptForLogin(who ?? Data.FireBaseData.Appearance, OnLoginComplete);
        ReportDataManager.FacebookLogin();
    }

    /// <summary>The player goes on as whom those words let in.</summary>
    /// <param name="answered">Told whether somebody has them; nothing if there was no answer.</param>
    public void LogInWithPassphrase(string words, Action<bool?> answered) => Platform.LogInWithPassphrase(words, me =>
    {
        if (me is { Id.Length: > 0 })
        {
            ClearData();
            // Only now it becomes known who that is.
            (Data.FireBaseData.FBUserID, PassWordsDialog.StoredPassphrase) = ("", words);
            OnLoginComplete(true);
        }
        answered(me is null ? null : me.Id != "");
    });

    /// <summary>Looks again where friends stand, and for their gifts.</summary>
    public void Refresh()
    {
        if (!Platform.IsLoggedIn || Stage.Clock.RealTime - lastLook < Fresh) return;
        // Whoever began without a network isn't known yet.
        if (Data.FireBaseData.FriendCode == "")
        {
            AskAll();
            return;
        }
        lastLook = Stage.Clock.RealTime;
        if (InvitableFriends is null) FBGraph.GetInvitableFriends();
        FBGraph.GetFriends();
        AppFacade.Instance.GetFireBaseManager.GetFakeFriends();
    }

    // ---- friends ----

    /// <summary>From the lowest score to the highest.</summary>
    public List<FBFriendItem> GetFriendList() => CUtils.GetOrderedFriends();

    /// <summary>A record of nobody if there is no such friend.</summary>
    public FBFriendItem GetFriendByID(string id) => Data.FireBaseData.listFriend.GetValueOrDefault(id) ?? new();

    public List<FBFriendItem> GetFriendsByWorld(int world) => [.. Data.FireBaseData.listFriend.Values.Where(friend => Number(friend.world) == world)];
    public List<FBFriendItem> GetFriendsBySubworld(int world, int subWorld) => GetFriendsByWorld(world).FindAll(friend => Number(friend.subWorld) == subWorld);

    /// <summary>The player among them, by score.</summary>
    public IReadOnlyList<FBFriendItem> GetFriendsByLevel(int world, int subWorld, int level)
    {
        var (version, player) = (Data.FireBaseData.FriendsVersion, Data.LevelData);
        var own = (player.UnlockedWorld, player.UnlockedSubWorld, player.UnlockedLevel);
        if (places?.Version != version || places.Own != own)
        {
            var friends = CUtils.GetOrderedFriendsIncludeSelf();
            places = new(version, own, friends.ToLookup(static friend => (Number(friend.world), Number(friend.subWorld), Number(friend.level))));
        }
        return [.. places.Friends[(world, subWorld, level)]];
    }

    /// <summary>The lists that are kept hold no record of the player, so that there is nothing to add.</summary>
    public void AddFriendItem(FBFriendItem item) => Data.FireBaseData.listFriend.TryAdd(item.id, item);
    public void RemoveFriendItem(string id) => Data.FireBaseData.listFriend.Remove(id);
    public void RemoveFriendItem(FBFriendItem item) => RemoveFriendItem(item.id);

    /// <summary>Who wants to know where friends stand. A listener is registered once.</summary>
    public void RegisterListener(IFBListener listener)
    {
        if (!listListener.Contains(listener)) listListener.Add(listener);
    }

    public void RemoveListener(IFBListener listener) => listListener.Remove(listener);

    public void TriggerOnFriendSuccess()
    {
        foreach (var listener in listListener.ToArray()) listener.OnFBFriendGetSuccess();
        // The first one opens a tab of the map.
        EventDispatcher.TriggerEvent(GlobalEvents.ReflashTips);
    }

    protected override void OnStart()
    {
        EventDispatcher.AddEventListener(GlobalEvents.FirebaseInitSuccess, OnFirebaseInitSuccess);
        EventDispatcher.AddEventListener(GlobalEvents.SignedOutElsewhere, OnSignedOut);
    }

    /// <summary>Another computer has drawn new words, or there are too many. The player is told at the next arrival at the map.</summary>
    private void OnSignedOut()
    {
        if (!Platform.IsLoggedIn) return;
        FBLogin.FBLogout();
        (Player.FbLogined, Data.FireBaseData.FBUserID, PassWordsDialog.StoredPassphrase) = (false, "", "");
        UPlayerPrefs.SetBool(PrefKeys.WasSignedOut, true);
    }

    private void OnFirebaseInitSuccess() => RequestFirebaseData();

    /// <summary>Once both the platform and the records can be asked, whichever comes last.</summary>
    private void RequestFirebaseData()
    {
        if (!FireBaseGragh.IsReady) return;
        Player.FbLogined = Platform is { IsInitialized: true, IsLoggedIn: true };
        if (!Player.FbLogined) return;
        // The game ended while the player signed in, before the gift for that had come.
        if (!Player.FbLoginGiftClaimed)
        {
            OnLoginComplete(true);
            return;
        }
        ClearData();
        ReportDataManager.FacebookLoginSuccess();
        AskAll();
    }

    private void AskAll()
    {
        lastLook = Stage.Clock.RealTime;
        FBGraph.GetPlayerInfo();
        FBGraph.GetInvitableFriends();
        FBGraph.GetFriends();
    }

    private void OnLoginComplete(bool success)
    {
        wait.OrNull()?.EndWait();
        Player.FbLogined = success;
        if (!success)
        {
            DialogController.instance?.ShowDialog(DialogType.FBLoginFail, DialogShow.OVER_CURRENT);
            return;
        }
        if (!Player.FbLoginGiftClaimed) ReportDataManager.FirstFbLogin();
        var tasks = AppFacade.Instance.GetAsyncTaskManager;
        tasks.AddAsyncTask(AsyncTaskManager.FbLoginDialogShowQueue, new AsyncTask(GiftInLine, static _ => FBLoginGiftDialog.Give()));
        ReportDataManager.FacebookLoginSuccess();
        AskAll();
        // By their new name.
        Data.RankData.UpLoadInfos(true);
        EventDispatcher.TriggerEvent(GlobalEvents.FaceBookLoginedSuccessful);
    }

    private void ClearData()
    {
        (InvitableFriends, FacebookFriendGiftLoad) = (null, false);
        AppFacade.Instance.GetFireBaseManager.InvitedFriendIds = [];
        Data.FireBaseData.Gifts = [];
    }

    /// <summary>Where a friend stands, counted from 1 over the whole road.</summary>
    public static int GetLevelNumber(FBFriendItem friend) => LevelData.ToAbsoluteLevel(Number(friend.world), Number(friend.subWorld), Number(friend.level));

    /// <summary>0 where there is no number.</summary>
    private static int Number(string? text) => int.TryParse(text, out var number) ? number : 0;

    private sealed record Lookup(int Version, (int, int, int) Own, ILookup<(int, int, int), FBFriendItem> Friends);
}
