using Quillet.Service;

namespace Quillet.Game;

/// <summary>Where players have names and friends. It always answers, on the main thread: with nothing when it can't.</summary>
public interface ISocialPlatform
{
    bool IsInitialized { get; }
    bool IsLoggedIn { get; }

    void Init(Action ready);
    /// <summary>Afterwards <see cref="IsLoggedIn"/> tells whether it went well.</summary>
    void LogIn(SignInRequest who, Action done);
    /// <summary>Logs in as who has those words, on one more computer.</summary>
    /// <param name="answered">Gets null if there was no answer, and whose name is empty if nobody has them.</param>
    void LogInWithPassphrase(string words, Action<Profile?> answered);
    void LogOut();

    void GetPlayerInfo(Action<Profile?> answered);
    void GetFriends(Action<FriendListResponse?> answered);
    void GetInvitableFriends(Action<FriendListResponse?> answered);
    void Invite(IReadOnlyList<string> ids, Action<InviteResponse?> answered);
    void LogAppEvent(string name, string parameter, string text, float? value = null);
}
