using Quillet.Service;

namespace Quillet.Game;

/// <summary>A service on which players have names and friends. Always calls the callbacks, on the main thread: with null after a failure.</summary>
public interface ISocialPlatform
{
    bool IsInitialized { get; }
    bool IsLoggedIn { get; }

    void Init(Action onReady);

    /// <summary>Signs the player in. <see cref="IsLoggedIn"/> shows afterwards whether this has succeeded.</summary>
    void LogIn(SignInRequest request, Action onCompleted);

    /// <summary>Signs in as the player who has this passphrase, on another computer.</summary>
    /// <param name="onResponse">Called with null if there was no response, and with an empty profile if the passphrase doesn't exist.</param>
    void LogInWithPassphrase(string words, Action<Profile?> onResponse);

    void LogOut();

    void GetPlayerInfo(Action<Profile?> onResponse);
    void GetFriends(Action<FriendListResponse?> onResponse);
    void GetInvitableFriends(Action<FriendListResponse?> onResponse);
    void Invite(IReadOnlyList<string> ids, Action<InviteResponse?> onResponse);
    void LogAppEvent(string name, string parameter, string text, float? value = null);
}
