using Quillet.Service;

namespace Quillet.Game;

/// <summary>
/// A service on which players have names and friends. Callbacks are always called on the main thread. After a failure they receive null.
/// </summary>
public interface ISocialPlatform
{
    bool IsInitialized { get; }
    bool IsLoggedIn { get; }

    void Init(Action onReady);

    /// <summary>Signs the player in. In the callback, <see cref="IsLoggedIn"/> says whether this has succeeded.</summary>
    void LogIn(SignInRequest request, Action onCompleted);

    /// <summary>Signs the player in with the passphrase of their game on another computer.</summary>
    /// <param name="onResponse">Called with null if the service didn't respond, and with an empty profile if the passphrase doesn't exist.</param>
    void LogInWithPassphrase(string words, Action<Profile?> onResponse);

    void LogOut();

    void GetPlayerInfo(Action<Profile?> onResponse);
    void GetFriends(Action<FriendListResponse?> onResponse);
    void GetInvitableFriends(Action<FriendListResponse?> onResponse);
    void Invite(IReadOnlyList<string> ids, Action<InviteResponse?> onResponse);
    void LogAppEvent(string name, string parameter, string text, float? value = null);
}
