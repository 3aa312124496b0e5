using Quillet.Service;

namespace Quillet.Game;

/// <summary>Uses the game's own service as the social platform. Players stay signed in when the game is closed.</summary>
public sealed class ServiceSocialPlatform : ISocialPlatform
{
    /// <summary>The name and picture that the player has last chosen when signing in. Null until the player signs in after a start.</summary>
    private SignInRequest? lastSignIn;

    internal static string LoggedInKey => PrefKeys.SignedIn + ServiceConnection.Address;

    public bool IsInitialized { get; private set; }

    public bool IsLoggedIn
    {
        get => UPlayerPrefs.GetBool(LoggedInKey, false);
        private set => UPlayerPrefs.SetBool(LoggedInKey, value);
    }

    public void Init(Action onReady) => Stage.Post(() =>
    {
        IsInitialized = true;
        onReady();
    });

    public void LogIn(SignInRequest request, Action onCompleted) => SignIn(request, profile =>
    {
        IsLoggedIn = profile is { Id.Length: > 0 };
        if (IsLoggedIn) lastSignIn = request;
        onCompleted();
    });

    public void LogInWithPassphrase(string words, Action<Profile?> onResponse) =>
        ServiceClient.Send<JoinResponse>(ComputerPaths.Join, new Passphrase(words), response =>
        {
            if (response?.Player is { Id.Length: > 0 } profile)
            {
                IsLoggedIn = true;
                lastSignIn = new(profile.Name, profile.Picture);
            }
            onResponse(response is null ? null : response.Player ?? new("", "", "", ""));
        });

    public void LogOut() => IsLoggedIn = false;

    /// <summary>Requests the player's profile. If the service has lost the player's data, signs the player in again.</summary>
    public void GetPlayerInfo(Action<Profile?> onResponse) => ServiceClient.Send<Profile>(FriendPaths.GetProfile, new { }, profile =>
    {
        if (profile is null && IsLoggedIn) SignIn(lastSignIn ?? Data.FireBaseData.Appearance, onResponse);
        else onResponse(profile);
    });

    public void GetFriends(Action<FriendListResponse?> onResponse) => ServiceClient.Send(FriendPaths.GetFriends, new { }, onResponse);
    public void GetInvitableFriends(Action<FriendListResponse?> onResponse) => ServiceClient.Send(FriendPaths.GetInvitablePlayers, new { }, onResponse);
    public void Invite(IReadOnlyList<string> ids, Action<InviteResponse?> onResponse) =>
        ServiceClient.Send(FriendPaths.Invite, new InviteRequest(ids), onResponse);

    public void LogAppEvent(string name, string parameter, string text, float? value = null) =>
        GameAnalytics.LogAppEvent(name, parameter == "" ? null : new Dictionary<string, string> { [parameter] = text, ["value"] = $"{value}" });

    private static void SignIn(SignInRequest request, Action<Profile?> onResponse) =>
        ServiceClient.Send(FriendPaths.SignIn, request with { Level = Data.LevelData.CurrentAbsUnlockLevel }, onResponse);
}
