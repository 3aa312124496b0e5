using Quillet.Service;

namespace Quillet.Game;

/// <summary>The game's own service as that place. Who has logged in stays so until they log out, also over a restart.</summary>
public sealed class ServiceSocialPlatform : ISocialPlatform
{
    /// <summary>As whom the player has logged in since the start.</summary>
    private SignInRequest? known;

    internal static string LoggedInKey => PrefKeys.SignedIn + ServiceConnection.Address;

    public bool IsInitialized { get; private set; }

    public bool IsLoggedIn
    {
        get => UPlayerPrefs.GetBool(LoggedInKey, false);
        private set => UPlayerPrefs.SetBool(LoggedInKey, value);
    }

    public void Init(Action ready) => Stage.Post(() =>
    {
        IsInitialized = true;
        ready();
    });

    public void LogIn(SignInRequest who, Action done) => Tell(who, me =>
    {
        IsLoggedIn = me is { Id.Length: > 0 };
        if (IsLoggedIn) known = who;
        done();
    });

    public void LogInWithPassphrase(string words, Action<Profile?> answered) => ServiceClient.Send<JoinResponse>(ComputerPaths.Join, new Passphrase(words), joined =>
    {
        if (joined?.Me is { Id.Length: > 0 } me) (IsLoggedIn, known) = (true, new(me.Name, me.Picture));
        answered(joined is null ? null : joined.Me ?? new("", "", "", ""));
    });

    public void LogOut() => IsLoggedIn = false;

    /// <summary>A service that has lost its store gets to know the player again.</summary>
    public void GetPlayerInfo(Action<Profile?> answered) => ServiceClient.Send<Profile>(FriendPaths.Me, new { }, me =>
    {
        if (me is null && IsLoggedIn) Tell(known ?? Data.FireBaseData.Appearance, answered);
        else answered(me);
    });

    public void GetFriends(Action<FriendListResponse?> answered) => ServiceClient.Send(FriendPaths.List, new { }, answered);
    public void GetInvitableFriends(Action<FriendListResponse?> answered) => ServiceClient.Send(FriendPaths.Invitable, new { }, answered);
    public void Invite(IReadOnlyList<string> ids, Action<InviteResponse?> answered) => ServiceClient.Send(FriendPaths.Invite, new InviteRequest(ids), answered);

    public void LogAppEvent(string name, string parameter, string text, float? value = null) =>
        GameAnalytics.LogAppEvent(name, parameter == "" ? null : new Dictionary<string, string> { [parameter] = text, ["value"] = $"{value}" });

    private static void Tell(SignInRequest who, Action<Profile?> answered) =>
        ServiceClient.Send(FriendPaths.SignIn, who with { Level = Data.LevelData.CurrentAbsUnlockLevel }, answered);
}
